using Farmstead.Configs;
using Farmstead.Core;
using Farmstead.Economy;
using Farmstead.Levels;
using Farmstead.Money;
using Farmstead.Outside;
using Farmstead.Rewards;
using Farmstead.Saving;
using Farmstead.Services;
using Farmstead.Ui;

namespace Farmstead.Cards;

/// <summary>Keeps the player's barn: cards that make the whole farm better, recipes, and packs that bring more of them.</summary>
public sealed class BarnCardsManager : Singleton<BarnCardsManager>, IHandler
{
    /// <summary>Under which cards add to the numbers of the economy.</summary>
    public const string Key = "barn";

    private readonly List<PackOfferEntity> _createdPackOffers = [];
    private readonly Dictionary<BarnCardRarity, List<RewardSO>> _rarityToReward = [];
    private readonly Dictionary<BarnCardRarity, Curve> _rarityToCardUpgradeCurve = [];

    public BarnCardsManager() => (News, Reports) = (new BarnNews(this), new BarnReports(this));

    public BarnCardsConfig Config { get; private set; } = null!;

    public BarnCardsSaveData SaveData { get; private set; } = null!;

    public BarnNews News { get; }

    public BarnReports Reports { get; }

    /// <summary>Whether the barn's door is open to the player; before that nothing of the barn is given.</summary>
    public bool IsOpen => FeatureDoorsManager.Instance.IsOpen(Config.Door);

    /// <summary>Whether packs still bring anything: a better card, a recipe that was never found, or better packs.</summary>
    public bool NeedsPacks => Entities.Values.Any(static card => !card.Progression.IsMax)
        || Blueprints.Values.Any(static recipe => !recipe.Save.IsFound.Value) || !UpgradablePack.Progression.IsMax;

    /// <summary>All cards, by the ids of their rewards.</summary>
    public Dictionary<string, BarnCardEntity> Entities { get; } = [];

    /// <summary>All recipes, by the ids of their rewards.</summary>
    public Dictionary<string, BarnBlueprintEntity> Blueprints { get; } = [];

    /// <summary>Knows how good packs are.</summary>
    public UpgradablePackController UpgradablePack { get; private set; } = null!;

    public FirstGift FirstGift { get; private set; } = null!;

    /// <summary>The packs for sale, in their order.</summary>
    public List<PackOfferEntity> PackOffers { get; } = [];

    public List<CycleRewardEntity> CycleRewardEntities { get; } = [];

    /// <summary>How many different cards the player has.</summary>
    public ChangeableValue<int> FoundCount { get; } = new();

    /// <summary>The card that was found last; none before the first card.</summary>
    public BarnCardEntity? LastFound => Entities.GetValueOrDefault(SaveData.LastFound);

    /// <summary>
    /// Until half of the cards are found there is a new one in every second pack; finding the other half takes weeks.
    /// </summary>
    private FindRhythm FindRhythm => FoundCount.Value * 2 < Config.Rewards.Count
        ? new FindRhythm(Key, LeastKnown: 1, MostKnown: 1, CanBeAhead: true)
        : new FindRhythm(Key, LeastKnown: 14, MostKnown: 25, CanBeAhead: true);

    /// <summary>The numbers of the economy that cards can add to.</summary>
    public List<LevelProfitImpl> AllBarnProfits { get; } = [];

    public override void Initialize()
    {
        Config = GameConfigsProvider.Instance.GetConfig<BarnCardsConfig>()!;
        SaveData = StovanicSave.Instance.GetData<BarnCardsSaveData>()!;
    }

    public BarnCardEntity GetEntity(BarnCardsReward reward)
    {
        if (Entities.TryGetValue(reward.Id, out var entity)) return entity;
        entity = new BarnCardEntity(reward, SaveData.CardSaves.ExtractValue(reward.Id), this);
        this.Hear(entity.SaveData.IsPurchased, RefreshFoundCount);
        News.Watch(entity.SaveData.IsNew, entity.IsNotification);
        Entities.Add(reward.Id, entity);
        _rarityToReward.ExtractValue(reward.Rarity).Add(reward);
        entity.Initialize();
        foreach (var profit in entity.Profits)
            if (!AllBarnProfits.Contains(profit.Profit)) AllBarnProfits.Add(profit.Profit);
        return entity;
    }

    public BarnBlueprintEntity GetBlueprint(BarnBlueprintReward reward)
    {
        if (Blueprints.TryGetValue(reward.Id, out var entity)) return entity;
        entity = new BarnBlueprintEntity(reward, SaveData.BlueprintSaves.ExtractValue(reward.Id), this);
        News.Watch(entity.Save.IsNew, entity.IsNotification);
        Blueprints.Add(reward.Id, entity);
        _rarityToReward.ExtractValue(reward.Rarity).Add(reward);
        entity.Initialize();
        return entity;
    }

    public CycleRewardEntity GetCycleReward(CycleRewardConfig config)
    {
        if (CycleRewardEntities.Find(cycle => cycle.Config == config) is { } known) return known;
        var cycle = new CycleRewardEntity(config, SaveData.CycleRewardSaves.ExtractValue(config.Id));
        CycleRewardEntities.Add(cycle);
        News.Watch(cycle);
        return cycle;
    }

    /// <summary>The offer of a pack, also of one that is not for sale in general.</summary>
    public PackOfferEntity GetOrCreatePackOffer(PackOfferConfig config)
    {
        if (_createdPackOffers.Find(offer => offer.OfferInfo == config) is { } known) return known;
        var offer = new PackOfferEntity(config);
        _createdPackOffers.Add(offer);
        return offer;
    }

