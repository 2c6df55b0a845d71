namespace Farmstead.Engine;

/// <summary>A number drawn by chance between two others, both included; one number stands for itself.</summary>
[Authored(Signed = true)]
public record struct Spread(float Min, float Max) : IPlainValue
{
    public bool TryRead(object value)
    {
        if (value is not double always) return false;
        Min = Max = (float)always;
        return true;
    }

    public readonly float Draw() => Draw(Chance);

    public readonly float Draw(RandomSource chance) => Min == Max ? Min : chance.Range(Min, Max);
}

/// <summary>Many small pictures that fly out of a point: sparks, dust, confetti. Lengths are those of the level.</summary>
public sealed class Particles : ConfigAsset, ILoaded
{
    /// <summary>The picture that each particle shows.</summary>
    [Authored] public Sprite? Art { get; private set; }

    /// <summary>How many particles fly out at the start.</summary>
    [Authored] public int Burst { get; private set; }

    /// <summary>How many particles follow in each second after the start.</summary>
    [Authored] public float Rate { get; private set; }

    /// <summary>Seconds for which new particles appear.</summary>
    [Authored] public float Duration { get; private set; } = 1;

    /// <summary>Whether the particles start again at the end, burst included, until they are stopped.</summary>
    [Authored] public bool Loop { get; private set; }

    /// <summary>Seconds that each particle lives.</summary>
    [Authored] private Spread _life = new(1, 1);

    /// <summary>How fast each particle flies out, in units a second.</summary>
    [Authored] private Spread _speed = new(1, 1);

    /// <summary>The way in which each particle flies out, in degrees: 0 to the right, 90 up.</summary>
    [Authored] private Spread _angle = new(0, 360);

    /// <summary>Degrees by which each particle turns in a second.</summary>
    [Authored] private Spread _spin;

    /// <summary>How much faster the particles rise in a second; below 0 they fall.</summary>
    [Authored(Signed = true)] public float Gravity { get; private set; }

    /// <summary>How fast a gust of wind takes them along, in units a second.</summary>
    [Authored] public float Drift { get; private set; }

    /// <summary>How many seconds of its way each particle draws behind it, fading; 0 for none.</summary>
    [Authored] public float Trail { get; private set; }

    /// <summary>The size of particles over their life (0 to 1), as a share of the picture's own size.</summary>
    [Authored] public Curve Size { get; private set; } = new(new CurveKey(0, 1));

    /// <summary>The colours of particles over their life, at equal distances.</summary>
    [Authored] private List<Color> _color = [];

    /// <summary>How many may live at once.</summary>
    [Authored] public int Max { get; private set; } = 100;

    /// <summary>
    /// Whether the particles draw from random numbers of their own: whenever they fly, a game with the same seed goes on alike.
    /// </summary>
    [Authored] private bool _hasOwnChance;

    public Gradient Colors { get; private set; } = new();

    public void OnLoaded() => Colors = _color.Count == 0 ? new Gradient() : new Gradient(_color);

    /// <summary>Makes a particle where all begin, in one of the given colours if there are any.</summary>
    internal Particle Make(Gradient? colors, Color color)
    {
        var chance = _hasOwnChance ? EngineHost.Current.ChanceOfLooks : Chance;
        var (sin, cos) = MathF.SinCos(_angle.Draw(chance) * MathF.PI / 180);
        var spin = _spin.Draw(chance);
        return new Particle
        {
            Velocity = new Vector2(cos, sin) * (_speed.Draw(chance) * ScreenMetrics.UnitsPerLevelUnit),
            Life = _life.Draw(chance),
            Spin = spin,
            Turn = spin == 0 ? 0 : chance.Range(0f, 360f),
            Color = colors?.Evaluate(chance.Value) ?? color,
        };
    }
}

/// <summary>One living particle. Lengths are units of the screen, seen from the particle's system.</summary>
public struct Particle
{
    public Vector2 Position;
    public Vector2 Velocity;
    public Color Color;

    /// <summary>Seconds since the particle flew out.</summary>
    public float Age;

    /// <summary>Seconds that the particle lives in all.</summary>
    public float Life;

    /// <summary>How far the particle is turned, in degrees.</summary>
    public float Turn;
    public float Spin;
}
