using Farmstead.States;

namespace Farmstead.Ui;

/// <summary>
/// Lets the back key close its popup, or its screen with tabs, as the close button does; first whatever lies open within it.
/// </summary>
public sealed class ClosePopup_CanvasVisualExt : CanvasVisualExt, INativeBackView
{
    public void NativeBackClicked()
    {
        if (Visual.Object.GetFirstBelow<INativeBackView>() is { } within) within.NativeBackClicked();
        else if (Visual is PopupBase popup) popup.CloseInteract();
        else if (Visual is SectionsScreenBase screen) screen.CloseInteract();
    }
}

/// <summary>Lets the back key press this button instead of closing the popup around it, while the button is there.</summary>
public sealed class BackKeyPress : Component, INativeBackView
{
    public void NativeBackClicked() => Get<Button>()?.Click();
}

/// <summary>
/// Keeps the back key from closing the window around it, where that would choose for the player: it only shows what there is to
/// press.
/// </summary>
public sealed class BackKeyReminder : Component, INativeBackView
{
    /// <summary>Swells when the back key is pressed.</summary>
    [Authored] private Springy _answer = null!;

    public void NativeBackClicked() => _answer.Swell();
}

/// <summary>Lets the back key bring the game into another state.</summary>
public sealed class ChangeGameState_CanvasVisualExt : CanvasVisualExt, INativeBackView
{
    [Authored] private GameState _state;

    public void NativeBackClicked() => GameStateManager.Instance.GameState = _state;
}

/// <summary>Lets the back key press a button on the screen. Derived classes know when.</summary>
public abstract class BackKeyButton : Component
{
    /// <summary>The button that the back key presses; left out, the button on this same object.</summary>
    [Authored] private Button? _simulateButton;

    private AndroidBack_ScreenManagerExt? _backButton;

    protected void Listen()
    {
        _backButton = ScreensManager.IsCreated ? ScreensManager.Instance.Exts.GetExt<AndroidBack_ScreenManagerExt>() : null;
        if (_backButton is not null) _backButton.OnBackButtonDown += Press;
    }

    protected void StopListening()
    {
        if (_backButton is not null) _backButton.OnBackButtonDown -= Press;
        _backButton = null;
    }

    private void Press()
    {
        // An earlier listener to the same press may have taken the button away.
        if (_backButton is null) return;
        _backButton.IsBackIntercept = true;
        (_simulateButton ??= Get<Button>())?.Click();
    }
}

/// <summary>A back button that works while its object is active.</summary>
public sealed class AutoNativeBackUiComponent : BackKeyButton
{
    protected override void OnEnabled() => Listen();

    protected override void OnDisabled() => StopListening();
}

/// <summary>A back button that works while its screen is shown.</summary>
public sealed class AutoNativeBackUiScreenComponent : BackKeyButton, IScreenComponent
{
    public ICanvasVisual VisualRoot { get; set; } = null!;

    public void Show() => Listen();

    public void Hide() => StopListening();
}
