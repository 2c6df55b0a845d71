using Farmstead.Core;
using Farmstead.Rewards;

namespace Farmstead.Ui;

/// <summary>Finds the counter that a reward flies to.</summary>
public sealed class ScreensCurrenciesController : ControllerBase<ScreensManager>
{
    /// <summary>False when there is no counter for the reward.</summary>
    public bool PlayAnimation(CurrencyAnimationSpawnInfo spawnInfo) => false;
}
