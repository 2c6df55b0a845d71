namespace Farmstead.Engine;

/// <summary>The last step of what a frame shows: layout until it is clean, callbacks before drawing, the draw list.</summary>
public sealed class FrameDrawing
{
    /// <summary>Called once in every drawn frame when the layout stands; what is changed here is still shown.</summary>
    public event Action? BeforeDrawing;

    /// <summary>The picture of the last drawn frame.</summary>
    public DrawList List { get; } = new();

    internal void Step(bool draw)
    {
        var layout = EngineHost.Current.Layout;
        layout.RebuildAll();
        BeforeDrawing?.Invoke();
        layout.RebuildAll();
    }
}
