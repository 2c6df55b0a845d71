using Farmstead.Core;

namespace Farmstead.Rewards;

/// <summary>Draws the particles of an effect to a place, where they land.</summary>
public sealed class ParticleHoming : Component
{
    /// <summary>What the particles are drawn to; left out, the object itself.</summary>
    [Authored] private Transform? _target;

    /// <summary>How hard the particles are drawn to their target.</summary>
    [Authored] private float _speed = 150;

    /// <summary>How fast the particles are at most, in units a second.</summary>
    [Authored] private float _maxSpeed = 1200;

    /// <summary>How slowly the particles turn towards their target: the higher, the more slowly.</summary>
    [Authored] private float _homingDelay = 10;

    /// <summary>The least pull, also near the place.</summary>
    [Authored] private float _minVelocity;

    [Authored(Own = true)] private ParticleSystem _system = null!;

    /// <summary>Raised when a particle has landed.</summary>
    public event Action<ParticleHoming>? OnCollide;

    /// <summary>Raised when the last particle is gone.</summary>
    public event Action<ParticleHoming>? OnParticlesEmpty;

    /// <summary>Raised when fewer particles are still on their way than in the last frame.</summary>
    public event Action<ParticleHoming>? OnParticlesDecrease;

    public Transform? Target
    {
        get => _target;
        set => _target = value;
    }

    public int AliveParticles { get; private set; }

    protected override void OnStarted() => _target ??= Transform;

    protected override void OnLateUpdate()
    {
        CountLiving(_system.Count);
        if (_target is null || AliveParticles == 0) return;
        var place = Transform.PointToLocal(_target.Position);
        var target = new Vector2(place.X, place.Y);
        foreach (ref var particle in _system.Living) Steer(ref particle, target);
    }

    /// <summary>Counts the particles that still flew as landed: they will not come back.</summary>
    protected override void OnDisabled() => CountLiving(0);

    /// <summary>Turns the flight of a particle some of the way towards another direction and speed.</summary>
    private static Vector2 Turn(Vector2 from, Vector2 to, float share)
    {
        if (from.Direction() == default || to.Direction() == default) return Vector2.Lerp(from, to, share);
        var angle = MathF.Atan2((from.X * to.Y) - (from.Y * to.X), Vector2.Dot(from, to)) * share;
        return Vector2.Transform(from.Direction(), Matrix3x2.CreateRotation(angle))
            * float.Lerp(from.Length(), to.Length(), share);
    }

    private void CountLiving(int count)
    {
        var before = AliveParticles;
        AliveParticles = count;
        if (count < before) OnParticlesDecrease?.Invoke(this);
        if (count == 0 && before > 0) OnParticlesEmpty?.Invoke(this);
    }

    private void Steer(ref Particle particle, Vector2 target)
    {
        var way = target - particle.Position;
        if (way.Length() <= particle.Velocity.Length() * Clock.Delta)
        {
            particle.Age = particle.Life;
            OnCollide?.Invoke(this);
            return;
        }
        var distance = target.LengthSquared() + 0.001f;
        var pull = MathF.Abs(distance - way.LengthSquared())
            * (Vector2.Dot(particle.Velocity.Direction(), way.Direction()) + 1.001f);
        pull = Math.Max(pull, _minVelocity) * _speed * 0.01f;
        var share = Math.Clamp(Clock.Delta / (_homingDelay + 0.0001f) * 100, 0, 1);
        var velocity = Turn(particle.Velocity, particle.Velocity + (way * pull), share);
        particle.Velocity = velocity.Length() > _maxSpeed ? velocity.Direction() * _maxSpeed : velocity;
    }
}
