using Farmstead.Core;
using Farmstead.Money;
using Farmstead.Offers;
using Farmstead.Rewards;
using Farmstead.Saving;

namespace Farmstead.Economy;

/// <summary>The boosts that multiply what guests pay, on every level.</summary>
public sealed class BoosterManagerConfig : ConfigAsset, ISelfChecking
{
    /// <summary>Flies when the player starts the boost of the main screen.</summary>
    [Authored] public RewardSO? DefaultReward { get; private set; }

    /// <summary>The boost that is kept for good once it is bought.</summary>
    [Authored] public ForeverBoosterConfig ForeverInfo { get; private set; } = new();

    /// <summary>The boost that is started on the main screen.</summary>
    [Authored] public IngameBoosterConfig InGameBoosterInfo { get; private set; } =
        new() { Impl = new InGameBoosterConfigImpl() };

    /// <summary>The smaller boost for a time, which the shop sells.</summary>
    [Authored] public SimpleTimeBoosterConfig SmallBoosterInfo { get; private set; } =
        new() { Impl = new SmallBoosterConfigImpl() };

    /// <summary>The larger boost for a time, which the shop sells.</summary>
    [Authored] public SimpleTimeBoosterConfig LargeBoosterInfo { get; private set; } =
        new() { Impl = new LargeBoosterConfigImpl() };

    public IEnumerable<string> FindMistakes() =>
        from same in new BoosterComponentConfig[] { InGameBoosterInfo, SmallBoosterInfo, LargeBoosterInfo }
            .GroupBy(static info => info.Impl?.GetType())
        where same.Key is not null && same.Count() > 1
        select $"{string.Join(" and ", same.Select(static info => info.Name))} have the same \"impl\": they would share their time.";
}

/// <summary>The config of one boost.</summary>
public abstract class BoosterComponentConfig : ConfigAsset
{
    [Authored] public string AnalyticsName { get; private set; } = "";

    /// <summary>How many times as much guests pay. Boosts that run together are added up.</summary>
    [Authored(Least = 1)] public float Value { get; private set; } = 2;

    /// <summary>What the shop asks for the boost.</summary>
    [Authored] public CommonSpendInfo SpendInfo { get; private set; } = new();

    /// <summary>Says which boost this is.</summary>
    [Authored] public BoosterConfigImpl? Impl { get; internal set; }

    public BoosterControllerBase? Controller => Impl?.Controller;
}

public sealed class ForeverBoosterConfig : BoosterComponentConfig;

/// <summary>A boost that runs for a time.</summary>
public abstract class TimeBoosterConfig : BoosterComponentConfig, ISelfChecking
{
    public virtual IEnumerable<string> FindMistakes()
    {
        if (Impl is null) yield return "A boost that runs for a time needs an \"impl\", which says where that is kept.";
    }
}

/// <summary>A boost to which every purchase adds the same time.</summary>
public sealed class SimpleTimeBoosterConfig : TimeBoosterConfig
{
    [Authored(Needed = true)] public TimeInfo Duration { get; private set; } = new(0, 0, 30, 0);
}

/// <summary>The boost of the main screen: free once, then for adverts.</summary>
public sealed class IngameBoosterConfig : TimeBoosterConfig
{
    [Authored(Needed = true)] public TimeInfo FreeDuration { get; private set; } = new(0, 0, 5, 0);

    /// <summary>What one advert brings.</summary>
    [Authored(Needed = true)] public TimeInfo DurationLimited { get; private set; } = new(0, 0, 5, 0);

    /// <summary>The adverts before the boost has to rest.</summary>
    [Authored(Needed = true)] public int MaxActivateCountLimited { get; private set; } = 3;

    /// <summary>How long after the last advert the next ones come. From the boost's end until then it rests.</summary>
    [Authored(Needed = true)] public TimeInfo ResetTimeLimited { get; private set; } = new(0, 1, 0, 0);

    /// <summary>What one advert brings to owners of the boost for good.</summary>
    [Authored(Needed = true)] public TimeInfo DurationPremium { get; private set; } = new(0, 0, 10, 0);

    /// <summary>How many adverts' time can be left at most, however it was added.</summary>
    [Authored(Needed = true)] public int MaxActivateCountPremium { get; private set; } = 6;

    /// <summary>Opens when there are no adverts left.</summary>
    [Authored] public OfferConfig? Offer { get; private set; }

    public override IEnumerable<string> FindMistakes()
    {
        foreach (var mistake in base.FindMistakes()) yield return mistake;
        var longest = DurationPremium.Time * MaxActivateCountPremium;
        if (FreeDuration.Time > longest || DurationLimited.Time * MaxActivateCountLimited > longest)
            yield return "Time would be lost: \"durationPremium\" times \"maxActivateCountPremium\" is the most that can be left.";
    }
}

/// <summary>Finds the boost that belongs to a config, once the economy is up.</summary>
public abstract class BoosterConfigImpl
{
    public abstract BoosterControllerBase Controller { get; }

    public abstract TimeBoosterSaveData SaveData { get; }

    protected static IncomeBoosterController Boosters => ProfitService.Instance.IncomeBoosterController;
}

public sealed class SmallBoosterConfigImpl : BoosterConfigImpl
{
    public override BoosterControllerBase Controller => Boosters.SmallBooster;

    public override TimeBoosterSaveData SaveData => StovanicSave.Instance.GetData<SmallTimeBoosterSaveData>()!;
}

public sealed class LargeBoosterConfigImpl : BoosterConfigImpl
{
    public override BoosterControllerBase Controller => Boosters.LargeBooster;

    public override TimeBoosterSaveData SaveData => StovanicSave.Instance.GetData<LargeTimeBoosterSaveData>()!;
}

public sealed class InGameBoosterConfigImpl : BoosterConfigImpl
{
    public override BoosterControllerBase Controller => Boosters.InGameBoosterController;

    public override TimeBoosterSaveData SaveData => StovanicSave.Instance.GetData<InGameBoosterSaveData>()!;
}
