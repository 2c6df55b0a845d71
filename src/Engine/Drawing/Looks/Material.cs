namespace Farmstead.Engine;

/// <summary>
/// A look that things can share: tinted, greyed out, a mere shadow, or flashing in white. Further values can be kept in it by
/// name, for code that reads them.
/// </summary>
public sealed class Material : ConfigAsset, ILoaded
{
    /// <summary>The name of the colour by which a material multiplies all colours.</summary>
    public const string TintName = "_Color";

    /// <summary>The number that makes a thing white, from 0 to 1.</summary>
    public const string FlashName = "_Flash";

    /// <summary>The number that makes a thing grey: from 0.5 on it is drawn without colours.</summary>
    public const string GreyName = "_Grey";

    /// <summary>
    /// The number that makes a thing a shadow: from 0.5 on, all of the thing has the colour of the tint.
    /// </summary>
    public const string ShadowName = "_Shadow";

    /// <summary>The colour by which the material multiplies all colours of whatever is drawn with it.</summary>
    [Authored] private Color _color = Color.White;

    /// <summary>How far the material turns whatever it is drawn on white, from 0 to 1.</summary>
    [Authored] private float _flash;

    /// <summary>Whether the material takes the colours away, for things that cannot be used now.</summary>
    [Authored] private bool _isGrey;

    /// <summary>
    /// Whether the material leaves only a thing's outline, filled with its colour: for things that are still unknown.
    /// </summary>
    [Authored] private bool _isShadow;

    /// <summary>The values, such as the colour, that a material gives to drawn objects which have none of their own.</summary>
    public DrawValues Values { get; } = new();

    public void OnLoaded()
    {
        Values[DrawValues.IdOf(TintName)] = _color;
        Values[DrawValues.IdOf(FlashName)] = _flash;
        Values[DrawValues.IdOf(GreyName)] = _isGrey ? 1 : 0;
        Values[DrawValues.IdOf(ShadowName)] = _isShadow ? 1 : 0;
    }

    /// <summary>A copy of the material with the same values.</summary>
    public Material Copy()
    {
        var copy = new Material { Name = Name, AssetPath = AssetPath };
        copy.Values.CopyFrom(Values);
        return copy;
    }

    /// <summary>Ends a copy of a material: it reads as missing from now on.</summary>
    public void Destroy() => IsDestroyed = true;
}
