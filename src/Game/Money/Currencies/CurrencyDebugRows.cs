/*
 * Builds one debug element for each listed currency from its shared handler instance; the first
 * goes through LevelCurrencyHandler, so it concerns whichever currency is set as the current
 * level's.
 */
using Farmstead.DebugMenu;

namespace Farmstead.Money;

/// <summary>Rows of the debug menu for the player's money.</summary>
public sealed class CurrencyDebugRows : DebugRows
{
    public override IEnumerable<ElementBase> Create() =>
    [
        new CurrencyElement(LevelCurrencyHandler.Instance),
        new CurrencyElement(PremiumMoneyHandler.Instance),
        new CurrencyElement(AdSkipHandler.Instance),
        new CurrencyElement(BarnUpgradeCurrencyHandler.Instance),
        new CurrencyElement(KeysCurrencyHandler.Instance),
        new CurrencyElement(DailyMissionsCurrencyHandler.Instance),
    ];
}
