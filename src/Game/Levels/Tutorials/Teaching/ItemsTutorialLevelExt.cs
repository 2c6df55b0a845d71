using Farmstead.Core;
using Farmstead.Skins;

namespace Farmstead.Levels;

/// <summary>Leads from the first piece of clothing of one's own to wearing it.</summary>
public sealed class ItemsTutorialLevelExt : LocalTutorialExt
{
    public const int OpenInventoryStep = 0;
    public const int SelectItemStep = 1;
    public const int UseItemStep = 2;

    private InventoryScreen _screen = null!;
    private InventoryItemPopup _popup = null!;

    private SkinRewardEntity? _piece;

    /// <summary>
    /// The piece of clothing to which the player is led. It stays the same while there is a choice: what else is best may
    /// change with a look into the wardrobe.
    /// </summary>
    private SkinRewardEntity? Piece =>
        _piece is { IsUsed: false } && LocalSkinsHandler.Instance.Handlers.Any(store => store.HasResource(_piece))
        ? _piece : _piece = FindPiece();

    public override int StepsCount => UseItemStep + 1;

    protected override bool IsAtPlace => IsOpen(nameof(InventoryScreen));

    protected override void SubscribeShowed()
    {
        base.SubscribeShowed();
        (_screen, _popup) = (Watch<InventoryScreen>(), Watch<InventoryItemPopup>());
        foreach (var store in LocalSkinsHandler.Instance.Handlers)
        {
            store.OnChangeUsedSkin += Finish;
            this.AtEnd(() => store.OnChangeUsedSkin -= Finish);
        }
    }

    protected override void CalculateStep()
    {
        if (Piece is not { } piece)
        {
            CompleteAndHide();
            return;
        }
        // A player who was quicker than the tutorial's hint sees a piece of clothing that Robin wears already: its popup leads
        // nowhere.
        if (_popup is { IsActive: true, ShowData: InventoryItemPopupShowInfo { SkinData.Skin.IsUsed: true } })
        {
            _popup.ClosePopup();
            return;
        }
        if (_screen.IsActive && Step < SelectItemStep)
            _screen.SelectSection(_screen.GetSectionIndexForType(piece.Reward), isAnimate: false);
        SetStep(!_screen.IsActive ? OpenInventoryStep : _popup.IsActive ? UseItemStep : SelectItemStep);
    }

    protected override void RefreshTutorialInfoImpl()
    {
        Component? target = Step switch
        {
            OpenInventoryStep => MainScreen?.InventoryButton,
            SelectItemStep => Piece is { } piece ? (_screen.CurrentSection.Value as ItemsInventorySection)?.FindView(piece) : null,
            _ => _popup.WearButton,
        };
        if (target is not null) PointAtWidget(Step, target);
    }

    /// <summary>
    /// Finds a piece of clothing of one's own to change into, at best something better than what Robin wears.
    /// </summary>
    private static SkinRewardEntity? FindPiece() => LocalSkinsHandler.Instance.SpareClothes
        .MaxBy(static piece => piece.Exts.GetExt<LocalCharacterSkinExt>()?.CanNotify.Value == true);

    private void Finish(SkinRewardEntity piece) => CompleteAndHide();
}
