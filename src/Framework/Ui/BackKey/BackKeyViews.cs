using Farmstead.States;

namespace Farmstead.Ui;

/// <summary>Lets the back key close its popup, or its screen with tabs, as the close button does.</summary>
public sealed class ClosePopup_CanvasVisualExt : CanvasVisualExt, INativeBackView
{
    public void NativeBackClicked()
    {
        if (Visual is PopupBase popup) popup.CloseInteract();
        else if (Visual is SectionsScreenBase screen) screen.CloseInteract();
    }
}

/// <summary>Lets the back key bring the game into another state.</summary>
public sealed class ChangeGameState_CanvasVisualExt : CanvasVisualExt, INativeBackView
{
    [Authored] private GameState _state;

    public void NativeBackClicked() => GameStateManager.Instance.GameState = _state;
}

/// <summary>Presses a button when the back key is pressed, while its object is active.</summary>
public sealed class AutoNativeBackUiComponent : Component
{
    /// <summary>Left out, the own one.</summary>
    [Authored] private Button? _simulateButton;

    private AndroidBack_ScreenManagerExt? _backButton;

    protected override void OnEnabled()
    {
        _backButton = ScreensManager.IsCreated ? ScreensManager.Instance.Exts.GetExt<AndroidBack_ScreenManagerExt>() : null;
        if (_backButton is not null) _backButton.OnBackButtonDown += Press;
    }

    protected override void OnDisabled()
    {
        if (_backButton is not null) _backButton.OnBackButtonDown -= Press;
        _backButton = null;
    }

    private void Press()
    {
        _backButton!.IsBackIntercept = true;
        (_simulateButton ??= Get<Button>())?.Click();
    }
}

/// <summary>Presses a button when the back key is pressed, while its screen is shown.</summary>
public sealed class AutoNativeBackUiScreenComponent : Component, IScreenComponent
{
    /// <summary>Left out, the own one.</summary>
    [Authored] private Button? _simulateButton;

    private AndroidBack_ScreenManagerExt? _backButton;

    public ICanvasVisual VisualRoot { get; set; } = null!;

    public void Create() => _backButton = ScreensManager.Instance.Exts.GetExt<AndroidBack_ScreenManagerExt>();

    public void Show()
    {
        if (_backButton is not null) _backButton.OnBackButtonDown += Press;
    }

    public void Hide()
    {
        if (_backButton is not null) _backButton.OnBackButtonDown -= Press;
    }

    private void Press()
    {
        _backButton!.IsBackIntercept = true;
        (_simulateButton ??= Get<Button>())?.Click();
    }
}
