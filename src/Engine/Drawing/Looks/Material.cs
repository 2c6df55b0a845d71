namespace Farmstead.Engine;

/// <summary>
/// A look that things can share: tinted, greyed out, gilded, a mere shadow, or flashing in white. Further values can be kept in
/// it by name, for code that reads them.
/// </summary>
public sealed class Material : ConfigAsset, ILoaded
{
    /// <summary>The colour by which all colours are multiplied.</summary>
    public const string TintName = "_Color";

    /// <summary>Makes a thing white, from 0 to 1.</summary>
    public const string FlashName = "_Flash";

    /// <summary>From 0.5 on, a thing is drawn without colours.</summary>
    public const string GreyName = "_Grey";

    /// <summary>From 0.5 on, a thing looks as if it were made of gold.</summary>
    public const string GoldenName = "_Golden";

    /// <summary>From 0.5 on, all of a thing has the colour of the tint.</summary>
    public const string ShadowName = "_Shadow";

    private static readonly int TintId = DrawValues.IdOf(TintName);
    private static readonly int FlashId = DrawValues.IdOf(FlashName);
    private static readonly int GreyId = DrawValues.IdOf(GreyName);
    private static readonly int GoldenId = DrawValues.IdOf(GoldenName);
    private static readonly int ShadowId = DrawValues.IdOf(ShadowName);

    /// <summary>All colours of what is drawn with it are multiplied by this one.</summary>
    [Authored] private Color _color = Color.White;

    /// <summary>How white everything becomes, from 0 to 1.</summary>
    [Authored] private float _flash;

    /// <summary>Takes the colours away, for things that cannot be used now.</summary>
    [Authored] private bool _isGrey;

    /// <summary>Makes everything of gold, with its own light and shade.</summary>
    [Authored] private bool _isGolden;

    /// <summary>Leaves only the outline, filled with the colour: for things that are still unknown.</summary>
    [Authored] private bool _isShadow;

    /// <summary>The values for drawn objects that have none of their own.</summary>
    public DrawValues Values { get; } = new();

    /// <summary>What the material does to a thing that has no values of its own.</summary>
    internal (Color Tint, float Flash, PictureFilter Filter) Look =>
        ReadLook(Values, static (values, id) => values.TryGet(id, out var value) ? value : null);

    public void OnLoaded()
    {
        Values[TintId] = _color;
        Values[FlashId] = _flash;
        Values[GreyId] = _isGrey ? 1 : 0;
        Values[GoldenId] = _isGolden ? 1 : 0;
        Values[ShadowId] = _isShadow ? 1 : 0;
    }

    /// <summary>The tint of something drawn, how far it is on its way to white, and which of its colours are left.</summary>
    internal static (Color Tint, float Flash, PictureFilter Filter) ReadLook<T>(T thing, Func<T, int, DrawValue?> find)
    {
        var tint = find(thing, TintId)?.Color ?? Color.White;
        var filter = IsOn(ShadowId) ? PictureFilter.White : IsOn(GreyId) ? PictureFilter.Grey
            : IsOn(GoldenId) ? PictureFilter.Golden : PictureFilter.None;
        return (tint, Math.Clamp(find(thing, FlashId)?.Number ?? 0, 0, 1), filter);

        bool IsOn(int id) => find(thing, id) is { Number: >= 0.5f };
    }

    public Material Copy()
    {
        var copy = new Material { Name = Name, AssetPath = AssetPath };
        copy.Values.CopyFrom(Values);
        return copy;
    }

    /// <summary>Ends a copy: it reads as missing from now on.</summary>
    public void Destroy() => IsDestroyed = true;
}
