using Farmstead.Skins;
using Farmstead.Ui;

namespace Farmstead.Economy;

// Views that show what a piece of clothing brings on one of its levels, worn or not.

/// <summary>Writes what a piece adds to the number.</summary>
public sealed class InventoryItemProfitViewExt : SetValueProfitViewExt
{
    public void Setup(UpgradableItemProfitInfo info, int level) => SetValue(info.ValueCurveByLevel.Evaluate(level));
}

/// <summary>Shows all numbers that a piece adds to, besides the income.</summary>
public sealed class InventoryItemProfitContainerViewExt : ProfitsViewsContainerExt
{
    private CharacterSkinInfo? _item;
    private int _level;

    public void Setup(CharacterSkinInfo item, int level) => (_item, _level) = (item, level);

    protected override void InitializeImpl()
    {
        base.InitializeImpl();
        foreach (var info in _item?.ProfitInfos ?? [])
            if (ProfitService.Instance.AllProfits.FirstOrDefault(profit => profit.Config == info.Config) is { } profit)
                Container.Create(profit).Exts.GetExt<InventoryItemProfitViewExt>()?.Setup(info, _level);
    }

    protected override void DisposeImpl()
    {
        base.DisposeImpl();
        _item = null;
    }
}

public static class ItemProfitViews
{
    /// <summary>Shows what a piece brings on a level.</summary>
    public static void Show(this ProfitsViewsContainer container, CharacterSkinInfo item, int level, ICanvasVisual canvasVisual)
    {
        container.Exts.GetExt<InventoryItemProfitContainerViewExt>()?.Setup(item, level);
        container.Initialize(canvasVisual);
    }
}
