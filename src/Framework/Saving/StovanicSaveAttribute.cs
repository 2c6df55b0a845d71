namespace Farmstead.Saving;

/// <summary>This member of a record is saved under its own name: a renamed member starts anew for every player.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class StovanicSaveAttribute : Attribute;

/// <summary>
/// The name of a record's file. It stays what it was in the first released version, wherever the class moves and whatever it
/// is called: a changed name loses what players own.
/// </summary>
[AttributeUsage(AttributeTargets.Class, Inherited = false)]
public sealed class SaveNameAttribute(string name) : Attribute
{
    public string Name { get; } = name;
}
