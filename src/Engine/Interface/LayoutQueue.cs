namespace Farmstead.Engine;

/// <summary>The rectangles that must be laid out before the next picture.</summary>
public sealed class LayoutQueue
{
    /// <summary>Lays the rectangle out before drawing.</summary>
    public void Mark(Rectangle rectangle) => throw new NotImplementedException();

    /// <summary>Lays out everything below now: sizes and positions are final when this returns.</summary>
    public void Rebuild(Rectangle rectangle) => throw new NotImplementedException();

    /// <summary>Does all that is marked. Refused while a layout runs.</summary>
    public void RebuildAll() => throw new NotImplementedException();
}
