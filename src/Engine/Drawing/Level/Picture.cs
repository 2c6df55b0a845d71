namespace Farmstead.Engine;

/// <summary>A picture that stands in the level, with its pivot at the object's position.</summary>
public sealed class Picture : Drawable
{
    [Authored] public Sprite? Sprite { get; set; }

    public override Area Bounds => Sprite?.Area ?? default;

    protected internal override void Draw(Painter painter)
    {
        if (Sprite is not null && painter.Sees(Sprite.Area)) painter.Picture(Sprite, Matrix3x2.Identity, Color);
    }
}
