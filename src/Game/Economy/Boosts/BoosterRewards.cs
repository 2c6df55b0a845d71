/*
 * Grants and takes back the lasting income boost, for good or as a trial. The permanent reward
 * only flips a saved flag, whose change event makes `ForeverBoosterController` work out `IsActive`
 * again; the trial reward calls that controller, which keeps an end date. Both reach it through
 * `ProfitService.Instance`, which must exist first.
 */
using System.Globalization;
using Farmstead.Core;
using Farmstead.Money;
using Farmstead.Rewards;

namespace Farmstead.Economy;

/// <summary>The reward that makes the income boost last forever.</summary>
public sealed class ForeverBoosterReward : RewardSO
{
    public override string RewardType => "forever_x2_booster";

    public override IHandler? BaseHandler => null;

    public static bool IsOwned => Boosts.SaveData.HasBoosterForever.Value;

    private static IncomeBoosterController Boosts => ProfitService.Instance.IncomeBoosterController;

    /// <summary>Writes by how much the income grows: how many boosts there are would tell nothing.</summary>
    public override string TextForValue(double value) =>
        "x" + Boosts.ForeverBooster.ForeverConfig.Value.ToString("0.#", CultureInfo.InvariantCulture);

    /// <summary>
    /// Ignores `value`: collecting twice leaves the same flag set, so nothing stacks.
    /// </summary>
    protected override void CollectValueImpl(double value, ResourceChangeInfo changeInfo) =>
        Boosts.SaveData.HasBoosterForever.Value = true;

    /// <summary>
    /// One call clears the flag however often the reward was collected; a trial still running keeps
    /// the boost active.
    /// </summary>
    protected override void UnCollectValueImpl(double value, ResourceChangeInfo changeInfo) =>
        Boosts.SaveData.HasBoosterForever.Value = false;
}

/// <summary>The boost that players can keep, for a while.</summary>
public sealed class TrialBoosterReward : RewardSO
{
    [Authored] private TimeVisualizeInfo _durationVisualizeInfo = new();

    [Authored(Needed = true)] public TimeInfo TrialDuration { get; private set; } = new(1, 0, 0, 0);

    public override string RewardType => "trial_x2_booster";

    public override IHandler? BaseHandler => null;

    public override bool ActsAtOnce => true;

    private static ForeverBoosterController Booster => ProfitService.Instance.IncomeBoosterController.ForeverBooster;

    public override string TextForValue(double value) => TimeSpanUtils.TimeToString(TrialDuration.Time, _durationVisualizeInfo);

    /// <summary>
    /// Passes itself for `TrialDuration`. The end is counted from now, so a second trial replaces
    /// the time left instead of adding to it.
    /// </summary>
    protected override void CollectValueImpl(double value, ResourceChangeInfo changeInfo) => Booster.ActivateTrial(this);

    /// <summary>
    /// Only resets the end date; `IsTrialActive` stays true until the next `RefreshTimer`.
    /// </summary>
    protected override void UnCollectValueImpl(double value, ResourceChangeInfo changeInfo) => Booster.DeactivateTrial();
}
