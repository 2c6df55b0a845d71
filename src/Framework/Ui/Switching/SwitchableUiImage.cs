using Farmstead.Core;

namespace Farmstead.Ui;

/// <summary>A button that turns something on and off and shows how it stands.</summary>
public class SwitchableUiImage : Component, IScreenComponent
{
    /// <summary>The button that is pressed; left out, the one on this same object.</summary>
    [Authored] private Button? _button;

    [Authored] private SwitchableUiElementBase? _switchableUiElement;

    private Action? _clickCallback;
    private IsActive? _activeDelegate;

    public delegate bool IsActive();

    public ICanvasVisual VisualRoot { get; set; } = null!;

    private Button Button => _button ??= Get<Button>() ?? throw new InvalidOperationException($"{Object.Path} needs a button.");

    public void Initialize(Action clickCallback, IsActive activeDelegate) =>
        (_clickCallback, _activeDelegate) = (clickCallback, activeDelegate);

    public void Show()
    {
        Refresh();
        this.Hear(Button, Click);
    }

    public void Refresh()
    {
        if (_activeDelegate is not null) Refresh(_activeDelegate());
    }

    public virtual void Refresh(bool isActive) => _switchableUiElement?.SwitchActivity(isActive);

    private void Click()
    {
        _clickCallback?.Invoke();
        Refresh();
    }
}

/// <summary>A picture that shows whether a thing is on or off, and says so in words, too.</summary>
public sealed class SwitchableUiButton : SwitchableUiImage
{
    [Authored] private Text? _text;
    [Authored] private string _enabledText = "";
    [Authored] private string _disabledText = "";
    [Authored] private Color _enabledColor = Color.White;
    [Authored] private Color _disabledColor = Color.White;

    public override void Refresh(bool isActive)
    {
        base.Refresh(isActive);
        if (_text is null) return;
        _text.Value = isActive ? _enabledText : _disabledText;
        _text.Color = isActive ? _enabledColor : _disabledColor;
    }
}
