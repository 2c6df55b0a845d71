using Farmstead.Configs;
using Farmstead.Core;
using Farmstead.Economy;
using Farmstead.Outside;
using Farmstead.Rewards;
using Farmstead.Saving;
using Keys = Farmstead.Outside.AnalyticsKeys.LocalSkins;

namespace Farmstead.Skins;

/// <summary>Knows of each set of clothes what the player has of it and wears, and sums up what that brings.</summary>
public sealed class KitsController
{
    private readonly Dictionary<ItemProfitConfig, SetProfitInfo> _kitProfits = [];
    private readonly Dictionary<ItemSetConfig, CurrentKitInfo> _kits = [];
    private readonly LocalSkinsHandler _skinsHandler;
    private readonly ItemProfitConfig? _incomeChannel = GameConfigsProvider.Instance.GetConfig<ProfitsContainer>()?.IncomeConfig;
    private bool _isWaiting;

    public KitsController(LocalSkinsHandler skinsHandler)
    {
        _skinsHandler = skinsHandler;
        var saves = StovanicSave.Instance.GetData<KitsSaveData>()!.KitSaveInfos;
        foreach (var handler in skinsHandler.Handlers)
        {
            foreach (var item in handler.AvailableSkinsRewards.Values.OfType<IItemSkinReward>())
                if (item.CharacterSkinInfo.Set is { } set) KitOf(set, saves).AddItem(item);
            handler.OnAddNewSkin += piece =>
            {
                Refresh();
                TellWhole(piece);
            };
            handler.OnRemoveSkin += _ => Refresh();
        }
    }

    public event Action? OnKitProfitChanged;

    public IReadOnlyDictionary<ItemProfitConfig, SetProfitInfo> KitProfits => _kitProfits;

    public IReadOnlyDictionary<ItemSetConfig, CurrentKitInfo> Kits => _kits;

    /// <summary>The set of clothes that is worn as a whole.</summary>
    public ChangeableValueObject<CurrentKitInfo> FullKitInfo { get; } = new();

    /// <summary>Whether the player could wear more of some set of clothes, and does not know yet.</summary>
    public ChangeableValue<bool> IsNotification { get; } = new();

    /// <summary>
    /// Whether the statistics hear of sets that are worn. Off while the game starts: what was worn before is no news.
    /// </summary>
    public bool IsAnalyticsEnabled { get; set; }

    /// <summary>How much all worn clothes add to the income, with all that sets bring.</summary>
    public float Income => IncomeOf(FindOutfit().Values);

    /// <summary>By how much the income changes when these pieces of clothing are worn, with all that sets bring.</summary>
    public float FindIncomeChange(params IEnumerable<LocalCharacterSkinExt> pieces) =>
        FindIncomeChange(pieces.Select(static piece => new OutfitPiece(piece.LocalReward, piece.Income)));

    /// <summary>
    /// Whether a piece that the player does not have yet can be worn without a loss of income, together with others.
    /// </summary>
    public bool IsWorthHaving(IItemSkinReward newest, params IEnumerable<LocalCharacterSkinExt> others) =>
        FindIncomeChange(others.Select(static piece => new OutfitPiece(piece.LocalReward, piece.Income))
            .Append(new OutfitPiece(newest, newest.RarityConfig.IncomeOf(0)))) >= 0;

    /// <summary>What a set no longer brings when a piece of clothing is worn in place of one that belongs to the set.</summary>
    public IEnumerable<ItemProfitInfo> FindSetLosses(LocalCharacterSkinExt piece) =>
        WornSetAt(piece) is { } set && set != piece.LocalReward.CharacterSkinInfo.Set
            ? FindStep(set, _kits[set].WearItems.Count) : [];

    /// <summary>What the set of a piece of clothing brings on top when the piece joins the others that are worn.</summary>
    public IEnumerable<ItemProfitInfo> FindSetGains(LocalCharacterSkinExt piece) =>
        piece.LocalReward.CharacterSkinInfo.Set is { } set && set != WornSetAt(piece)
            ? FindStep(set, _kits[set].WearItems.Count + 1) : [];

    /// <summary>
    /// Whether a set of clothes would lose another bonus than income if the piece were worn. Only the player may give that up.
    /// </summary>
    public bool CostsOtherBonuses(LocalCharacterSkinExt piece) =>
        FindSetLosses(piece).Any(loss => loss.Config != _incomeChannel);

    /// <summary>
    /// The first set of clothes that lacks one piece, if that can be found by now. A set that Robin would wear at a loss lacks
    /// nothing.
    /// </summary>
    public NearlyWhole? FindNearlyWhole()
    {
        foreach (var kit in _kits.Values)
            if (kit.FindLastPiece() is { } piece && IsWorthHaving((IItemSkinReward)piece, kit.BestPieces))
                return new NearlyWhole(new CommonRewardEntity(piece, 1), kit.ContainsCount, kit.ContainsCount + 1);
        return null;
    }

