namespace Farmstead.Engine;

/// <summary>
/// Lets particles fly out of its object, in the level or on a canvas, where the same particles look the same.
/// </summary>
public sealed class ParticleSystem : Drawable, IAnimated
{
    /// <summary>How many fading pictures a trail consists of.</summary>
    private const int TrailPieces = 6;

    /// <summary>Whether the particles start whenever their object becomes active.</summary>
    [Authored] private bool _playsAtOnce = true;

    private readonly List<ParticleSystem> _family = [];
    private Particle[] _living = [];
    private float _time;
    private float _owed;

    /// <summary>Says which particles fly out, and how.</summary>
    [Authored] public Particles? Particles { get; set; }

    /// <summary>A picture in place of the one that the particles' config names.</summary>
    public Sprite? OwnArt { get; set; }

    /// <summary>Whether the particles go on while game time stands still.</summary>
    [Authored] public bool IsUnscaled { get; set; }

    /// <summary>The colour with which particles start; the colours over life multiply it.</summary>
    public Color StartColor { get; set; } = Color.White;

    /// <summary>The colours of which each particle gets one at its start, drawn by chance.</summary>
    public Gradient? StartColors { get; set; }

    /// <summary>The colour of all trails; none lets each trail have the colour of its particle.</summary>
    public Color? TrailColor { get; set; }

    /// <summary>Seconds for which new particles come.</summary>
    public float Duration => Particles?.Duration ?? 0;

    public int Max => Particles?.Max ?? 0;

    /// <summary>How many particles are alive.</summary>
    public int Count { get; private set; }

    /// <summary>Whether more will come.</summary>
    public bool IsPlaying { get; private set; }

    /// <summary>To be read and steered; in units of the screen, seen from the object that they fly out of.</summary>
    public Span<Particle> Living => _living.AsSpan(0, Count);

    private Sprite? Art => OwnArt ?? Particles?.Art;

    public override Area Bounds
    {
        get
        {
            if (Count == 0) return default;
            Vector2 min = _living[0].Position, max = min;
            foreach (ref readonly var particle in Living)
            {
                min = Vector2.Min(min, particle.Position);
                max = Vector2.Max(max, particle.Position);
                if (Particles!.Trail <= 0) continue;
                var tail = Behind(particle, Particles.Trail);
                min = Vector2.Min(min, tail);
                max = Vector2.Max(max, tail);
            }
            var size = Art?.Size ?? default;
            return Area.Between(min - size / 2, max + size / 2);
        }
    }

    /// <summary>Starts from the beginning, with all particle systems below. What flies already goes on.</summary>
    public void Play() => All(static system => system.Begin());

    /// <summary>Lets no more come and the living ones finish, also of all particle systems below.</summary>
    public void Stop() => All(static system => system.IsPlaying = false);

    /// <summary>Removes the living ones, also of all particle systems below.</summary>
    public void Clear() => All(static system => system.Count = 0);

    void IAnimated.Animate()
    {
        if (Particles is null || (!IsPlaying && Count == 0)) return;
        var delta = IsUnscaled ? Clock.UnscaledDelta : Clock.Delta;
        Move(delta);
        if (IsPlaying) GoOn(delta);
    }

    protected internal override void OnEnabled()
    {
        EngineHost.Current.Animations.Add(this);
        if (_playsAtOnce) Begin();
    }

    protected internal override void OnDisabled()
    {
        EngineHost.Current.Animations.Remove(this);
        IsPlaying = false;
        Count = 0;
    }

    protected internal override void Draw(Painter painter)
    {
        if (Particles is null || Art is not { } art) return;
        foreach (ref readonly var particle in Living)
        {
            var share = particle.Age / particle.Life;
            var size = Particles.Size.Evaluate(share);
            if (size <= 0) continue;
            var place = Matrix3x2.CreateScale(size);
            if (particle.Turn != 0) place *= Matrix3x2.CreateRotation(particle.Turn * MathF.PI / 180);
            var color = particle.Color * Particles.Colors.Evaluate(share) * Color;
            if (Particles.Trail > 0) DrawTrail(painter, art, place, particle, TrailColor is { } own ? own * Color : color);
            place.Translation = particle.Position;
            painter.Picture(art, place, color);
        }
    }

    /// <summary>Draws a trail from its end, where it is thinnest, up to the particle.</summary>
    private void DrawTrail(Painter painter, Sprite art, Matrix3x2 place, in Particle particle, Color color)
    {
        for (var piece = TrailPieces; piece > 0; piece--)
        {
            var strength = 1 - piece / (TrailPieces + 1f);
            var at = Matrix3x2.CreateScale(strength) * place;
            at.Translation = Behind(particle, Particles!.Trail * piece / TrailPieces);
            painter.Picture(art, at, color with { A = color.A * strength });
        }
    }

    /// <summary>Where a particle was so many seconds ago, apart from the wind; never before the point where it began.</summary>
    private Vector2 Behind(in Particle particle, float seconds)
    {
        seconds = Math.Min(seconds, particle.Age);
        var pull = Particles!.Gravity * ScreenMetrics.UnitsPerLevelUnit;
        return particle.Position - particle.Velocity * seconds + new Vector2(0, pull * seconds * seconds / 2);
    }

    private void All(Action<ParticleSystem> call)
    {
        Object.GetBelow(_family, includeInactive: true);
        foreach (var system in _family) call(system);
        _family.Clear();
    }

    private void Begin()
    {
        _time = 0;
        _owed = Particles?.Burst ?? 0;
        IsPlaying = Particles is not null;
        Emit();
    }

    private void GoOn(float delta)
    {
        _time += delta;
        _owed += Particles!.Rate * delta;
        if (_time >= Particles.Duration)
        {
            IsPlaying = Particles.Loop;
            _time = 0;
            if (IsPlaying) _owed += Particles.Burst;
        }
        Emit();
    }

    /// <summary>Sends out the particles that are due, as far as there is room.</summary>
    private void Emit()
    {
        if (Particles is null) return;
        if (_living.Length != Particles.Max) Array.Resize(ref _living, Particles.Max);
        for (; _owed >= 1; _owed--)
            if (Count < _living.Length) _living[Count++] = Particles.Make(StartColors, StartColor);
    }

    private void Move(float delta)
    {
        var pull = Particles!.Gravity * ScreenMetrics.UnitsPerLevelUnit * delta;
        var drift = Particles.Drift * ScreenMetrics.UnitsPerLevelUnit * delta;
        var place = Transform.Position.X;
        var left = 0;
        foreach (ref var particle in Living)
        {
            particle.Age += delta;
            if (particle.Age >= particle.Life) continue;
            particle.Velocity.Y += pull;
            particle.Position += particle.Velocity * delta;
            if (drift > 0) particle.Position.X += drift * Wind.GustAt(place + particle.Position.X / ScreenMetrics.UnitsPerLevelUnit);
            particle.Turn += particle.Spin * delta;
            _living[left++] = particle;
        }
        Count = left;
    }
}
