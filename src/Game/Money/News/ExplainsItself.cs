using Farmstead.Core;
using Farmstead.Life;

namespace Farmstead.Money;

/// <summary>
/// Has a word on the farm explained in a short notice when the player sees it for the first time, and has a moment for that.
/// </summary>
public sealed class ExplainsItself : Component, IFollower
{
    [Authored(Text = true)] private string _explanation = "";

    protected override void OnEnabled()
    {
        Explain();
        this.EverySecond(Explain);
    }

    protected override void OnDisabled() => this.StopFollowing();

    private void Explain() => NewMoneyTeller.Instance.Explain(_explanation);
}
