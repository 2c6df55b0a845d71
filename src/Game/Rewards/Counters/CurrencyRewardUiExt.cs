namespace Farmstead.Rewards;

/// <summary>
/// Lets the reward fly to its counter when the view is collected. Whoever waits for the view waits until it has landed.
/// </summary>
public sealed class CurrencyRewardUiExt : RewardUiExt
{
    /// <summary>Names the way in which the reward flies, out of those that its counter offers.</summary>
    [Authored] private string _currencyAnimationKey = "";

    /// <summary>Whether the view from which the reward flies lies in the level.</summary>
    [Authored] private bool _isGamePosition;

    /// <summary>Whether the number of pieces in which the reward flies to its counter follows the reward's amount.</summary>
    [Authored] private bool _shouldOverrideSpawnCount = true;

    public override Task Collect() =>
        RewardView.TryPlayAnimationTask(RewardAnimationInfo.None, new CurrencyAnimationSpawnInfo(Vector3.Zero, null)
    {
        ControllerKey = _currencyAnimationKey,
        IsGamePosition = _isGamePosition,
        ShouldOverrideSpawnCount = _shouldOverrideSpawnCount,
    });
}
