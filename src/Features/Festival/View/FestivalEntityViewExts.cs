using Farmstead.Core;
using Farmstead.Effects;
using Farmstead.Money;
using Farmstead.Ui;

namespace Farmstead.Festival;

// The parts that the view of a festival can have, such as its poster.

/// <summary>Shows the festival's poster.</summary>
public sealed class IllustrationEntityViewExt : FestivalEntityViewExt
{
    /// <summary>
    /// The place in the interface whose picture of the festival is shown: one of <see cref="FestivalInfoTag"/>.
    /// </summary>
    [Authored(Words = typeof(FestivalInfoTag))] private string _tag = FestivalInfoTag.Popup;

    [Authored] private Image _image = null!;

    protected override void InitializeImpl() => _image.Sprite = Entity.GetIllustration(_tag);
}

/// <summary>Paints parts of the festival's view in the festival's colour.</summary>
public sealed class ColorEntityViewExt : FestivalEntityViewExt
{
    /// <summary>
    /// The place in the interface whose colour of the festival is taken: one of <see cref="FestivalInfoTag"/>.
    /// </summary>
    [Authored(Words = typeof(FestivalInfoTag))] private string _tag = FestivalInfoTag.Popup;

    [Authored] private List<ColorApplier> _colorAppliers = [];

    protected override void InitializeImpl()
    {
        _colorAppliers.Initialize();
        _colorAppliers.ApplyColor(Entity.GetColor(_tag));
    }

    protected override void DisposeImpl() => _colorAppliers.Dispose();
}

/// <summary>
/// The button that starts the festival, or makes it longer. It is locked while one more purchase would bring more time than the
/// festival can last.
/// </summary>
public sealed class PurchaseViewExt : FestivalEntityViewExt
{
    [Authored] public MultiStateUiController PurchaseButton { get; private set; } = null!;

    protected override void InitializeImpl()
    {
        this.Follow(Entity.PurchaseExt.HasRoom, SwitchPrice);
        this.Hear(PurchaseButton, Purchase);
    }

    private void SwitchPrice(bool hasRoom)
    {
        if (hasRoom) Entity.PurchaseExt.UnlockInfo?.FullInitState(PurchaseButton);
        else PurchaseButton.SetSpecificState<LockedMultiButtonStateComponent>();
    }

    private void Purchase() => Entity.PurchaseExt.Purchase(PurchaseButton.ChangeInfo);
}

/// <summary>Closes the popup around the festival's view when the festival was bought.</summary>
public sealed class CloseRootPopupEntityViewExt : FestivalEntityViewExt
{
    protected override void InitializeImpl()
    {
        var purchase = Entity.PurchaseExt;
        purchase.OnPurchased += Close;
        this.AtEnd(() => purchase.OnPurchased -= Close);
    }

    private void Close() => (View.CanvasVisual as PopupBase)?.ClosePopup();
}

/// <summary>Opens the festival's own window when the festival's view is pressed.</summary>
public sealed class ShowInfoPopupViewExt : FestivalEntityViewExt
{
    [Authored] private Button _button = null!;

    protected override void InitializeImpl() => this.Hear(_button, Entity.ShowInfoPopup);
}

/// <summary>Shows and hides the small controls within a festival's card, together with the card.</summary>
public sealed class CallerEntityViewExt : FestivalEntityViewExt
{
    [Authored] private ScreenComponentCaller _caller = new();

    protected override void InitializeImpl() => _caller.ShowFor(this, View.Object, View.CanvasVisual);
}

/// <summary>Shows a film of the festival's game.</summary>
public sealed class MiniGameEntityViewExt : FestivalEntityViewExt
{
    [Authored] private MiniGameView _view = null!;

    protected override void InitializeImpl() => _view.Initialize(Entity.Config.GetExt<IMiniGameConfigExt>());

    protected override void DisposeImpl() => _view.Dispose();
}

/// <summary>Shows in a film how the game of a festival goes.</summary>
public sealed class MiniGameView : Component
{
    [Authored] private UiVideoPlayer _videoPlayer = null!;

    /// <summary>What is shown for festivals with a game, and hidden for others.</summary>
    [Authored] private SwitchableUiElementBase _hasMiniGameSwitcher = null!;

    public void Initialize(IMiniGameConfigExt? miniGame)
    {
        _hasMiniGameSwitcher.SwitchActivity(miniGame is not null);
        if (miniGame is null) return;
        _videoPlayer.Initialize();
        _videoPlayer.GetExt<LoadAssetUiVideoPlayerExt>()?.AssetLink.Value = miniGame.MiniGameVideo;
    }

    public void Dispose() => _videoPlayer.Dispose();
}

/// <summary>The button that leads to the window in which festivals are started.</summary>
public sealed class OpenMainPopupEntityViewExt : FestivalEntityViewExt
{
    [Authored] private Button _button = null!;

    protected override void InitializeImpl() => this.Hear(_button, Entity.Manager.ShowPopup);
}
