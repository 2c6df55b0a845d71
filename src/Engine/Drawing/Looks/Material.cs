namespace Farmstead.Engine;

/// <summary>
/// A look that things can share: tinted, greyed out, a mere shadow, or flashing in white. Further values can be kept in it by
/// name, for code that reads them.
/// </summary>
public sealed class Material : ConfigAsset, ILoaded
{
    /// <summary>The colour by which all colours are multiplied.</summary>
    public const string TintName = "_Color";

    /// <summary>Makes a thing white, from 0 to 1.</summary>
    public const string FlashName = "_Flash";

    /// <summary>From 0.5 on, a thing is drawn without colours.</summary>
    public const string GreyName = "_Grey";

    /// <summary>From 0.5 on, all of a thing has the colour of the tint.</summary>
    public const string ShadowName = "_Shadow";

    /// <summary>All colours of what is drawn with it are multiplied by this one.</summary>
    [Authored] private Color _color = Color.White;

    /// <summary>How white everything becomes, from 0 to 1.</summary>
    [Authored] private float _flash;

    /// <summary>Takes the colours away, for things that cannot be used now.</summary>
    [Authored] private bool _isGrey;

    /// <summary>Leaves only the outline, filled with the colour: for things that are still unknown.</summary>
    [Authored] private bool _isShadow;

    /// <summary>For drawn objects that have no values of their own.</summary>
    public DrawValues Values { get; } = new();

    public void OnLoaded()
    {
        Values[DrawValues.IdOf(TintName)] = _color;
        Values[DrawValues.IdOf(FlashName)] = _flash;
        Values[DrawValues.IdOf(GreyName)] = _isGrey ? 1 : 0;
        Values[DrawValues.IdOf(ShadowName)] = _isShadow ? 1 : 0;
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
