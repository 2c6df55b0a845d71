using Farmstead.Saving;

namespace Farmstead.Economy;

// The currencies of the game.

/// <summary>Earned and spent on the farm.</summary>
public sealed class CoinsCurrencyHandler : CurrencyHandler<CoinsCurrencyHandler>
{
    public override string DataConfigKey => "Coins";

    protected override CurrencyHandlerSaveData SaveDataImpl => StovanicSave.Instance.GetData<MainCurrencySaveData>()!;
}

/// <summary>Open chests in the chest room.</summary>
public sealed class KeysCurrencyHandler : CurrencyHandler<KeysCurrencyHandler>
{
    public override string DataConfigKey => "Keys";

    protected override CurrencyHandlerSaveData SaveDataImpl => StovanicSave.Instance.GetData<KeysCurrencySaveData>()!;
}

/// <summary>Gems: rare, and the player keeps them from level to level.</summary>
public sealed class PremiumMoneyHandler : CurrencyHandler<PremiumMoneyHandler>
{
    public override string DataConfigKey => "Premium";

    protected override CurrencyHandlerSaveData SaveDataImpl => StovanicSave.Instance.GetData<PremiumCurrencySaveData>()!;
}

/// <summary>Whatever is earned and spent in the current level: the coins on the farm, its own currency in an event.</summary>
public sealed class LevelCurrencyHandler : ComplexCurrencyHandler<LevelCurrencyHandler>
{
    public override string ComplexDataConfigKey => "LevelCurrency";
}

/// <summary>Each replaces an advert.</summary>
public sealed class AdSkipHandler : CurrencyHandler<AdSkipHandler>
{
    public override string DataConfigKey => "AdSkip";

    protected override CurrencyHandlerSaveData SaveDataImpl => StovanicSave.Instance.GetData<AdSkipCurrencySaveData>()!;
}

/// <summary>Earned by daily missions.</summary>
public sealed class DailyMissionsCurrencyHandler : CurrencyHandler<DailyMissionsCurrencyHandler>
{
    public override string DataConfigKey => "DailyMissionsCurrency";

    protected override CurrencyHandlerSaveData SaveDataImpl => StovanicSave.Instance.GetData<DailyMissionsCurrencySaveData>()!;
}

/// <summary>Earned in races against other farms.</summary>
public sealed class RegularFishingCurrencyHandler : CurrencyHandler<RegularFishingCurrencyHandler>
{
    public override string DataConfigKey => "Fishing_Regular";

    protected override CurrencyHandlerSaveData SaveDataImpl => StovanicSave.Instance.GetData<RegularFishingCurrencySaveData>()!;
}

/// <summary>The money of the missions marathon's own level.</summary>
public sealed class MarathonCurrencyHandler : CurrencyHandler<MarathonCurrencyHandler>
{
    public override string DataConfigKey => "MissionsMarathon";

    protected override CurrencyHandlerSaveData SaveDataImpl => StovanicSave.Instance.GetData<MarathonCurrencySaveData>()!;
}

/// <summary>Improves barn cards.</summary>
public sealed class BarnUpgradeCurrencyHandler : CurrencyHandler<BarnUpgradeCurrencyHandler>
{
    public override string DataConfigKey => "BarnUpgradeCurrency";

    protected override CurrencyHandlerSaveData SaveDataImpl => StovanicSave.Instance.GetData<BarnUpgradeCurrencySaveData>()!;
}
