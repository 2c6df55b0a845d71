using System.Text;
using Farmstead.Cafe;
using Farmstead.Core;
using Farmstead.Levels;
using Farmstead.Money;
using Farmstead.Outside;
using Farmstead.Tasks;
using Keys = Farmstead.Outside.AnalyticsKeys.Upgrades;

namespace Farmstead.Economy;

/// <summary>The upgrades that can be bought on a level. A level that begins again applies what was bought before.</summary>
public sealed class LevelBoostersController : LevelController, ISelfChecking
{
    /// <summary>The currency that all upgrades are paid with.</summary>
    [Authored] public CommonSpendInfo SpendInfo { get; private set; } = new();

    /// <summary>The level's upgrades, in the order in which players should buy them.</summary>
    [Authored] private List<LevelBoosterInfo> _boosterInfos = [];

    /// <summary>What the place asks: each question as soon as the one before it has an answer.</summary>
    [Authored] public List<LevelQuestion> Questions { get; private set; } = [];

    /// <summary>Offers the next upgrade as a bargain while the player cannot pay it.</summary>
    [Authored] public UpgradesSpecialController SpecialController { get; private set; } = new();

    private readonly Dictionary<string, Dictionary<string, int>> _purchasedUpgrades = [];
    private readonly Dictionary<string, object> _analyticsParams = [];

    /// <summary>Raised when the player has bought an upgrade, and it works already.</summary>
    public event Action? OnBoosterPurchased;

    public IReadOnlyList<LevelBoosterInfo> BoosterInfos => _boosterInfos;

    /// <summary>The cheapest one that is for sale; none when all are bought.</summary>
    public LevelBoosterInfo? Next => FindNext();

    /// <summary>The first question of which no answer is bought; none when each has one.</summary>
    public LevelQuestion? NextQuestion { get; private set; }

    /// <summary>The upgrades that answer the next question.</summary>
    public IReadOnlyList<LevelBoosterInfo> NextAnswers { get; private set; } = [];

    /// <summary>The upgrades among which the player chooses now. While all of them wait for a station, nothing is asked.</summary>
    public IReadOnlyList<LevelBoosterInfo> OpenAnswers =>
        NextAnswers.Any(static answer => answer.MissingStation.Value is null) ? NextAnswers : [];

    /// <summary>The next one can be paid, and is worth it: in a finished level the player saves for the way on.</summary>
    public ChangeableValue<bool> HasNotification { get; } = new();

    public LevelBoostersSave SaveData { get; private set; } = null!;

    /// <summary>What the stalls could earn, if there were guests enough.</summary>
    public double IncomeInMinute => Math.Max(Main.StationsController.IncomeInMinute, 1);

    /// <summary>Tells when the player may be able to pay more or less than before.</summary>
    public ISpendImplementation? Payer => SpendInfo.Settings?.Implementation;

    /// <summary>Which were bought, and how often, for the statistics.</summary>
    public string PurchasedUpgradesString
    {
        get
        {
            var text = new StringBuilder();
            foreach (var (id, categories) in _purchasedUpgrades)
                foreach (var (category, count) in categories) text.Append($"{id}:{category}:{count}/");
            return text.ToString().TrimEnd('/');
        }
    }

    /// <param name="withAnswers">Whether it may answer a question of the place, which only the player should do.</param>
    /// <param name="withWaiting">Whether it may still wait for its station.</param>
    /// <returns>The cheapest upgrade that is left.</returns>
    public LevelBoosterInfo? FindNext(bool withAnswers = true, bool withWaiting = false)
    {
        // The next upgrade is looked for with every coin: a query would allocate.
        LevelBoosterInfo? next = null;
        foreach (var info in _boosterInfos)
            if (!info.IsPurchased.Value && (withWaiting || info.MissingStation.Value is null) && (withAnswers || !info.IsAnswer)
                && (next is null || info.ResultPrice.Value < next.ResultPrice.Value)) next = info;
        return next;
    }

    /// <summary>The player has paid for an upgrade.</summary>
    public void Purchase(LevelBoosterInfo info, ResourceChangeInfo changeInfo)
    {
        info.IsPurchased.Value = true;
        // Each event of the statistics adds common fields to this dictionary of parameters: old ones must not stay.
        _analyticsParams.Clear();
        _analyticsParams[Keys.CategoryParam] = info.Config.UpgradeImpl.AnalyticsCategory;
        _analyticsParams[Keys.IdParam] = info.AnalyticsId;
        _analyticsParams[Keys.ValueParam] = info.ImplData.AnalyticsValue;
        _analyticsParams[Keys.PurchaseTypeParam] = changeInfo.Purpose;
        _analyticsParams[Keys.CostParam] = StringUtils.BigNumberToString(info.ResultPrice.Value);
        AnalyticsManager.Instance.SendEvent(Keys.EventName, _analyticsParams);
    }

    public IEnumerable<string> FindMistakes()
    {
        foreach (var hired in _boosterInfos.Select(static info => info.ImplData).OfType<AddEmployeeUpgradeData>()
            .GroupBy(static data => data.Container))
            if (hired.Key is EmployeeContainer staff && staff.DefaultCount + hired.Sum(static data => data.Count) is var count
                && count > staff.PlacesCount)
                yield return $"With all that players can hire, \"{staff.Name}\" has {count} people and {staff.PlacesCount} places: the others would stand in each other. Add \"spawnPoints\".";
        foreach (var info in _boosterInfos.Where(info => _boosterInfos.Exists(other => other.Id == info.FormerId)))
            yield return $"\"{info.FormerId}\" cannot be the former id of the upgrade \"{info.Id}\": there still is an upgrade with that id.";
        foreach (var mistake in FindStrayUpgrades()) yield return mistake;
    }

