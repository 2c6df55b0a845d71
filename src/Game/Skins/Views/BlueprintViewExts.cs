using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.Skins;

// What the view of a drawing for clothes can show besides the drawing.

/// <summary>Shows how many drawings of a kind the player has, and whether one can be used just now.</summary>
public sealed class BlueprintInventoryUiElementExt : SkinViewExt
{
    [Authored] private SwitchableUiElementBase _hasBlueprintSwitcher = null!;
    [Authored] private SwitchableUiElementBase _canCreateSwitcher = null!;
    [Authored] private TextUniversal _countText = null!;
    [Authored] private string _countTextFormat = "x{0}";

    public override void SetNewEntity(SkinRewardEntity entity)
    {
        if (entity.Exts.GetExt<BlueprintSkinExt>() is { } blueprint)
            Bound.Follow(blueprint.CanCreate, _canCreateSwitcher.SwitchActivity);
    }

    public override void Refresh()
    {
        var count = SkinElement.Entity?.Exts.GetExt<BlueprintSkinExt>()?.Count ?? 0;
        _hasBlueprintSwitcher.SwitchActivity(count > 0);
        _countText.SetText(_countTextFormat, count);
    }
}

/// <summary>Shows the pieces of clothing that the blueprint uses up, and what it makes of them.</summary>
public sealed class BlueprintPiecesUiElementExt : SkinViewExt
{
    [Authored] private SkinView _piece = null!;
    [Authored] private SceneObject _piecesRoot = null!;
    [Authored] private TextUniversal _resultName = null!;

    private readonly List<SkinView> _pieces = [];

    public override void SetNewEntity(SkinRewardEntity entity)
    {
        if (entity.Reward.SkinInfo is BlueprintSkinInfo { ResultReward: ISkinReward result })
            _resultName.SetText(result.ValueText, true);
        foreach (var needed in entity.Exts.GetExt<BlueprintSkinExt>()?.MergeInfos ?? [])
        {
            var view = PoolUtils.GetFromPool(_piece, _piecesRoot);
            view.Object.MoveToFront();
            view.Initialize(needed.Data, SkinElement.VisualRoot);
            _pieces.Add(view);
        }
    }

    public override void ClearOldEntity(SkinRewardEntity entity)
    {
        base.ClearOldEntity(entity);
        SkinViews.Release(_pieces);
    }
}

/// <summary>Opens the window of a drawing for clothes when the drawing is pressed.</summary>
public sealed class BlueprintOpenSkinUiElementExt : ActionSkinUiElementExt
{
    protected override void OnActionButtonClicked()
    {
        if (SkinElement.Entity?.Exts.GetExt<BlueprintSkinExt>() is not { } blueprint) return;
        // A window about a piece that the player does not have only tells: its drawing cannot be used without it.
        var informs = SkinElement.VisualRoot.ShowData is InventoryItemPopupShowInfo { IsActiveButtons: false };
        ScreensManager.Instance.ShowPopup<InventoryBlueprintPopup>(
            new InventoryBlueprintPopupShowInfo { BlueprintData = blueprint, WithButton = !informs, WithBanner = informs });
    }
}
