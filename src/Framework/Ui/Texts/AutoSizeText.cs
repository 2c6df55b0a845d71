namespace Farmstead.Ui;

/// <summary>Makes a rectangle as wide as the words that are written.</summary>
public sealed class AutoSizeText : Component
{
    /// <summary>The rectangle that becomes as wide as the text; left out, that of the component's own object.</summary>
    [Authored] private Rectangle? _resizeRect;

    /// <summary>The text that is measured; left out, the one on this same object.</summary>
    [Authored] private TextUniversal? _text;

    protected override void OnCreated()
    {
        if ((_text ??= Get<TextUniversal>()) is { } text) text.OnTextReset += Refresh;
    }

    private void Refresh()
    {
        var rect = _resizeRect ?? Rectangle;
        rect.SizeDelta = rect.SizeDelta with { X = _text!.Width };
    }
}
