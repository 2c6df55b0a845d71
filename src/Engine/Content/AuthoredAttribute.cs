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

    /// <summary>Marks texts that name drawings by their files, without folders, also as the keys of a dictionary.</summary>
    public bool Drawings { get; set; }

    /// <summary>Marks texts that name what figures wear: one skin, or several joined by commas.</summary>
    public bool Skins { get; set; }

    /// <summary>Lets a field, or all of a record, hold numbers below 0, as places and turns are. No others can.</summary>
    public bool Signed { get; set; }

    /// <summary>The smallest number that makes sense for the field, in a list for each, in a range for both ends.</summary>
    public double Least { get; set; }

    /// <summary>The largest number that makes sense for the field, in a list for each, in a range for both ends.</summary>
    public double Most { get; set; } = double.PositiveInfinity;

    /// <summary>None of the numbers of a list or curve is lower than the one before, as what grows with a level.</summary>
    public bool Rising { get; set; }

    /// <summary>
    /// No two assets that share the field, nor two entries of a list, say the same here: players would take them for one.
    /// </summary>
    public bool Distinct { get; set; }

    /// <summary>The list holds all assets of its kind: the game would never come to one that is left out.</summary>
    public bool Whole { get; set; }

    /// <summary>
    /// The class is of no use without this: a content file gives it a number above 0, a text, or a list with something in it.
    /// </summary>
    public bool Needed { get; set; }

    /// <summary>A text that the player reads may be left out. All others are needed.</summary>
    public bool Optional { get; set; }

    /// <summary>Whether the field takes the component of its own object when a content file leaves it out.</summary>
    public bool Own { get; set; }

    /// <summary>
    /// The field is a dictionary that collects all keys in the file for which the class has no field of its own.
    /// </summary>
    public bool Rest { get; set; }
}

/// <summary>
/// Marks the id by which something is saved, and which it therefore needs: no two assets that share the field may have the same,
/// nor two entries of a list.
/// </summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class GuidAttribute : Attribute;

/// <summary>
/// Content may hold more assets of this class than it uses, for levels to choose from. Any other that nothing uses was forgotten.
/// </summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class ChoiceAttribute : Attribute;

/// <summary>
/// Says what a link must lead to, such as a window of one class, since the link itself could lead to any asset.
/// </summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class ResourceLinkAttribute(Type resourceType) : Attribute
{
    public Type ResourceType => resourceType;
}

/// <summary>
/// Lets content files name an asset where a number is wanted: it stands for as many as come before it in the order in which one
/// file names them all. So a new one can be put in the middle, and nobody counts.
/// </summary>
/// <param name="file">The path of the asset that has the order.</param>
/// <param name="key">The key under which it names each of them.</param>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public abstract class CountedAttribute(string file, string key) : Attribute
{
    public string File => file;

    public string Key => key;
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

/// <summary>A range of numbers. In a content file its lower end comes first, and both obey the marks of its field.</summary>
public interface IRange
{
    double Lowest { get; }

    double Highest { get; }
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

/// <summary>
/// An object that can only be checked when all assets have been read: a piece of clothing that a chest must hold.
/// </summary>
public interface ICheckedAmongAll
{
    /// <summary>The mistakes of this object alone, in one sentence each.</summary>
    /// <param name="all">Every config of the content, in the order in which they were read.</param>
    IEnumerable<string> FindMistakes(IReadOnlyList<ConfigAsset> all);
}
