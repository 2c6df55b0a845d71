namespace Farmstead.Engine;

/// <summary>The source of the game's random numbers. With the same seed, a whole game repeats itself.</summary>
public sealed class RandomSource
{
#pragma warning disable RS0030 // the one place that makes them
    private readonly Random _random;

    internal RandomSource(int? seed) => _random = seed is { } value ? new Random(value) : new Random();
#pragma warning restore RS0030

    /// <summary>A random number from 0 to 1, both included, so that a chance of 1 always hits.</summary>
    public float Value => (float)(_random.NextInt64((1L << 24) + 1) / (double)(1L << 24));

    /// <summary>A random number from 0 to 1 without the 1, with all the digits of a double.</summary>
    public double Share => _random.NextDouble();

    /// <summary>A random decimal of a range with both ends included.</summary>
    public float Range(float min, float max) => min + (max - min) * Value;

    /// <summary>
    /// A random whole number of a range without the upper end; the lower end when the range is empty or reversed.
    /// </summary>
    public int Range(int min, int max) => max <= min ? min : _random.Next(min, max);

    /// <summary>A random point in the unit circle, all places alike.</summary>
    public Vector2 InCircle()
    {
        var (sin, cos) = MathF.SinCos(Range(0f, MathF.Tau));
        return new Vector2(cos, sin) * MathF.Sqrt(Value);
    }

    /// <summary>A random point in the unit sphere, all places alike.</summary>
    public Vector3 InSphere()
    {
        var z = Range(-1f, 1f);
        var (sin, cos) = MathF.SinCos(Range(0f, MathF.Tau));
        var ring = MathF.Sqrt(1 - z * z);
        return new Vector3(ring * cos, ring * sin, z) * MathF.Cbrt(Value);
    }

    public void Shuffle<T>(IList<T> items)
    {
        for (var i = items.Count - 1; i > 0; i--)
        {
            var other = Range(0, i + 1);
            (items[i], items[other]) = (items[other], items[i]);
        }
    }
}
