namespace Farmstead.Engine;

/// <summary>A picture that stands in the level, with its pivot at the object's position.</summary>
public sealed class Picture : Drawable
{
    private Sprite? _unlit;
    private Sprite? _lit;
    private int _lightVersion = -1;

    [Authored] public Sprite? Sprite { get; set; }

    /// <summary>Colours in upright strips across the picture; none for a picture in one colour.</summary>
    public IReadOnlyList<Color> Strips { get; set; } = [];

    public override Area Bounds => Sprite?.Area ?? default;

    /// <summary>Which painted light of the scene lies on the picture; -1 for none.</summary>
    public int LightmapIndex { get; private set; } = -1;

    /// <summary>
    /// The part of the painted light that lies over the picture, as shares of it: width and height, then where it begins, from
    /// the lower left.
    /// </summary>
    public Vector4 LightmapScaleOffset { get; private set; }

    /// <summary>Lays a painted light of the scene on the picture, whatever it shows from now on.</summary>
    public void SetLightmap(int index, Vector4 scaleOffset)
    {
        (LightmapIndex, LightmapScaleOffset) = (index, scaleOffset);
        _lightVersion = -1;
    }

    protected internal override void Draw(Painter painter)
    {
        if (Sprite is null || !painter.Sees(Sprite.Area)) return;
        var shown = LightmapIndex < 0 ? Sprite : FindLit(Sprite);
        if (Strips.Count > 0) painter.Picture(shown, Strips);
        else if (shown.Sway is null) painter.Picture(shown, Matrix3x2.Identity, Color);
        else painter.Swaying(shown, DrawnToWorld(Transform), Color);
    }

    private Sprite FindLit(Sprite sprite)
    {
        var look = EngineHost.Current.Drawing.Look;
        if (_lit is not null && _unlit == sprite && _lightVersion == look.LightmapsVersion) return _lit;
        (_unlit, _lightVersion) = (sprite, look.LightmapsVersion);
        return _lit = sprite.Under(look.LightAt(LightmapIndex, LightmapScaleOffset));
    }
}
