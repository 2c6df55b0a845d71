namespace Farmstead.Engine;

/// <summary>One point of a curve. Slopes count only where they were given.</summary>
public readonly record struct CurveKey(float Time, float Value, float? SlopeIn = null, float? SlopeOut = null);

/// <summary>A value over any quantity: straight between its keys, held before the first and after the last.</summary>
public sealed class Curve
{
    /// <summary>Straight from 0,0 to 1,1.</summary>
    public Curve() : this(new CurveKey(0, 0), new CurveKey(1, 1)) { }

    public Curve(params IEnumerable<CurveKey> keys) => throw new NotImplementedException();

    public IReadOnlyList<CurveKey> Keys => throw new NotImplementedException();

    public float Evaluate(float time) => throw new NotImplementedException();

    /// <summary>Adds a key in order of time; one at an existing time is ignored.</summary>
    public void Add(CurveKey key) => throw new NotImplementedException();

    public void Replace(int index, CurveKey key) => throw new NotImplementedException();

    /// <summary>Gives a key the slope between its neighbours, by a weight of 0 to 1.</summary>
    public void Smooth(int index, float weight) => throw new NotImplementedException();

    public Curve Copy() => throw new NotImplementedException();
}
