namespace Farmstead.Ui;

/// <summary>Sizes a picture so that it keeps its shape and fills its rectangle in one direction.</summary>
public class ImageScaler : Component, IScreenComponent
{
    [Authored(Own = true)] private Image? _image;

    /// <summary>The direction in which the picture fills its rectangle.</summary>
    [Authored] private ScaleType _scaleType;

    public enum ScaleType
    {
        Width = 0,
        Height = 1,
    }

    public ICanvasVisual VisualRoot { get; set; } = null!;

    /// <summary>The size that the picture has to fill.</summary>
    protected virtual Vector2 DefaultSize => Rectangle.Size;

    public void Create() => Refresh();

    public void Show() { }

    public void Refresh()
    {
        _image ??= Get<Image>();
        if (_image?.Sprite is not { } sprite) return;
        var axis = (int)_scaleType;
        _image.Rectangle.SetSize(sprite.Size * (DefaultSize[axis] / sprite.Size[axis]));
    }

    protected override void OnSizeChanged() => Refresh();
}

/// <summary>Sizes a picture so that it keeps its shape and fills the screen in one direction.</summary>
public sealed class ScreenSizeImageScaler : ImageScaler
{
    protected override Vector2 DefaultSize => Screen.Size;
}
