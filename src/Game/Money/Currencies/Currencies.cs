using Farmstead.Core;
using Farmstead.Saving;
using Farmstead.States;
using Farmstead.Ui;

namespace Farmstead.Money;

// The currencies of the game. The food of animals is kept like money, too, and lies with the animals.

/// <summary>A currency whose balance is saved in a record of its own.</summary>
/// <param name="dataConfigKey">A part of the name of its config.</param>
public abstract class SavedCurrencyHandler<TSelf, TSave>(string dataConfigKey) : CurrencyHandler<TSelf>
    where TSelf : SavedCurrencyHandler<TSelf, TSave>, new()
    where TSave : CurrencyHandlerSaveData
{
    /// <summary>Real seconds between two saves while the player buys one thing after the other.</summary>
    private const double PurchasesPause = 5;

    public override string DataConfigKey => dataConfigKey;

    protected override CurrencyHandlerSaveData SaveDataImpl => StovanicSave.Instance.GetData<TSave>()!;

    /// <summary>
    /// Whether the currency's coming asks for a save; not where money comes all the time and is earned again in a minute.
    /// </summary>
    protected virtual bool IsWorthSaving => true;

    protected override void ChangeBalance(double newValue, ResourceChangeInfo changeInfo)
    {
        var isSpent = newValue < Balance;
        base.ChangeBalance(newValue, changeInfo);
        if (IsWorthSaving) StovanicSave.Instance.SaveSoon();
        else if (isSpent) StovanicSave.Instance.SaveSoon(PurchasesPause);
    }
}

/// <summary>Coins, which are earned and spent on the farm.</summary>
public sealed class CoinsCurrencyHandler() : SavedCurrencyHandler<CoinsCurrencyHandler, MainCurrencySaveData>("Coins")
{
    protected override bool IsWorthSaving => false;
}

/// <summary>Keys, which open chests in the chest room.</summary>
public sealed class KeysCurrencyHandler() : SavedCurrencyHandler<KeysCurrencyHandler, KeysCurrencySaveData>("Keys");

/// <summary>Gems: rare, and the player keeps them from level to level.</summary>
public sealed class PremiumMoneyHandler() : SavedCurrencyHandler<PremiumMoneyHandler, PremiumCurrencySaveData>("Premium")
{
    /// <summary>
    /// Seconds after a press that brought something, in which a further press was still meant for that and takes no gems.
    /// </summary>
    private const double Rest = 0.5;

    private double _answersFrom;
    private double _changed = double.NegativeInfinity;
    private Vector2 _place;

    /// <summary>
    /// Whether buttons refuse gems just now: after a purchase, or when a window has come or gone, nobody has had the time to read
    /// the next price.
    /// </summary>
    public bool IsResting => Clock.UnscaledTime < _answersFrom;

    /// <summary>Whether the finger still presses on where it did so when a window came or went, as after a pack of cards.</summary>
    public bool IsInRow => DoublePress.GoesOn(_changed, _place);

    public override void Initialize()
    {
        // Gems are whole, but early versions took halves of them.
        SaveDataImpl.Balance = Math.Ceiling(SaveDataImpl.Balance);
        base.Initialize();
        this.Hear(ScreensManager.Instance.NestingIndex, () =>
        {
            RestAfterPress();
            if (DoublePress.IsInRow) (_changed, _place) = (Clock.UnscaledTime, Input.Position);
        });
    }

    public void RestAfterPress() => _answersFrom = Clock.UnscaledTime + Rest;
}

/// <summary>
/// The currency that is earned and spent in the current level: the coins on the farm, its own currency in an event.
/// </summary>
public sealed class LevelCurrencyHandler : ComplexCurrencyHandler<LevelCurrencyHandler>
{
    public override string ComplexDataConfigKey => "LevelCurrency";
}

/// <summary>Tickets of which each replaces an advert, unless the player saves them up.</summary>
public sealed class AdSkipHandler() : SavedCurrencyHandler<AdSkipHandler, AdSkipCurrencySaveData>("AdSkip"), IStateController<bool>
{
    public event Action<bool>? OnStateChangedEvent;

    /// <summary>Whether buttons take the tickets that replace adverts.</summary>
    public bool StateValue => !Save.AreKept;

    private AdSkipCurrencySaveData Save => (AdSkipCurrencySaveData)SaveDataImpl;

    public void Toggle()
    {
        Save.AreKept = StateValue;
        OnStateChangedEvent?.Invoke(StateValue);
        RefreshHandler();
    }
}

/// <summary>The currency that daily missions bring.</summary>
public sealed class DailyMissionsCurrencyHandler()
    : SavedCurrencyHandler<DailyMissionsCurrencyHandler, DailyMissionsCurrencySaveData>("DailyMissionsCurrency");

/// <summary>The currency of races against other farms.</summary>
public sealed class RegularFishingCurrencyHandler()
    : SavedCurrencyHandler<RegularFishingCurrencyHandler, RegularFishingCurrencySaveData>("Fishing_Regular");

/// <summary>The money of the missions marathon's own level.</summary>
public sealed class MarathonCurrencyHandler()
    : SavedCurrencyHandler<MarathonCurrencyHandler, MarathonCurrencySaveData>("MissionsMarathon")
{
    protected override bool IsWorthSaving => false;
}

/// <summary>The currency that improves barn cards.</summary>
public sealed class BarnUpgradeCurrencyHandler()
    : SavedCurrencyHandler<BarnUpgradeCurrencyHandler, BarnUpgradeCurrencySaveData>("BarnUpgradeCurrency");
