using Farmstead.Core;
using Farmstead.Levels;
using Farmstead.Rewards;
using Farmstead.Ui;

namespace Farmstead.Skins;

/// <summary>What the player has of one set of clothes, and wears.</summary>
public sealed class CurrentKitInfo(ItemSetConfig kitConfig, KitSaveInfo saveInfo)
{
    private readonly List<IItemSkinReward> _items = [];
    private readonly Dictionary<string, IItemSkinReward> _wearItems = [];
    private readonly Dictionary<string, List<IItemSkinReward>> _containsSkins = [];
    private TextualToastInfo? _wholeNotice;

    public event Action<CurrentKitInfo>? OnChanged;

    public ItemSetConfig KitConfig { get; } = kitConfig;

    /// <summary>All pieces that belong to the set.</summary>
    public IReadOnlyList<IItemSkinReward> Items => _items;

    /// <summary>The worn pieces, by where they are worn.</summary>
    public IReadOnlyDictionary<string, IItemSkinReward> WearItems => _wearItems;

    /// <summary>
    /// The pieces that the player has, by where they can be worn; one entry for each of several alike.
    /// </summary>
    public IReadOnlyDictionary<string, List<IItemSkinReward>> ContainsSkins => _containsSkins;

    /// <summary>How many pieces could be worn at a time.</summary>
    public int ContainsCount => _containsSkins.Count;

    /// <summary>The number of worn pieces from which on the set brings something.</summary>
    public int MinItemsCount => KitConfig.Profits.Count > 0 ? KitConfig.Profits[0].ItemsCount : 0;

    /// <summary>How much the worn pieces together add to the number that the set raises most.</summary>
    public float MainProfit => KitConfig.MainProfit is { } best ? KitConfig.ProfitOf(best, _wearItems.Count) : 0;

    /// <summary>How much all pieces together would add to that number.</summary>
    public float MaxMainProfit => KitConfig.MainProfit is { } best ? KitConfig.ProfitOf(best, int.MaxValue) : 0;

    /// <summary>The best pieces that the player has, one of each kind of clothing.</summary>
    public IEnumerable<LocalCharacterSkinExt> BestPieces => _containsSkins.Values.Select(static items => items.Distinct()
        .SelectMany(static item => item.SkinHandler.PiecesOf(item.Id))
        .Select(static piece => piece.Exts.GetExt<LocalCharacterSkinExt>()!)
        .MaxBy(static piece => (piece.Income, piece.Skin.IsUsed))!);

    /// <summary>How much the income changes when all pieces are worn that the player has.</summary>
    public float IncomeChange { get; internal set; }

    /// <summary>Whether all pieces are worn.</summary>
    public ChangeableValue<bool> IsFull { get; } = new();

    /// <summary>Whether the player could wear more of the set, and does not know yet.</summary>
    public ChangeableValue<bool> IsNotification { get; } = new();

    /// <summary>The piece that the set lacks, if it is the only one and the player could find it.</summary>
    public RewardSO? FindLastPiece()
    {
        IItemSkinReward? last = null;
        foreach (var item in _items)
        {
            if (_containsSkins.ContainsKey(item.SkinKey)) continue;
            if (last is not null) return null;
            last = item;
        }
        return last is RewardSO piece && !last.IsSchemeReward && SkinUtils.IsMissing(piece) ? piece : null;
    }

    /// <summary>Removes the mark when the player has seen it.</summary>
    public void DisableNotification()
    {
        if (IsNotification.Value) saveInfo.AvailableNotifications.Add(ContainsCount);
        IsNotification.Value = false;
    }

    /// <summary>Keeps the news of the last piece from the farm: the player has already seen the whole set being worn.</summary>
    public void TakeBackWholeNotice()
    {
        if (_wholeNotice is not null) ToastManager.Instance.TakeBack(_wholeNotice);
    }

    internal void AddItem(IItemSkinReward item) => _items.Add(item);

    /// <summary>Counts anew which pieces are there and worn.</summary>
    internal void Count(LocalSkinsHandler skins)
    {
        _wearItems.Clear();
        _containsSkins.Clear();
        foreach (var item in _items)
        {
            if (skins.Slots.TryGetValue(item.SkinKey, out var slot) && slot.ItemSkinReward == item)
                _wearItems[item.SkinKey] = item;
            if (item.SkinHandler.PiecesOf(item.Id).Count is > 0 and var count)
                _containsSkins.ExtractValue(item.SkinKey).AddRange(Enumerable.Repeat(item, count));
        }
        IsFull.Value = _wearItems.Count == _items.Count;
    }

    /// <summary>Says on the farm that the player has found the last piece, once all windows are closed.</summary>
    internal void TellWhole() => ToastManager.Instance.ShowToast(_wholeNotice ??= new TextualToastInfo
    {
        Write = CelebrateWhole, Holds = () => ContainsCount == _items.Count, DelayToHide = 4, WaitsForCalm = true,
    });

    /// <param name="fullKit">The set that is worn as a whole, if any.</param>
    internal void TellChanges(CurrentKitInfo? fullKit)
    {
        var isBetterWorn = fullKit is not null && fullKit != this && fullKit.KitConfig.Rarity?.Weight >= KitConfig.Rarity?.Weight;
        IsNotification.Value = !isBetterWorn && IncomeChange >= 0 && _wearItems.Count < ContainsCount
            && ContainsCount >= MinItemsCount
            && !saveInfo.AvailableNotifications.Contains(ContainsCount);
        OnChanged?.Invoke(this);
    }

    private string CelebrateWhole()
    {
        KitConfig.WholeImpact.Impact();
        Level.Current?.CheerAll();
        return $"{KitConfig.SetImage?.TextTag} {Texts.Format("wardrobe_set_found", Texts.Get(KitConfig.SetName))}";
    }
}
