using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.Settings;

/// <summary>A button that leads to the choice of a language.</summary>
public sealed class LanguageUiController : Component, IScreenComponent
{
    /// <summary>What a click on the language button does.</summary>
    [Authored] private List<LocUiControllerExt> _exts = [];

    [Authored(Own = true)] private Button _button = null!;

    public ICanvasVisual VisualRoot { get; set; } = null!;

    public void Show()
    {
        _exts.ForEach(static ext => ext.Initialize());
        this.Hear(_button, Click);
    }

    public void Hide()
    {
        _exts.ForEach(static ext => ext.Dispose());
    }

    private void Click() => _exts.ForEach(static ext => ext.ButtonClicked());
}

/// <summary>Something that happens when the player presses the button for the game's language.</summary>
public abstract class LocUiControllerExt
{
    public virtual void Initialize() { }

    public virtual void Dispose() { }

    public virtual void ButtonClicked() { }
}

/// <summary>Lets the language button open a window.</summary>
public sealed class OpenPopupControllerExt : LocUiControllerExt
{
    [Authored] private Type _popupType = typeof(LanguagesPopup);

    public override void ButtonClicked() => ScreensManager.Instance.ShowPopup(_popupType, new PopupShowInfo());
}
