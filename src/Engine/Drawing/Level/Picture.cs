namespace Farmstead.Engine;

/// <summary>A picture that stands in the level, with its pivot at the object's position.</summary>
public sealed class Picture : Drawable
{
    [Authored] private Sprite? _sprite;

    public Sprite? Sprite
    {
        get => _sprite;
        set => _sprite = value;
    }

    public override Area Bounds => _sprite?.Area ?? default;

    protected internal override void Draw(Painter painter)
    {
        if (_sprite is not null && painter.Sees(_sprite.Area)) painter.Picture(_sprite, Matrix3x2.Identity, Color);
    }
}
