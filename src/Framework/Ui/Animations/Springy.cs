namespace Farmstead.Ui;

/// <summary>
/// Lets an object swell at a push and spring back to its full size. A quick row of pushes keeps one move going and never starts
/// it anew.
/// </summary>
public sealed class Springy : Component
{
    /// <summary>The share of a spring's swing that is lost on the way.</summary>
    private const float Damping = 0.35f;

    /// <summary>The speed with which an animated spring starts, so that it goes from rest just as far as it reaches.</summary>
    private const float Push = 1.57f;

    /// <summary>The share of a springy object's reach below which nobody sees the object move.</summary>
    private const float Rest = 0.01f;

    private static readonly float Slowing = MathF.Sqrt(1 - Damping * Damping);

    /// <summary>How much larger a push makes the springy object, across and upwards, as a share of its size.</summary>
    [Authored] private Vector2 _reach = new(0.2f, 0.2f);

    /// <summary>The number of the spring's swings in a second.</summary>
    [Authored] private float _swings = 3;

    private float _place;
    private float _speed;

    /// <summary>How fast an animated spring swings, in radians a second.</summary>
    private float Turning => _swings * MathF.Tau;

    public void Swell()
    {
        // The larger a springy object already is, the less a push adds: many pushes in a row never blow it up.
        _speed = Math.Max(_speed, Push * Turning * (1 - _place));
        Enabled = true;
    }

    protected override void OnUpdate()
    {
        Swing(Clock.UnscaledDelta);
        if (Math.Abs(_place) < Rest && Math.Abs(_speed) < Rest * Turning) Enabled = false;
        else Transform.LocalScale = new Vector3(Vector2.One + _reach * _place, 1);
    }

    protected override void OnDisabled()
    {
        (_place, _speed) = (0, 0);
        Transform.LocalScale = Vector3.One;
    }

    /// <summary>
    /// Works out exactly how a hopping object has moved after any time, so that a slow frame cannot throw it off.
    /// </summary>
    private void Swing(float seconds)
    {
        var (loss, turning) = (Damping * Turning, Slowing * Turning);
        var (sin, cos) = MathF.SinCos(turning * seconds);
        var left = MathF.Exp(-loss * seconds);
        var drive = (_speed + loss * _place) / turning;
        (_place, _speed) = (left * (_place * cos + drive * sin), left * (_speed * cos - (_place * turning + loss * drive) * sin));
    }
}
