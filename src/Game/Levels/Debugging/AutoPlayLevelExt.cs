using Farmstead.Cafe;
using Farmstead.Core;
using Farmstead.DebugMenu;
using Farmstead.Economy;
using Farmstead.Money;
using Farmstead.Rewards;
using Farmstead.Services;
using Farmstead.Skins;

namespace Farmstead.Levels;

/// <summary>What the automatic player of a level does.</summary>
[Flags]
public enum AutoTypes
{
    None = 0,

    /// <summary>The automatic player builds and raises stations.</summary>
    Station = 1,

    /// <summary>The automatic player buys upgrades.</summary>
    Upgrades = 2,
    Tips = 4,
    Quests = 8,

    /// <summary>The automatic player takes food out of the pots and gives it to whoever is hungry.</summary>
    FeedableAnimals = 16,
    All = -1,
}

/// <summary>
/// Plays the level by itself to see how long it lasts: it takes and buys whatever it can at once, without touching the screen,
/// until the player could go on.
/// </summary>
public sealed class AutoPlayLevelExt : LocalLevelExt
{
    private const string Key = "autoplay_leve";

    /// <summary>How fast time passes while the level plays by itself.</summary>
    [Authored] private float _timeScale = 1;

    [Authored] private AutoTypes _autoTypes = AutoTypes.All;

    /// <summary>
    /// Whether a level whose file names this extension begins without anything built and without money. What was built before stays
    /// saved.
    /// </summary>
    [Authored] public bool ShouldResetProgress { get; private set; } = true;

    /// <summary>What Robin wears while the level plays by itself; left out, what the player chose.</summary>
    [Authored] private List<RewardSO> _debugClothes = [];

    private readonly List<CustomerCounter> _customerCounters = [];
    private float _timer;

    private static LevelCurrencyHandler Purse => LevelCurrencyHandler.Instance;

    public override void StartLevel()
    {
        foreach (var piece in _debugClothes.OfType<ISkinReward>())
        {
            if (!piece.SkinHandler.HasResource(piece)) piece.LockedData.Collect(MarketingManager.ChangeInfo);
            piece.SkinHandler.PiecesOf(piece.Id)[0].Use();
        }
    }

    public override void Update()
    {
        if (LocalLevel.CanChangeLocation.Value) return;
        _timer += Clock.Delta;
        TimeManager.Instance.SetTimeScale(_timeScale, Key);
        if (_autoTypes.HasFlag(AutoTypes.Upgrades)) BuyUpgrades();
        if (_autoTypes.HasFlag(AutoTypes.Station)) RaiseStations();
        if (_autoTypes.HasFlag(AutoTypes.Tips)) TakeTips();
        if (_autoTypes.HasFlag(AutoTypes.Quests)) FinishQuests();
        if (_autoTypes.HasFlag(AutoTypes.FeedableAnimals)) FeedAnimals();
        foreach (var staff in LocalLevel.Employees) staff.BoxController.OpenAllBoxes();
    }

    protected override void CreateImpl()
    {
        _customerCounters.Clear();
        _customerCounters.AddRange(LocalLevel.LevelComponents.OfType<CustomerCounter>());
    }

    protected override void InitializeImpl()
    {
        _timer = 0;
        this.Hear(LocalLevel.CanChangeLocation, Report);
    }

    protected override void DisposeImpl()
    {
        if (TimeManager.IsCreated) TimeManager.Instance.RemoveTimeScale(Key);
    }

    private void BuyUpgrades()
    {
        foreach (var upgrade in LocalLevel.BoostersController.BoosterInfos)
        {
            var price = upgrade.ResultPrice.Value;
            if (!upgrade.IsForSale || price >= Purse.Balance) continue;
            Purse.RemoveResource(price, default);
            upgrade.IsPurchased.Value = true;
        }
    }

    private void RaiseStations()
    {
        foreach (var station in LocalLevel.StationsController.Stations)
        {
            if (station.IsMax.Value) continue;
            var price = station.DebugPrice;
            if (price <= Purse.Balance)
            {
                Purse.RemoveResource(price, default);
                station.Upgrade(default);
            }
            station.BoxController.OpenAllBoxes();
        }
    }

    private void TakeTips()
    {
        foreach (var counter in _customerCounters)
            foreach (var point in counter.PointsIEnumerable) point.TipsPoint?.CurrentElement?.ProcessInputClick();
    }

    private void FinishQuests()
    {
        foreach (var quest in LocalLevel.QuestsController.Quests)
            if (quest.State.Value == LevelQuestState.ReadyToCollect) quest.Collect(default);
    }

    private void FeedAnimals()
    {
        foreach (var food in FeedableCurrencyManager.Instance.FeedableCurrencies)
            if (food.Handler.CurrentCookInfo.Value is { CanCollect.Value: true })
                food.Handler.PlayCookCollect(CurrencyAnimationSpawnInfo.Default, default);
        foreach (var animal in LocalLevel.AnimalsController.Animals)
            if (animal.GetExt<FeedableAnimalExt>() is
                { CanGetReward.Value: true, IsInteractable.Value: true, FeedPriceInfo.CanSpend: true })
                animal.ProcessInputClick();
    }

    private void Report(bool canGoOn)
    {
        if (canGoOn)
            Log.Info(
                $"FINISHED!!!!\nTime:{LevelDebugging.DebugTimeText(LocalLevel.ActualLevelProgress.Time)}\nTimer:{LevelDebugging.DebugTimeText(_timer)}");
    }
}