    protected override void CreateImpl() => SpecialController.Create(this);

    protected override void InitializeImpl()
    {
        SaveData = Main.SaveData.BoostersSaveData;
        var level = Main.LevelInfo?.Number ?? 0;
        // A file with a mistake costs its upgrade, not the whole level.
        _boosterInfos.RemoveAll(static info => info.Config is not { UpgradeImpl: not null });
        ReplaceLost();
        for (var i = 0; i < _boosterInfos.Count; i++)
        {
            var info = _boosterInfos[i];
            info.IsPurchased.Value = SaveData.Purchased.Contains(info.Id);
            info.Initialize(_boosterInfos.Take(i).Count(other => other.Config == info.Config), i, SpendInfo, this);
            info.RefreshMissingStation(Main);
            info.SetPrice(Main.Setup.UpgradesPriceCf * PriceOf(info));
            if (info.IsPurchased.Value) Process(info);
            else info.OnPurchasedEvent += OnPurchased;
            info.SetTexts(level);
        }
        RefreshAnswers();
        var stations = Main.StationsController;
        stations.OnBuilt += RefreshMissingStations;
        this.AtEnd(() => stations.OnBuilt -= RefreshMissingStations);
        SpecialController.Initialize();
        this.Hear(Payer, RefreshNotification);
        this.Follow(Main.CanChangeLocation, RefreshNotification);
    }

    protected override void DisposeImpl()
    {
        SpecialController.Dispose();
        foreach (var info in _boosterInfos)
        {
            info.OnPurchasedEvent -= OnPurchased;
            info.Dispose();
        }
    }

    /// <summary>Finds bought upgrades under their new ids, and gives the cheapest others for those that an update has taken away.</summary>
    private void ReplaceLost()
    {
        foreach (var info in _boosterInfos)
            if (SaveData.Purchased.IndexOf(info.FormerId) is >= 0 and var place) SaveData.Purchased[place] = info.Id;
        var lost = SaveData.Purchased.RemoveAll(id => !_boosterInfos.Exists(info => info.Id == id));
        if (lost == 0) return;
        List<LevelBoosterInfo> others = [.. _boosterInfos.Where(info => !SaveData.Purchased.Contains(info.Id))
            .OrderBy(info => (info.Config.UpgradeImpl.FindMissingStation(Main, info.ImplData) is not null, info.Price)).Take(lost)];
        SaveData.Purchased.AddRange(others.Select(static info => info.Id));
    }

    /// <summary>Upgrades that hire somebody else than others of their kind.</summary>
    private IEnumerable<string> FindStrayUpgrades() =>
        from kind in _boosterInfos.Where(static info => info.ImplData is AddEmployeeUpgradeData).GroupBy(static info => info.Config)
        let usual = ((AddEmployeeUpgradeData)kind.First().ImplData).Container
        from info in kind
        let container = ((AddEmployeeUpgradeData)info.ImplData).Container
        where container is not null && usual is not null && container != usual
        select $"The upgrade \"{info.Id}\" hires {container.Name}, but \"{kind.First().Id}\" of the same kind hires {usual.Name}.";

    private double PriceOf(LevelBoosterInfo info)
    {
        var table = Main.Exts.GetExt<LevelBalanceExt>()?.Config?.GetExt<UpgradesBalanceConfigExt>()?.Prices;
        return info.Price > 0 || table is not { Count: > 0 } ? info.Price : table[Math.Min(info.Index, table.Count - 1)];
    }

    private void OnPurchased(LevelBoosterInfo info)
    {
        SaveData.Purchased.Add(info.Id);
        info.OnPurchasedEvent -= OnPurchased;
        var earned = Main.Earnings.InMinute;
        info.RefreshGain(Main);
        Process(info);
        Main.Earnings.Expect(earned * (1 + info.Gain));
        if (info.IsAnswer) RefreshAnswers();
        RefreshNotification();
        TasksManager.Instance.AddProgress<BuyAnyBoosterTaskImpl>(1);
        OnBoosterPurchased?.Invoke();
    }

    private void RefreshMissingStations()
    {
        foreach (var info in _boosterInfos) info.RefreshMissingStation(Main);
        RefreshNotification();
    }

    private void RefreshAnswers()
    {
        if (Questions.Count == 0) return;
        var open = Questions.FindAll(question => FindAnswers(question).TrueForAll(static answer => !answer.IsPurchased.Value));
        NextQuestion = open.FirstOrDefault();
        NextAnswers = NextQuestion is null ? [] : FindAnswers(NextQuestion);
        Main.QuestsController.SetProgress<AnswerQuestionQuestImpl>(Questions.Count - open.Count);
    }

    private List<LevelBoosterInfo> FindAnswers(LevelQuestion question) =>
        _boosterInfos.FindAll(info => question.Answers.Contains(info.Id));

    private void Process(LevelBoosterInfo info)
    {
        info.Apply(Main);
        if (info.Config.UpgradeImpl is IAddCharacterUpgrade) return;
        var categories = _purchasedUpgrades.ExtractValue(info.AnalyticsId);
        var category = info.Config.UpgradeImpl.AnalyticsCategory;
        categories[category] = categories.GetValueOrDefault(category) + 1;
    }

    /// <summary>Marks the button when the next one can be paid, whatever later ones cost.</summary>
    private void RefreshNotification() =>
        HasNotification.Value = !Main.CanChangeLocation.Value
            && Next is { } next && Payer?.CanSpendValue(next.ResultPrice.Value) == true;
}
