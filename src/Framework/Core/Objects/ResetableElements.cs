namespace Farmstead.Core;

/// <summary>Puts back the colour or the size of an object that something has changed.</summary>
[Authored]
public abstract class ResetableElementBase
{
    public abstract void Reset();
}

public abstract class ColorResetableElement : ResetableElementBase
{
    [Authored] protected Color _color = Color.White;
}

public sealed class ImageColorResetableElement : ColorResetableElement
{
    [Authored] private Image _image = null!;

    public override void Reset() => _image.Color = _color;
}

public sealed class ScaleResetableElement : ResetableElementBase
{
    [Authored] private Vector3 _scale = Vector3.One;
    [Authored] private Transform _transform = null!;

    public override void Reset() => _transform.LocalScale = _scale;
}
