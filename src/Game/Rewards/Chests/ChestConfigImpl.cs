using Farmstead.Core;
using Farmstead.Skins;
using Farmstead.Ui;

namespace Farmstead.Rewards;

/// <summary>What lies in a kind of chest.</summary>
public abstract class ChestConfigImpl
{
    /// <summary>The game counts under this key what chests have brought.</summary>
    private const string Rhythm = "clothes";

    /// <summary>How many pieces of clothing are all new to the player: the first ones.</summary>
    private const int FirstPieces = 10;

    /// <summary>How many in a row may later be known already.</summary>
    private const int MostKnown = 40;

    /// <summary>Whether one piece of clothing is always new to the player, as long as there are any new ones.</summary>
    [Authored] private bool _hasNews;

    /// <summary>What lies in the chest, drawn anew each time.</summary>
    public abstract List<CommonRewardEntity> GetRewards { get; }

    /// <summary>The things that lie in each chest of the kind.</summary>
    public virtual IReadOnlyList<RewardSO> SureRewards => [];

    /// <summary>How many things lie in the chest, as the player is told.</summary>
    public abstract int RewardsCount { get; }

    /// <summary>How many things lie in the chest, in words where luck decides about the last ones.</summary>
    public virtual string CountText => $"{RewardsCount}";

    /// <summary>Whether there is anything to tell of what can lie in it; else it is a surprise.</summary>
    public virtual bool CanTell => true;

    /// <summary>Tells what can lie in the chest; gives no popup when there is nothing to tell.</summary>
    public abstract ChestInfoPopupBase? ShowInfoPopup(LocalChestReward chest, bool withPurchase);

    /// <summary>Adds a line to a window for each thing that can lie in it.</summary>
    public abstract void SpawnUiElements(SceneObject root, List<ChestInfoUiElement> elements);

    public void DespawnUiElements(List<ChestInfoUiElement> elements) =>
        PoolUtils.ReturnAll(elements, static element => element.Dispose());

    /// <summary>Called when the player has opened such a chest and has what lay in it.</summary>
    public virtual void Opened(IReadOnlyList<CommonRewardEntity> rewards) { }

    /// <summary>Lets Robin put on what is better than his own clothes.</summary>
    public static void WearFinds(IReadOnlyList<CommonRewardEntity> rewards)
    {
        foreach (var reward in rewards)
            if (reward.Reward is IItemSkinReward skin) LocalSkinsHandler.Instance.WearIfBetter(skin);
    }

    /// <summary>
    /// How many things of this kind the player has. Equal drawings for clothes are one entry, with their number.
    /// </summary>
    private static int CountOwned(RewardSO item) =>
        item is ISkinReward skin
            ? skin.SkinHandler.PiecesOf(skin.Id).Sum(static one => one.SaveData is BlueprintExtendData drawing ? drawing.Count : 1)
            : 0;

    /// <summary>Adds a piece of a rarity, or another one that is new. None comes twice while there are others.</summary>
    /// <param name="isLeast">The player was promised nothing plainer.</param>
    /// <param name="isSure">They were promised this rarity, and not only a chance of it.</param>
    protected void DrawItem(ItemRarityConfig rarity, List<CommonRewardEntity> drawn, bool isLeast = true, bool isSure = false)
    {
        var kinds = LocalSkinsHandler.Instance.AvailableInChestsItems;
        if (!kinds.TryGetValue(rarity, out var items)) return;
        var others = WithoutDrawn(items);
        var otherKinds = kinds.Where(kind => kind.Key != rarity && (!isLeast || kind.Key.Weight > rarity.Weight))
            .OrderBy(kind => kind.Key.Weight < rarity.Weight).ThenBy(kind => Math.Abs(kind.Key.Weight - rarity.Weight))
            .Select(kind => WithoutDrawn(kind.Value));
        var isSurelyNew = (_hasNews && drawn.Count == 0) || FirstFinds.CountDrawn(Rhythm) < FirstPieces;
        var find = FirstFinds.Draw(
            // A promised piece is one that chests hold at this point of the road, if they hold any. Another one may be from
            // further along.
            new FindRhythm(Rhythm, LeastKnown: 0, isSurelyNew ? 0 : MostKnown, CanBeAhead: !isLeast, isSure),
            others.Count > 0 ? others : [.. items.Cast<RewardSO>()], otherKinds,
            static item => item is ISkinReward skin && skin.SkinHandler.HasResource(skin), CountOwned,
            static item => item is BlueprintReward);
        if (find is not null) drawn.Add(new CommonRewardEntity(find, 1));

        List<RewardSO> WithoutDrawn(List<ILocalSkinReward> all) =>
            [.. all.Cast<RewardSO>().Where(item => !drawn.Exists(other => other.Reward == item))];
    }
}

/// <summary>A chest that always holds the same things.</summary>
public sealed class ConfigurableChestConfigImpl : ChestConfigImpl
{
    [Authored(Needed = true)] private List<RewardSO> _rewards = [];

    /// <summary>Whether Robin puts on at once what is better than his own clothes.</summary>
    [Authored] private bool _isWornAtOnce;

    public override List<CommonRewardEntity> GetRewards =>
        _rewards.ConvertAll(static reward => new CommonRewardEntity(reward, 1));

    public override IReadOnlyList<RewardSO> SureRewards => _rewards;

    public override int RewardsCount => _rewards.Count;

