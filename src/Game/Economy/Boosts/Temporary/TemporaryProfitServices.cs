using Farmstead.Core;
using Farmstead.Levels;
using Farmstead.Money;
using Farmstead.Rewards;
using Farmstead.Saving;
using Farmstead.Ui;

namespace Farmstead.Economy;

[SaveName("ProduceSpeedSaveData")]
public sealed class ProduceSpeedSaveData : TemporaryProfitSaveData;

[SaveName("SuperEmployeeSaveData")]
public sealed class SuperEmployeeSaveData : TemporaryProfitSaveData;

/// <summary>Lets all stations work faster for a time.</summary>
public sealed class ProduceSpeedProfitService : TemporaryProfitService<ProduceSpeedProfitService>
{
    /// <summary>How many times as fast all stations work.</summary>
    public float ProfitValue => Config.ProduceSpeedMultiplier;

    protected override TemporaryProfitSaveData RequestData => StovanicSave.Instance.GetData<ProduceSpeedSaveData>()!;
}

/// <summary>Lets a helper who is very good at everything work for a time.</summary>
public sealed class SuperEmployeeProfitService : TemporaryProfitService<SuperEmployeeProfitService>
{
    protected override TemporaryProfitSaveData RequestData => StovanicSave.Instance.GetData<SuperEmployeeSaveData>()!;
}

/// <summary>A reward that is help for a time; its amount is a number of seconds.</summary>
public abstract class TemporaryProfitReward : RewardSO, IDurationExtendReward
{
    [Authored] private TimeVisualizeInfo _durationVisualizeInfo = new();

    public override IHandler? BaseHandler => null;

    public override bool ActsAtOnce => true;

    protected override bool IsTime => true;

    public override string TextForValue(double value) =>
        TimeSpanUtils.TimeToString(TimeSpan.FromSeconds(value), _durationVisualizeInfo);
}

public sealed class TemporaryProduceSpeedReward : TemporaryProfitReward
{
    public override string RewardType => "produce_speed";

    protected override void CollectValueImpl(double value, ResourceChangeInfo changeInfo)
    {
        var service = ProduceSpeedProfitService.Instance;
        service.AddActiveTime(value);
        // Over an open window the words would hide its title. The clock beside the income goes on telling it.
        if (ScreensManager.Instance.IsScreenCovered) return;
        ScreensManager.Instance.ShowPopup<ProduceSpeedProfitPopup>(new ProduceSpeedPopupShowInfo { Service = service });
    }

    protected override void UnCollectValueImpl(double value, ResourceChangeInfo changeInfo) =>
        ProduceSpeedProfitService.Instance.RemoveActivatedTime(value);
}

public sealed class TemporarySuperEmployeeReward : TemporaryProfitReward
{
    public override string RewardType => "super_employee";

    /// <summary>Where guests help themselves, the star would have nothing to do until the next place.</summary>
    public override bool CanCollect => Level.Current is not { IsInitialized: true, SuperEmployeeDirector: not { HasKitchen: true } };

    protected override void CollectValueImpl(double value, ResourceChangeInfo changeInfo) =>
        SuperEmployeeProfitService.Instance.AddActiveTime(value);

    protected override void UnCollectValueImpl(double value, ResourceChangeInfo changeInfo) =>
        SuperEmployeeProfitService.Instance.RemoveActivatedTime(value);
}

public sealed class HasBonusProduceSpeedCondition : OneCommonConditionBase
{
    public override IConditionController ConditionController => ProduceSpeedProfitService.Instance;

    protected override bool IsSuccessImpl => ProduceSpeedProfitService.Instance.IsActive.Value;
}

public sealed class HasSuperEmployeeCondition : OneCommonConditionBase
{
    public override IConditionController ConditionController => SuperEmployeeProfitService.Instance;

    protected override bool IsSuccessImpl => SuperEmployeeProfitService.Instance.IsActive.Value;
}

/// <summary>True while the star helps out and that time runs: not while there is nothing for the star to do.</summary>
public sealed class IsSuperEmployeeBusyCondition : OneCommonConditionBase
{
    public override IConditionController ConditionController => SuperEmployeeProfitService.Instance;

    protected override bool IsSuccessImpl => SuperEmployeeProfitService.Instance is { IsActive.Value: true, IsHeld: false };
}
