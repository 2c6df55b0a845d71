using Farmstead.Outside;
using Farmstead.Saving;

namespace Farmstead.Money;

/// <summary>A part of the save in which the balance of a currency is kept.</summary>
public interface ICurrencySaveData
{
    double Balance { get; set; }
}

/// <summary>The balance of one currency; below 0 before the player was given the first money.</summary>
public abstract class CurrencyHandlerSaveData : StovanicSaveData, ICurrencySaveData
{
    [StovanicSave] public double Balance { get; set; } = -1;
}

/// <summary>The saved balance of a currency that early versions kept in another file, from which it is taken over.</summary>
public abstract class MigratedCurrencySaveData(string legacyKey) : CurrencyHandlerSaveData
{
    // The first letter of the old save file's name is a Cyrillic one.
    private const string LegacyFile = "\u0421urrenciesData.es3";

    public override void SaveMigrate() => Balance = ReadBalance(OutsideServices.Current.LegacySaves);

    /// <summary>
    /// Reads the currency's balance, which was written as one kind of number or another, depending on the version.
    /// </summary>
    private double ReadBalance(ILegacySaves saves) => TryLoad(saves, -1d) ?? TryLoad(saves, -1f) ?? TryLoad(saves, -1) ?? 0;

    private double? TryLoad<T>(ILegacySaves saves, T missing) where T : INumber<T>
    {
        try
        {
            return double.CreateChecked(saves.Load(legacyKey, LegacyFile, missing));
        }
        catch (InvalidOperationException)
        {
            return null;
        }
    }
}

[SaveName("MainCurrencySaveData")]
public sealed class MainCurrencySaveData() : MigratedCurrencySaveData("CURRENCY_MAIN");

[SaveName("KeysCurrencySaveData")]
public sealed class KeysCurrencySaveData() : MigratedCurrencySaveData("keys_currency");

[SaveName("PremiumCurrencySaveData")]
public sealed class PremiumCurrencySaveData() : MigratedCurrencySaveData("CURRENCY_PREMIUM");

[SaveName("AdSkipCurrencySaveData")]
public sealed class AdSkipCurrencySaveData : CurrencyHandlerSaveData
{
    /// <summary>Whether the player saves up the tickets that replace adverts.</summary>
    [StovanicSave] public bool AreKept { get; set; }
}

[SaveName("DailyMissionsCurrencySaveData")]
public sealed class DailyMissionsCurrencySaveData : CurrencyHandlerSaveData;

[SaveName("Competition.RegularCompetition.RegularFishingCurrencySaveData")]
public sealed class RegularFishingCurrencySaveData : CurrencyHandlerSaveData;

[SaveName("Tovra.MissionsMarathon.MarathonCurrencySaveData")]
public sealed class MarathonCurrencySaveData : CurrencyHandlerSaveData;

[SaveName("BarnCards.BarnUpgradeCurrencySaveData")]
public sealed class BarnUpgradeCurrencySaveData : CurrencyHandlerSaveData;
