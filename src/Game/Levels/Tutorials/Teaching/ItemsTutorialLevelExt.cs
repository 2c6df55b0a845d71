using Farmstead.Skins;
using Farmstead.Ui;

namespace Farmstead.Levels;

/// <summary>Leads from the first piece of clothing of one's own to wearing it.</summary>
public sealed class ItemsTutorialLevelExt : LocalTutorialExt
{
    public const int OpenInventoryStep = 0;
    public const int SelectItemStep = 1;
    public const int UseItemStep = 2;

    private InventoryScreen _screen = null!;
    private InventoryItemPopup _popup = null!;

    /// <summary>Something of one's own that Robin does not wear, at best something better than what Robin wears.</summary>
    private static SkinRewardEntity? Piece =>
        LocalSkinsHandler.Instance.Handlers.SelectMany(static store => store.PurchasedSkinEntities.Values)
        .SelectMany(static alike => alike).Where(static piece => piece is { IsUsed: false, Reward.IsDefault: false })
        .MaxBy(static piece => piece.Exts.GetExt<LocalCharacterSkinExt>()?.CanNotify.Value == true);

    protected override void SubscribeShowed()
    {
        base.SubscribeShowed();
        _screen = ScreensManager.Instance.GetScreen<InventoryScreen>()!;
        _popup = ScreensManager.Instance.GetScreen<InventoryItemPopup>()!;
        foreach (var window in (CanvasVisualBase[])[_screen, _popup])
        {
            window.OnShownGlobal += CalculateStep;
            window.OnHideGlobal += CalculateStep;
        }
        foreach (var store in LocalSkinsHandler.Instance.Handlers) store.OnChangeUsedSkin += Finish;
    }

    protected override void UnsubscribeShowed()
    {
        base.UnsubscribeShowed();
        foreach (var window in (CanvasVisualBase[])[_screen, _popup])
        {
            window.OnShownGlobal -= CalculateStep;
            window.OnHideGlobal -= CalculateStep;
        }
        foreach (var store in LocalSkinsHandler.Instance.Handlers) store.OnChangeUsedSkin -= Finish;
    }

    protected override void CalculateStep()
    {
        base.CalculateStep();
        if (Piece is not { } piece)
        {
            CompleteAndHide();
            return;
        }
        if (_screen.IsActive && Step < SelectItemStep)
            _screen.SelectSection(_screen.GetSectionIndexForType(piece.Reward), isAnimate: false);
        // What Robin wears already cannot be put on: its window makes way.
        var isWorn = _popup.ShowData is InventoryItemPopupShowInfo { SkinData.Skin.IsUsed: true };
        SetStep(!_screen.IsActive ? OpenInventoryStep : _popup.IsActive && !isWorn ? UseItemStep : SelectItemStep);
        if (isWorn) _popup.ClosePopup();
    }

    protected override void RefreshTutorialInfoImpl()
    {
        base.RefreshTutorialInfoImpl();
        Component? target = Step switch
        {
            OpenInventoryStep => MainScreen?.InventoryButton,
            SelectItemStep =>
                (_screen.CurrentSection.Value as SkinShopSectionBase)?.CreatedButtons.FirstOrDefault(
                    static view => view.Entity == Piece),
            _ => _popup.WearButton,
        };
        if (target is not null) PointAtWidget(Step, target);
    }

    private void Finish(SkinRewardEntity piece) => CompleteAndHide();
}
