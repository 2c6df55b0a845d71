using Farmstead.Core;
using Farmstead.Services;

namespace Farmstead.Economy;

/// <summary>The boost that players keep, or have on trial.</summary>
public sealed class ForeverBoosterController(IncomeBoosterController controller, ForeverBoosterConfig config)
    : BoosterControllerBase(controller), IConditionController
{
    public const string ForeverKey = "forever";

    public event Action? OnConditionRefresh;

    public ForeverBoosterConfig ForeverConfig { get; } = config;

    /// <summary>Whether the boost runs, but will end with its trial.</summary>
    public bool IsOnlyTried => IsTrialActive.Value && !Controller.SaveData.HasBoosterForever.Value;

    public override string Key => ForeverKey;

    public override ChangeableValue<bool> IsActive { get; } = new();

    public override DateTime FinishTime => Controller.SaveData.HasBoosterForever.Value ? DateTime.MaxValue : Controller.SaveData.TrialFinishDate;

    public ChangeableValue<bool> IsTrialActive { get; } = new();

    /// <summary>How long the trial of the lasting boost still runs.</summary>
    public ChangeableValue<TimeSpan> TrialLeft { get; } = new();

    /// <summary>Begins a trial of the lasting boost now, in place of one that may run.</summary>
    public void ActivateTrial(TrialBoosterReward trialReward)
    {
        (Controller.SaveData.TrialFinishDate, Controller.SaveData.TrialSeenDate) =
            (Controller.NowDate + trialReward.TrialDuration.Time, CommonDateManager.Instance.Now);
        RefreshIsTrial();
    }

    /// <summary>Ends the trial of the lasting boost with the next second.</summary>
    public void DeactivateTrial() => Controller.SaveData.TrialFinishDate = DateTime.MinValue;

    public override void RefreshTimer() => RefreshIsTrial();

    protected override void InitializeImpl()
    {
        Controller.SaveData.HasBoosterForever.OnValueChangedEvent += _ => RefreshIsActive();
        IsTrialActive.OnValueChangedEvent += _ => RefreshIsActive();
        IsActive.OnValueChangedEvent += _ => OnConditionRefresh?.Invoke();
        Multiplier.Value = ForeverConfig.Value;
        RefreshIsActive();
        RefreshIsTrial();
    }

    private void RefreshIsActive() => IsActive.Value = Controller.SaveData.HasBoosterForever.Value || IsTrialActive.Value;

    private void RefreshIsTrial()
    {
        var saved = Controller.SaveData;
        (saved.TrialFinishDate, saved.TrialSeenDate) = Controller.FollowClock(saved.TrialFinishDate, saved.TrialSeenDate);
        var left = saved.TrialFinishDate - Controller.NowDate;
        IsTrialActive.Value = left > TimeSpan.Zero;
        TrialLeft.Value = IsTrialActive.Value ? left : TimeSpan.Zero;
    }
}

/// <summary>A condition that holds while the boost runs that players can keep, also while they only try it.</summary>
public sealed class HasLastingBoostCondition : OneCommonConditionBase
{
    public override IConditionController ConditionController => Booster;

    protected override bool IsSuccessImpl => Booster.IsActive.Value;

    private static ForeverBoosterController Booster => ProfitService.Instance.IncomeBoosterController.ForeverBooster;
}

/// <summary>A condition that holds while a player tries the lasting boost who does not have it for good.</summary>
public sealed class HasTrialBoostCondition : OneCommonConditionBase
{
    public override IConditionController ConditionController => Booster;

    protected override bool IsSuccessImpl => Booster.IsOnlyTried;

    private static ForeverBoosterController Booster => ProfitService.Instance.IncomeBoosterController.ForeverBooster;
}