    /// <summary>What a card of this rarity costs to be upgraded from each level.</summary>
    public Curve GetCardUpgradeCurve(BarnCardRarity rarity)
    {
        if (!_rarityToCardUpgradeCurve.TryGetValue(rarity, out var curve))
            _rarityToCardUpgradeCurve[rarity] = curve = rarity.UpgradeValueProgression.CalculateExpForLvl;
        return curve;
    }

    /// <summary>
    /// Draws a card or recipe of this rarity, or instead a card that the player does not have yet; none when there is none.
    /// </summary>
    public RewardSO? GetRewardByRarity(BarnCardRarity rarity) => FirstFinds.Draw(
        FindRhythm,
        _rarityToReward.ExtractValue(rarity),
        _rarityToReward.Where(kind => kind.Key != rarity)
            .OrderBy(kind => kind.Key.Priority < rarity.Priority).ThenBy(kind => Math.Abs(kind.Key.Priority - rarity.Priority))
            .Select(static kind => kind.Value),
        static reward => reward is BarnCardsReward card && Instance.GetEntity(card).SaveData.IsPurchased.Value,
        isRecipe: static reward => reward is BarnBlueprintReward);

    /// <summary>The player's recipes that take copies which this card's next level would use up.</summary>
    public IEnumerable<BarnBlueprintEntity> FindRecipesInNeed(BarnCardEntity card)
    {
        var left = card.SaveData.CollectedExpValue.Value - card.Progression.ExpForNextLevel;
        return left < CountNeeded(card) ? FindTakers(card) : [];
    }

    /// <summary>How many copies of a card the player's recipes take.</summary>
    public int CountNeeded(BarnCardEntity card) => FindTakers(card).Sum(recipe => recipe.CopiesOf(card));

    /// <summary>Makes the upgrades whose price the player has read, also when more stamps have come since.</summary>
    public void UpgradeAll(UpgradePlan plan, ResourceChangeInfo changeInfo)
    {
        foreach (var card in plan.Steps) card.TryUpgrade(changeInfo);
    }

    /// <summary>However many copies come together, packs get better by one step.</summary>
    public void AddCard(BarnCardCollectData data, ResourceChangeInfo changeInfo)
    {
        GetEntity(data.Reward).AddCollected(data.Count, changeInfo);
        ImprovePacks();
    }

    public void RemoveCard(BarnCardCollectData data, ResourceChangeInfo changeInfo) =>
        GetEntity(data.Reward).AddCollected(-data.Count, changeInfo);

    /// <summary>Gives the player a recipe. As with cards, this brings packs one step nearer to better ones.</summary>
    public void AddBlueprint(BlueprintCollectData data, ResourceChangeInfo changeInfo)
    {
        GetBlueprint(data.Reward).AddCollected(data.Count, changeInfo);
        ImprovePacks();
    }

    public void RemoveBlueprint(BlueprintCollectData data, ResourceChangeInfo changeInfo) =>
        GetBlueprint(data.Reward).AddCollected(-data.Count, changeInfo);

    /// <summary>Whoever leaves the barn has seen what was new.</summary>
    public void ShowPopup()
    {
        if (ScreensManager.Instance.ShowPopup<BarnPopup>() is not { } popup) return;
        popup.OnHide += News.MarkSeen;
        // Closed packs wait until the player takes the barn's first gift, to which a lesson leads: then all are opened together.
        if (!FirstGift.IsLeft.Value) CardPackHandler.Instance.TryOpenPopup();
    }

    public void ShowTotalProfitPopup() => ScreensManager.Instance.ShowPopup<BarnTotalProfitsPopup>();

    protected override void PostInitialize()
    {
        UpgradablePack = new UpgradablePackController(this, Config.UpgradableConfig, SaveData.UpgradableSave);
        foreach (var offer in Config.PackOffers) PackOffers.Add(GetOrCreatePackOffer(offer));
        foreach (var cycle in Config.CycleRewards) GetCycleReward(cycle);
        foreach (var card in Config.Rewards) GetEntity(card);
        foreach (var blueprint in Config.Blueprints) GetBlueprint(blueprint);
        RefreshFoundCount();
        FirstGift = new FirstGift(this);
        News.Initialize();
        AnalyticsManager.Instance.RegisterGlobalExt(Reports);
        if (!IsOpen && FoundCount.Value == 0) CardsForTalents.Give(this);
        LastParts.Instance.Register(LastPartKind.Recipes, () => IsOpen
            ? Blueprints.Values.Select(static recipe => recipe.FindNearlyWhole()).FirstOrDefault(static whole => whole is not null) : null);
    }

    protected override void DestroyImpl()
    {
        foreach (var cycle in CycleRewardEntities) cycle.Dispose();
    }

    private IEnumerable<BarnBlueprintEntity> FindTakers(BarnCardEntity card) => Blueprints.Values
        .Where(recipe => recipe.Save.Count.Value > 0 && recipe.CopiesOf(card) > 0 && !recipe.IsDone);

    private void ImprovePacks()
    {
        var level = UpgradablePack.Progression.CurrentLevel;
        UpgradablePack.SaveData.CurrentProgression.Value++;
        if (UpgradablePack.Progression.CurrentLevel > level)
            Reports.SendDropLevelUpgrade(level, UpgradablePack.Progression.CurrentLevel);
    }

    private void RefreshFoundCount() => FoundCount.Value = Entities.Values.Count(static card => card.SaveData.IsPurchased.Value);
}
