using Farmstead.Core;
using Farmstead.Economy;
using Farmstead.Ui;

namespace Farmstead.Skins;

/// <summary>Shows beside Robin which clothes he wears, and the set that comes nearest to being whole.</summary>
public sealed class InventorySelectedItemsUiController : Component, IScreenComponent
{
    /// <summary>How many kinds of clothing have their place on the left of Robin.</summary>
    private const int LeftPlaces = 3;

    [Authored] private SceneObject _leftItemsRoot = null!;
    [Authored] private SceneObject _rightItemsRoot = null!;
    [Authored] private SkinView _itemPrefab = null!;
    [Authored] private InventoryKitUiElement _fullSetUi = null!;

    /// <summary>On while no worn piece belongs to a set of clothes.</summary>
    [Authored] private SwitchableUiElementBase _hasSetSwitcher = null!;

    private readonly Dictionary<string, SkinView> _items = [];

    public ICanvasVisual VisualRoot { get; set; } = null!;

    private static LocalSkinsHandler Skins => LocalSkinsHandler.Instance;

    public void Create()
    {
        foreach (var store in Skins.Handlers)
            _items[store.SkinType] = PoolUtils.GetFromPool(
                _itemPrefab, _items.Count < LeftPlaces ? _leftItemsRoot : _rightItemsRoot);
    }

    public void Show()
    {
        foreach (var (kind, view) in _items) view.Initialize(Skins.Slots[kind].SkinReward?.Skin, VisualRoot);
        Skins.OnSkinChanged += RefreshSlot;
        this.AtEnd(() => Skins.OnSkinChanged -= RefreshSlot);
        RefreshSet();
    }

    public void Hide()
    {
        foreach (var view in _items.Values) view.Dispose();
        _fullSetUi.Dispose();
    }

    private void RefreshSlot(SkinSlot slot)
    {
        _items[slot.Key].SetEntity(slot.SkinReward?.Skin);
        RefreshSet();
    }

    private void RefreshSet()
    {
        var set = Skins.KitsController.Kits.Values.MaxBy(static kit => kit.WearItems.Count);
        var isAny = set is { WearItems.Count: > 0 };
        _hasSetSwitcher.SwitchActivity(isAny);
        _fullSetUi.Dispose();
        if (isAny) _fullSetUi.Initialize(set!, VisualRoot);
    }
}

/// <summary>Shows by how much all worn clothes together raise the income.</summary>
public sealed class CurrentIncomeProfitUiController : Component, IScreenComponent
{
    [Authored] private LevelProfitView _info = null!;

    public ICanvasVisual VisualRoot { get; set; } = null!;

    public void Show() => _info.ShowFor(this, ProfitService.Instance.IncomeProfit);
}
