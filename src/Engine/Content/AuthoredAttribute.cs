namespace Farmstead.Engine;

/// <summary>
/// Lets content files write a field, or a whole record with all its public fields and properties. The file's key is the
/// field's name without leading underscore, first letter small.
/// </summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property | AttributeTargets.Class | AttributeTargets.Struct)]
public sealed class AuthoredAttribute : Attribute
{
    /// <summary>
    /// Marks a field with text that the player reads: it holds a key of the language files, or the words themselves.
    /// </summary>
    public bool Text { get; set; }

    /// <summary>
    /// A field that is written in content files takes one of the words that this class has as constants, or none.
    /// </summary>
    public Type? Words { get; set; }

    /// <summary>The smallest number that makes sense for the field. Durations are never below 0.</summary>
    public double Least { get; set; } = double.NegativeInfinity;

    /// <summary>Whether the field takes the component of its own object when a content file leaves it out.</summary>
    public bool Own { get; set; }

    /// <summary>
    /// The field is a dictionary that collects all keys in the file for which the class has no field of its own.
    /// </summary>
    public bool Rest { get; set; }
}

/// <summary>Marks the id by which a config asset is saved: no two assets that share the field may have the same.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class GuidAttribute : Attribute;

/// <summary>Says what a link must lead to, such as a window of one class, since the link itself could lead to any asset.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class ResourceLinkAttribute(Type resourceType) : Attribute
{
    public Type ResourceType => resourceType;
}

/// <summary>The numbers that make sense for a field of a sound, such as its volume.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class AudioRangeAttribute(double min, double max) : Attribute
{
    public double Min => min;

    public double Max => max;
}

/// <summary>
/// A class that a content file may also write as one plain value, where that says enough: "idle" for a clip, false for a flag.
/// </summary>
public interface IPlainValue
{
    /// <param name="value">A value of a content file: a text, a number (as a double), true or false.</param>
    /// <returns>False when the value says nothing to this class, which is a mistake of the file.</returns>
    bool TryRead(object value);
}

/// <summary>
/// A link to an asset that is only loaded when it is needed. Content files write it like any reference to an asset.
/// </summary>
public interface IAssetLink
{
    /// <summary>The asset's identifier as the file "guids" has it; empty for none.</summary>
    string AssetGuid { get; set; }
}

/// <summary>An object that gets one call after its fields were read from a file, before anybody uses it.</summary>
public interface ILoaded
{
    void OnLoaded();
}

/// <summary>
/// An object that checks itself when content is checked: values that must fit each other, ids that must differ.
/// </summary>
public interface ISelfChecking
{
    /// <summary>The mistakes that an object from a content file finds in itself, in one sentence each.</summary>
    IEnumerable<string> FindMistakes();
}

/// <summary>An asset that can only be checked when all others have been read: ids that must differ, for example.</summary>
public interface ICheckedAmongAll
{
    /// <summary>The mistakes of this asset alone, in one sentence each.</summary>
    /// <param name="all">Every config of the content, in the order in which they were read.</param>
    IEnumerable<string> FindMistakes(IReadOnlyList<ConfigAsset> all);
}
