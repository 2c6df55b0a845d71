using Farmstead.Core;
using Farmstead.Services;

namespace Farmstead.DebugMenu;

/// <summary>A cheat that moves the game's clock.</summary>
public sealed class CheatDateImpl : CheatImpl
{
    [Authored] private TimeInfo _addTime;

    public override void ActivateCheat() => CommonDateManager.Instance.AddDebugTime(_addTime.Time);
}
