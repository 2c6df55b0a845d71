namespace Farmstead.Engine;

/// <summary>
/// One value for drawing an object: a number, a colour or a vector in <see cref="Vector"/>, anything else as it is.
/// </summary>
public readonly record struct DrawValue(Vector4 Vector, object? Other = null)
{
    public float Number => Vector.X;

    public Color Color => new(Vector.X, Vector.Y, Vector.Z, Vector.W);

    public static implicit operator DrawValue(float number) => new(new Vector4(number));

    public static implicit operator DrawValue(Color color) => new(new Vector4(color.R, color.G, color.B, color.A));

    public static implicit operator DrawValue(Vector4 vector) => new(vector);
}

/// <summary>
/// The values with which an object is drawn, by name. Names become numbers once, so that a change in every frame costs little.
/// </summary>
public sealed class DrawValues
{
    private static readonly Dictionary<string, int> Ids = [];

    private readonly Dictionary<int, DrawValue> _values = [];

    public DrawValue this[int id]
    {
        set => _values[id] = value;
    }

    /// <summary>The number that stands for the name of a value; the same for the whole run.</summary>
    public static int IdOf(string name)
    {
        if (!Ids.TryGetValue(name, out var id)) Ids.Add(name, id = Ids.Count + 1);
        return id;
    }

    public bool TryGet(int id, out DrawValue value) => _values.TryGetValue(id, out value);

    public void Clear() => _values.Clear();

    public void CopyFrom(DrawValues source)
    {
        _values.Clear();
        foreach (var (id, value) in source._values) _values.Add(id, value);
    }
}
