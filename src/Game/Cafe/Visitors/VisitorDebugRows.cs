using Farmstead.DebugMenu;
using Farmstead.Levels;

namespace Farmstead.Cafe;

/// <summary>Rows of the debug menu that let special visitors come as soon as they can.</summary>
public sealed class VisitorDebugRows : DebugRows
{
    private static Level? Current => LevelsManager.Instance.GetCurrentLevel<Level>();

    public override IEnumerable<ElementBase> Create() =>
    [
        new ButtonElement("Call Investor", CallInvestor),
        new ButtonElement("Call VIP", static () => Current?.VipDirector?.Timer.SetTimerValue(0)),
    ];

    /// <summary>Calls the investor, who may also bring somebody who helps out.</summary>
    internal static void CallInvestor() => Current?.InvestorDirector?.Timer.SetTimerValue(0);
}
