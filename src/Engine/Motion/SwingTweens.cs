namespace Farmstead.Engine;

/// <summary>A tween that swings a value about where it was and ends exactly there.</summary>
internal abstract class SwingTween : ValueTween<Vector3>
{
    protected SwingTween(Func<Vector3> get, Action<Vector3> set, float duration, int vibrato) : base(get, set, duration)
    {
        Swings = Math.Max(2, (int)(vibrato * duration));
        Ease = Ease.Linear;
    }

    /// <summary>How often an animated value swings to one side or the other; the last swing leads it home.</summary>
    protected int Swings { get; }

    protected sealed override Vector3 At(float share)
    {
        if (share is <= 0 or >= 1) return Start;
        var place = share * Swings;
        var swing = (int)place;
        return Start + Peak(swing) * (MathF.Sin((place - swing) * MathF.PI) * (1 - share));
    }

    /// <summary>
    /// How far something that an animation swings to and fro would get with one swing if the swinging did not fade.
    /// </summary>
    protected abstract Vector3 Peak(int swing);
}

internal sealed class PunchTween(
    Func<Vector3> get, Action<Vector3> set, Vector3 push, float duration, int vibrato, float elasticity)
    : SwingTween(get, set, duration, vibrato)
{
    protected override Vector3 Peak(int swing) => swing % 2 == 0 ? push : -push * elasticity;
}

internal sealed class ShakeTween : SwingTween
{
    private readonly Vector3 _strength;
    private readonly float _randomness;
    private readonly Vector3[] _peaks;

    public ShakeTween(Func<Vector3> get, Action<Vector3> set, Vector3 strength, float duration, int vibrato, float randomness)
        : base(get, set, duration, vibrato)
    {
        _strength = strength;
        _randomness = randomness / 180;
        _peaks = new Vector3[Swings];
    }

    protected override Vector3 Peak(int swing) => _peaks[swing];

    private protected override void ReadStart()
    {
        base.ReadStart();
        var side = Chance.Value < 0.5f ? -1 : 1;
        for (var i = 0; i < _peaks.Length; i++)
        {
            _peaks[i] = _strength * Vector3.Lerp(new Vector3(side), Chance.InSphere() * MathF.Sqrt(3), _randomness);
            side = -side;
        }
    }
}
