using System.Globalization;
using Farmstead.Skins;
using Farmstead.Ui;

namespace Farmstead.Economy;

// Views that show what a piece of clothing brings on one of its levels, worn or not.

/// <summary>Writes what a piece of clothing adds to a number of the economy, and what it would add on another level.</summary>
public sealed class InventoryItemProfitViewExt : SetValueProfitViewExt
{
    /// <summary>The text of a bonus from clothes: {0} is its value now, {1} the one at the other level.</summary>
    [Authored] private string _changeFormat = "{0} - {1}";

    public void Setup(UpgradableItemProfitInfo info, int level, int otherLevel)
    {
        var (now, then) = (ValueOn(level), ValueOn(otherLevel));
        if (now == then) SetValue(info.ValueCurveByLevel.Evaluate(level));
        else Write(string.Format(CultureInfo.InvariantCulture, _changeFormat, now, then));

        string ValueOn(int at) => Profit.Config.ValueConvert.GetUiValue(info.ValueCurveByLevel.Evaluate(at));
    }
}

/// <summary>Shows all numbers of the economy that a piece of clothing adds to, besides the income.</summary>
public sealed class InventoryItemProfitContainerViewExt : ProfitsViewsContainerExt
{
    private CharacterSkinInfo? _item;
    private int _level;
    private int _otherLevel;

    public void Setup(CharacterSkinInfo item, int level, int otherLevel) =>
        (_item, _level, _otherLevel) = (item, level, otherLevel);

    protected override void InitializeImpl()
    {
        foreach (var info in _item?.ProfitInfos ?? [])
            if (ProfitService.Instance.AllProfits.FirstOrDefault(profit => profit.Config == info.Config) is { } profit)
                Container.Create(profit).Exts.GetExt<InventoryItemProfitViewExt>()?.Setup(info, _level, _otherLevel);
    }

    protected override void DisposeImpl() => _item = null;
}

public static class ItemProfitViews
{
    /// <summary>Shows what a piece of clothing brings on a level, and what on another one.</summary>
    public static void Show(
        this ProfitsViewsContainer container, CharacterSkinInfo item, int level, ICanvasVisual canvasVisual, int? otherLevel = null)
    {
        container.Exts.GetExt<InventoryItemProfitContainerViewExt>()?.Setup(item, level, otherLevel ?? level);
        container.Initialize(canvasVisual);
    }
}
