using System.Runtime.CompilerServices;

namespace Farmstead.Core;

/// <summary>A pair of values of any two types, both of which may change.</summary>
[Authored]
public sealed class Pair<T1, T2> : ITuple
{
    public Pair() { }

    public Pair(T1 item1, T2 item2) => (Item1, Item2) = (item1, item2);

    public T1? Item1 { get; set; }

    public T2? Item2 { get; set; }

    public int Length => 2;

    public object? this[int index] => index switch
    {
        0 => Item1,
        1 => Item2,
        _ => throw new IndexOutOfRangeException($"A pair has no item {index}."),
    };

    public override string ToString() => $"({Item1}, {Item2})";
}
