namespace Farmstead.Levels;

/// <summary>
/// A piece of a thing that breaks: flies up in a bow, falls to the ground, hops once or twice and lies there.
/// </summary>
public sealed class Fragment : Component
{
    /// <summary>A piece that is slower than this does not hop again.</summary>
    private const float SlowestHop = 1;

    /// <summary>How fast the piece falls, in units of the level in a second, after one second.</summary>
    [Authored(Signed = true)] private float _gravity = 22;

    /// <summary>The share of its speed that the piece keeps after it has touched the ground.</summary>
    [Authored] private float _bounce = 0.4f;

    /// <summary>The height at which the piece comes to lie, above or below the foot of the whole thing.</summary>
    [Authored(Signed = true)] private float _ground;

    private Vector3 _velocity;
    private float _spin;

    /// <summary>Whether the piece stays where it is, whatever pulls at it.</summary>
    public bool IsKinematic { get; set; } = true;

    /// <param name="velocity">How fast the piece flies off, in units of the level in a second.</param>
    /// <param name="spin">How fast the piece turns, in degrees in a second.</param>
    public void AddForce(Vector3 velocity, float spin)
    {
        IsKinematic = false;
        _velocity += velocity;
        _spin += spin;
    }

    protected override void OnUpdate()
    {
        if (IsKinematic) return;
        var time = Clock.Delta;
        _velocity.Y -= _gravity * time;
        var position = Transform.LocalPosition + _velocity * time;
        Transform.Turn(new Vector3(0, 0, _spin * time));
        if (position.Y <= _ground && _velocity.Y < 0) Land(ref position);
        Transform.LocalPosition = position;
    }

    private void Land(ref Vector3 position)
    {
        position.Y = _ground;
        IsKinematic = -_velocity.Y * _bounce < SlowestHop;
        _velocity = IsKinematic ? Vector3.Zero : new Vector3(_velocity.X, -_velocity.Y, 0) * _bounce;
        _spin *= _bounce;
    }
}
