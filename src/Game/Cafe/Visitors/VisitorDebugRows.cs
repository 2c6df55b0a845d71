using Farmstead.DebugMenu;
using Farmstead.Levels;

namespace Farmstead.Cafe;

/// <summary>Rows of the debug menu that let special visitors come as soon as they can.</summary>
public sealed class VisitorDebugRows : DebugRows
{
    public override IEnumerable<ElementBase> Create() =>
    [
        new ButtonElement("Call Investor", CallInvestor),
        new ButtonElement("Call VIP", static () => Level.Current?.VipDirector?.Timer.SetTimerValue(0)),
    ];

    /// <summary>Calls the investor, who may also bring somebody who helps out.</summary>
    internal static void CallInvestor() => Level.Current?.InvestorDirector?.Timer.SetTimerValue(0);
}
