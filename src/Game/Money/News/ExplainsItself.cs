namespace Farmstead.Money;

/// <summary>Has a word on the farm explained in a short notice when the player sees it for the first time.</summary>
public sealed class ExplainsItself : Component
{
    [Authored(Text = true)] private string _explanation = "";

    protected override void OnEnabled() => NewMoneyTeller.Instance.Explain(_explanation);
}