    public override bool CanTell => false;

    public override ChestInfoPopupBase? ShowInfoPopup(LocalChestReward chest, bool withPurchase) => null;

    public override void SpawnUiElements(SceneObject root, List<ChestInfoUiElement> elements) { }

    public override void Opened(IReadOnlyList<CommonRewardEntity> rewards)
    {
        if (_isWornAtOnce) WearFinds(rewards);
    }
}

/// <summary>So many pieces of clothing of each rarity, each of them with a chance.</summary>
public sealed class CountRarityChestConfigImpl : ChestConfigImpl
{
    [Authored(Needed = true)] private List<CountRarityChestInfo> _infos = [];
    [Authored] private CountRarityChestInfoUiElement _infoUiPrefab = null!;

    /// <summary>The text of how much a chest holds: {0} are sure, {1} the most that can lie in it.</summary>
    [Authored(Text = true)] private string _countFormat = "{0}-{1}";

    public override List<CommonRewardEntity> GetRewards
    {
        get
        {
            var rewards = new List<CommonRewardEntity>();
            foreach (var info in _infos)
                for (var i = 0; i < info.Count; i++)
                    if (info.Chance >= Ambient.Chance.Value) DrawItem(info.RarityConfig, rewards, isSure: info.Chance >= 1);
            ListUtills.Shuffle(rewards);
            return rewards;
        }
    }

    /// <summary>The most that can lie in it.</summary>
    public override int RewardsCount => _infos.Sum(static info => info.Count);

    public override string CountText
    {
        get
        {
            var sure = _infos.Where(static info => info.Chance >= 1).Sum(static info => info.Count);
            return sure == RewardsCount
                ? base.CountText
                : Texts.Format(_countFormat, sure, RewardsCount);
        }
    }

    public override ChestInfoPopupBase? ShowInfoPopup(LocalChestReward chest, bool withPurchase) =>
        ScreensManager.Instance.ShowPopup<CountRarityChestInfoPopup>(
            new CountRarityChestInfoPopupShowInfo { Chest = chest, WithPurchase = withPurchase });

    public override void SpawnUiElements(SceneObject root, List<ChestInfoUiElement> elements)
    {
        foreach (var info in _infos)
        {
            var element = PoolUtils.GetFromPool(_infoUiPrefab, root);
            element.Object.MoveToFront();
            element.Initialize(info);
            elements.Add(element);
        }
    }
}

/// <summary>Pieces of one rarity.</summary>
[Authored]
public sealed class CountRarityChestInfo
{
    /// <summary>The chance of each of these pieces, 0 to 1.</summary>
    [Authored(Needed = true, Most = 1)] public float Chance { get; set; } = 1;

    [Authored(Needed = true)] public int Count { get; set; } = 1;

    public ItemRarityConfig RarityConfig { get; set; } = null!;
}

/// <summary>So many pieces of clothing, for each of which a rarity is drawn.</summary>
public sealed class RandomRarityChestConfigImpl : ChestConfigImpl, ISelfChecking
{
    [Authored(Needed = true)] private int _amount = 1;

    /// <summary>The rarity of one piece that is certain; left out, all are left to chance.</summary>
    [Authored] private ItemRarityConfig? _sureRarity;

    [Authored] private RandomData<RarityChestRandomDataInfo> _random = new();
    [Authored] private ChestInfoRarityUiElement _infoUiPrefab = null!;

    public override List<CommonRewardEntity> GetRewards
    {
        get
        {
            var rewards = new List<CommonRewardEntity>();
            if (_sureRarity is not null) DrawItem(_sureRarity, rewards, isSure: true);
            for (var i = rewards.Count; i < _amount; i++)
                if (_random.RandomInfo() is { } info) DrawItem(info.RarityConfig, rewards, isLeast: false);
            ListUtills.Shuffle(rewards);
            return rewards;
        }
    }

    public override int RewardsCount => _amount;

    public override ChestInfoPopupBase? ShowInfoPopup(LocalChestReward chest, bool withPurchase) =>
        ScreensManager.Instance.ShowPopup<RandomRarityChestInfoPopup>(
            new ChestInfoPopupShowInfo { Chest = chest, WithPurchase = withPurchase });

    public override void SpawnUiElements(SceneObject root, List<ChestInfoUiElement> elements)
    {
        foreach (var info in _random.Infos)
        {
            var element = PoolUtils.GetFromPool(_infoUiPrefab, root);
            element.Object.MoveToFront();
            element.Initialize(info.RarityConfig, info.ChancePercent);
            elements.Add(element);
        }
    }

    public IEnumerable<string> FindMistakes()
    {
        var sum = _random.RecalculateSum();
        var sure = _sureRarity is null ? 0 : 1;
        foreach (var info in _random.Infos)
        {
            var pieces = (_amount - sure) * info.Chance / sum + (info.RarityConfig == _sureRarity ? 1 : 0);
            if (Math.Abs(pieces / _amount * 100 - info.ChancePercent) > 1)
                yield return $"{pieces / _amount:P0} of what lies in the chest is {info.RarityConfig.Name}, but players read {info.ChancePercent}% in \"chancePercent\".";
        }
    }
}

/// <summary>A rarity, which is drawn by its weight.</summary>
public sealed class RarityChestRandomDataInfo : RandomDataInfo
{
    [Authored] public ItemRarityConfig RarityConfig { get; set; } = null!;
}
