using System.Runtime.InteropServices;

namespace Farmstead.Engine;

/// <summary>One corner of a quad: place in window pixels (y down), premultiplied colour, place in the texture (0 to 1).</summary>
[StructLayout(LayoutKind.Sequential)]
public struct DrawVertex(Vector2 position, Vector4 color, Vector2 texture)
{
    public Vector2 Position = position;
    public Vector4 Color = color;
    public Vector2 Texture = texture;
}

public enum Blending
{
    Normal,
    Additive,
}

/// <summary>Quads in a row that share texture, clip and blending. Four corners each, in the order of a Z: 0 1 2, 2 1 3.</summary>
public readonly record struct DrawRun(TexturePage Texture, int FirstQuad, int QuadCount, Area? Clip, Blending Blending);

/// <summary>A finished picture of the frame: all that the engine tells a renderer.</summary>
public sealed class DrawList
{
    private readonly List<DrawRun> _runs = [];
    private DrawVertex[] _vertices = new DrawVertex[256];

    public int QuadCount { get; private set; }

    public ReadOnlySpan<DrawVertex> Vertices => _vertices.AsSpan(0, QuadCount * 4);

    public ReadOnlySpan<DrawRun> Runs => CollectionsMarshal.AsSpan(_runs);

    /// <summary>The colour of the window where nothing is drawn.</summary>
    public Color Background { get; set; }

    public void Clear()
    {
        _runs.Clear();
        QuadCount = 0;
    }

    /// <summary>The area of the screen that everything in this draw list lies in.</summary>
    internal Area FindReach()
    {
        Vector2 min = new(float.MaxValue), max = new(float.MinValue);
        foreach (ref readonly var vertex in Vertices)
        {
            min = Vector2.Min(min, vertex.Position);
            max = Vector2.Max(max, vertex.Position);
        }
        return Area.Between(min, max);
    }

    internal void Move(Vector2 way)
    {
        foreach (ref var vertex in _vertices.AsSpan(0, QuadCount * 4)) vertex.Position += way;
    }

    /// <summary>Adds a piece with four corners to what is drawn in this frame, and gives the corners to fill in.</summary>
    public Span<DrawVertex> AddQuad(TexturePage texture, Area? clip = null, Blending blending = Blending.Normal)
    {
        if (_vertices.Length < (QuadCount + 1) * 4) Array.Resize(ref _vertices, _vertices.Length * 2);
        if (_runs.Count > 0 && _runs[^1] is var last && last.Texture == texture && last.Clip == clip && last.Blending == blending)
            _runs[^1] = last with { QuadCount = last.QuadCount + 1 };
        else _runs.Add(new DrawRun(texture, QuadCount, 1, clip, blending));
        return _vertices.AsSpan(QuadCount++ * 4, 4);
    }
}
