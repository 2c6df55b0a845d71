namespace Farmstead.Rewards;

/// <summary>
/// Lets the reward fly to its counter when the view is collected. Whoever waits for the view waits until it has landed.
/// </summary>
public sealed class CurrencyRewardUiExt : RewardUiExt
{
    /// <summary>Which of the counter's ways to fly.</summary>
    [Authored] private string _currencyAnimationKey = "";

    /// <summary>The view lies in the level.</summary>
    [Authored] private bool _isGamePosition;

    /// <summary>The number of pieces follows the amount.</summary>
    [Authored] private bool _shouldOverrideSpawnCount = true;

    public override Task Collect() =>
        RewardView.TryPlayAnimationTask(RewardAnimationInfo.None, new CurrencyAnimationSpawnInfo(Vector3.Zero, null)
    {
        ControllerKey = _currencyAnimationKey,
        IsGamePosition = _isGamePosition,
        ShouldOverrideSpawnCount = _shouldOverrideSpawnCount,
    });
}
