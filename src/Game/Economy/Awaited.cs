using Farmstead.Core;
using Farmstead.Levels;

namespace Farmstead.Economy;

// Levels already hold these. Whoever writes one of them takes it out of this file.

public sealed class LevelBoostersController : LevelController;

public sealed class LevelIngameBoost : LevelController;

public sealed class LevelRatingController : LevelController;

public sealed class LevelBoostersSave;

public sealed class CommonSpendInfo;

public interface ICurrencyHandler;

public sealed class CoinsCurrencyHandler : Singleton<CoinsCurrencyHandler>, ICurrencyHandler
{
    public double Balance { get; set; }
}

public sealed class BonusManager : Singleton<BonusManager>;

public readonly record struct ResourceChangeInfo(string Placement, string Purpose, string PurchaseType);

/// <summary>One number that upgrades and clothes change. There are none yet.</summary>
public sealed class LevelProfitImpl(float defaultValue)
{
    public ActionsContainer<LevelProfitImpl> OnRefreshed { get; set; } = new();

    public ItemProfitConfig Config { get; } = new();

    public float Value => defaultValue;

    public bool ChanceCheck => Value >= 1 || Chance.Value < Value;
}

public sealed class ItemProfitConfig : ConfigAsset;

public sealed class ProfitsContainer : ConfigAsset
{
    public double OrderCompleteMultiplier => 2;
}

/// <summary>How long work takes and what it brings.</summary>
public sealed class ProfitService : Singleton<ProfitService>
{
    public ProfitsContainer Config { get; } = new();

    public LevelProfitImpl CustomerSpeed { get; } = new(1);

    public LevelProfitImpl WorkerAllSpeed { get; } = new(1);

    public LevelProfitImpl WorkerSpeed { get; } = new(1);

    public LevelProfitImpl WorkerSpeedMain { get; } = new(1);

    public LevelProfitImpl BurstSpeedAllWorkersChance { get; } = new(0);

    public LevelProfitImpl IncomeBooster { get; } = new(1);

    public LevelProfitImpl DoubleIncomeChance { get; } = new(0);

    public IncomeBoosterController IncomeBoosterController { get; } = new();

    public bool TrySpawnTips(Service.CustomerImpl customer) => false;

    public float ServeDuration(Service.ServeCharacterExtension serve) => 1;

    public float CookDuration(Service.CookCharacterExtension cook) => cook.OrderData!.TargetStation!.Container.Duration.Value;

    public double CookerIncomeMultiplier(Service.CookCharacterExtension cook) => 1;
}

public sealed class IncomeBoosterController
{
    public ChangeableValue<bool> IsActiveAd { get; } = new(false);
}
