namespace Farmstead.Engine;

/// <summary>A component that lives on a canvas: an object that bears it has a rectangle.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class NeedsRectangleAttribute : Attribute;