    /// <summary>Looks at the sets of clothes again when the player has or wears something else.</summary>
    internal void Refresh()
    {
        if (_isWaiting) return;
        foreach (var kit in _kits.Values) kit.Count(_skinsHandler);
        foreach (var kit in _kits.Values) kit.IncomeChange = FindIncomeChange(kit.BestPieces);
        RefreshProfits();
        RefreshFull();
        foreach (var kit in _kits.Values) kit.TellChanges(FullKitInfo.Value);
        OnKitProfitChanged?.Invoke();
    }

    /// <summary>Counts the sets of clothes once after a change of many pieces, not after each of them.</summary>
    internal void RefreshAfter(Action change)
    {
        _isWaiting = true;
        try
        {
            change();
        }
        finally
        {
            _isWaiting = false;
        }
        Refresh();
    }

    /// <summary>The set to which belongs what is worn where the piece would be.</summary>
    private ItemSetConfig? WornSetAt(LocalCharacterSkinExt piece) => _skinsHandler.Slots[piece.LocalReward.SkinKey].SkinInfo?.Set;

    private static IEnumerable<ItemProfitInfo> FindStep(ItemSetConfig set, int worn) =>
        set.Profits.Where(step => step.ItemsCount == worn).Select(static step => step.ProfitInfo);

    /// <summary>A double of a piece makes no set whole.</summary>
    private void TellWhole(SkinRewardEntity piece)
    {
        if (piece.Reward is not IItemSkinReward { CharacterSkinInfo.Set: { } set }
            || piece.Handler.PiecesOf(piece.Id).Count > 1) return;
        if (_kits[set] is var kit && kit.ContainsCount == kit.Items.Count) kit.TellWhole();
    }

    private CurrentKitInfo KitOf(ItemSetConfig set, Dictionary<string, KitSaveInfo> saves)
    {
        if (_kits.TryGetValue(set, out var kit)) return kit;
        _kits[set] = kit = new CurrentKitInfo(set, saves.ExtractValue(set.Id));
        kit.IsNotification.OnValueChangedEvent += _ =>
            IsNotification.Value = _kits.Values.Any(static k => k.IsNotification.Value);
        foreach (var step in set.Profits) _kitProfits.TryAdd(step.ProfitInfo.Config, new SetProfitInfo(step.ProfitInfo.Config));
        return kit;
    }

    private float FindIncomeChange(IEnumerable<OutfitPiece> pieces)
    {
        var outfit = FindOutfit();
        var before = IncomeOf(outfit.Values);
        foreach (var piece in pieces) outfit[piece.Reward.SkinKey] = piece;
        // Rounded, since a piece of clothing that is as good must not look worse by the last digit.
        return MathF.Round(IncomeOf(outfit.Values) - before, 4);
    }

    /// <summary>The worn clothes, by where they are worn.</summary>
    private Dictionary<string, OutfitPiece> FindOutfit() => _skinsHandler.Slots.Values
        .Select(static slot => slot.SkinReward).OfType<LocalCharacterSkinExt>()
        .ToDictionary(static piece => piece.LocalReward.SkinKey, static piece => new OutfitPiece(piece.LocalReward, piece.Income));

    private float IncomeOf(IReadOnlyCollection<OutfitPiece> outfit) => _incomeChannel is not { } channel
        ? 0
        : outfit.Sum(static piece => piece.Income) + _kits.Keys.Sum(
            set => set.ProfitOf(channel, outfit.Count(piece => piece.Reward.CharacterSkinInfo.Set == set)));

    private void RefreshProfits()
    {
        foreach (var profit in _kitProfits.Values) profit.Value = 0;
        foreach (var kit in _kits.Values)
            foreach (var step in kit.KitConfig.Profits)
                if (kit.WearItems.Count >= step.ItemsCount) _kitProfits[step.ProfitInfo.Config].Value += step.ProfitInfo.Value;
    }

    private void RefreshFull()
    {
        var full = _kits.Values.FirstOrDefault(static kit => kit.IsFull.Value);
        if (full == FullKitInfo.Value) return;
        FullKitInfo.Value = full;
        if (full is not null && IsAnalyticsEnabled)
            AnalyticsManager.Instance.SendEvent(Keys.KitActive, new() { [Keys.KitIdParam] = full.KitConfig.AnalyticsKey });
    }

    /// <summary>A piece of clothing as Robin would wear it.</summary>
    /// <param name="Income">How much it adds to the income on its own.</param>
    private readonly record struct OutfitPiece(IItemSkinReward Reward, float Income);
}
