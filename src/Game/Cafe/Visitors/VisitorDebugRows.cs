using Farmstead.DebugMenu;
using Farmstead.Levels;

namespace Farmstead.Cafe;

/// <summary>Lets special visitors come as soon as they can.</summary>
public sealed class VisitorDebugRows : DebugRows
{
    private static Level? Current => LevelsManager.Instance.GetCurrentLevel<Level>();

    public override IEnumerable<ElementBase> Create() =>
    [
        new ButtonElement("Call Investor", static () => Current?.InvestorDirector?.Timer.SetTimerValue(0)),
        new ButtonElement("Call VIP", static () => Current?.VipDirector?.Timer.SetTimerValue(0)),
    ];
}
