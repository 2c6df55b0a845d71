using System.Diagnostics.CodeAnalysis;

namespace Farmstead.Engine;

/// <summary>The common base of scene objects, components and assets: a name, an identity, and an end.</summary>
public abstract class EngineObject
{
    private static int _lastId;

    private readonly int _id = Interlocked.Increment(ref _lastId);

    /// <summary>The object's name, which people read in logs and by which the object can be found.</summary>
    public virtual string Name { get; set; } = "";

    /// <summary>Whether the object was destroyed, or will be at the end of the frame.</summary>
    internal bool IsDestroyed { get; set; }

    public sealed override bool Equals(object? other) => ReferenceEquals(this, other);

    /// <summary>
    /// The number of this object, which is unique among everything alive, and therefore usable as an id within one run.
    /// </summary>
    public sealed override int GetHashCode() => _id;

    public override string ToString() => $"{Name} ({GetType().Name})";
}

/// <summary>Tells whether a reference still leads to an object, since the object may have been destroyed.</summary>
public static class EngineObjectExtensions
{
    /// <summary>Whether an object is there and was not destroyed, also through an interface reference.</summary>
    public static bool Exists([NotNullWhen(true)] this object? reference) =>
        reference is not null && (reference is not EngineObject engineObject || !engineObject.IsDestroyed);
}
