using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.Economy;

/// <summary>
/// A view of one of the numbers that upgrades, clothes and boosts change. What it shows of it is up to its extensions. They
/// need no screen around them: some of these views lie in the level itself.
/// </summary>
public sealed class LevelProfitView : BoundView<LevelProfitView, LevelProfitImpl, LevelProfitViewExt>
{
    /// <summary>Shows a number from now on, also in place of another one.</summary>
    public void Initialize(LevelProfitImpl profit)
    {
        Dispose();
        Initialize(profit, null!);
    }

    /// <summary>Shows a number until the object that asks for it ends.</summary>
    public void ShowFor(IFollower follower, LevelProfitImpl profit)
    {
        Initialize(profit);
        follower.AtEnd(Dispose);
    }
}

/// <summary>Shows one detail of the number, such as its picture.</summary>
public abstract class LevelProfitViewExt : OwnedPart<LevelProfitView>
{
    public LevelProfitView View => Owner;

    /// <summary>The number that the view shows. It is there while the view is initialised.</summary>
    protected LevelProfitImpl Profit => View.Entity;
}
