using Farmstead.Core;
using Farmstead.Services;

namespace Farmstead.Skins;

/// <summary>One place of Robin's figure, and what is worn there.</summary>
/// <param name="Key">The kind of clothing.</param>
public readonly record struct SkinSlot(string Key, IItemSkinReward? ItemSkinReward, SkinRewardEntity? SkinReward)
{
    public CharacterSkinInfo? SkinInfo => ItemSkinReward?.CharacterSkinInfo;

    /// <summary>From 0.</summary>
    public int Level => SkinReward is null || ItemSkinReward is null ? 0 : ItemSkinReward.Level(SkinReward);

    /// <summary>What a piece of its rarity and level adds to the income.</summary>
    public float Income => SkinInfo?.Rarity?.IncomeProfit?.ValueCurveByLevel.Evaluate(Level) ?? 0;
}

/// <summary>Everything that Robin wears. What it brings is written into the economy's channels.</summary>
public sealed class LocalSkinsHandler : Singleton<LocalSkinsHandler>
{
    private readonly Dictionary<string, SkinSlot> _slots = [];
    private readonly Dictionary<ItemRarityConfig, List<IItemSkinReward>> _availableInChestsItems = [];
    private ISkinHandler[] _handlers = [];

    public event Action<SkinSlot>? OnSkinChanged;

    public IReadOnlyList<ISkinHandler> Handlers => _handlers;

    public IReadOnlyDictionary<string, SkinSlot> Slots => _slots;

    /// <summary>What chests can hold, by its rarity.</summary>
    public IReadOnlyDictionary<ItemRarityConfig, List<IItemSkinReward>> AvailableInChestsItems => _availableInChestsItems;

    public KitsController KitsController { get; private set; } = null!;

    public override void Initialize()
    {
        base.Initialize();
        KitsController = new KitsController(this);
        _handlers = [HeadSkinHandler.Instance, BodySkinHandler.Instance, AccessorySkinHandler.Instance, ToolSkinHandler.Instance];
        foreach (var handler in _handlers)
        {
            FindChestItems(handler);
            handler.OnChangeUsedSkin += RefreshSkins;
            if (handler.UsedSkinEntity is { } worn) RefreshSkins(worn);
        }
    }

    private void FindChestItems(ISkinHandler handler)
    {
        foreach (var skin in handler.AvailableSkinsRewards.Values)
            if (skin is IItemSkinReward { IsDefault: false, CharacterSkinInfo: { CanDropFromChest: true, Rarity: { } rarity } } item)
                _availableInChestsItems.ExtractValue(rarity).Add(item);
    }

    private void RefreshSkins(SkinRewardEntity entity)
    {
        if (entity.Reward is not IItemSkinReward reward) return;
        var slot = _slots[reward.SkinKey] = new SkinSlot(reward.SkinKey, reward, entity);
        KitsController.Refresh();
        OnSkinChanged?.Invoke(slot);
    }
}
