namespace Farmstead.Engine;

/// <summary>Turns an object by degrees about three axes.</summary>
internal sealed class AngleTween(
    Func<Quaternion> get, Action<Quaternion> set, Vector3 degrees, float duration, RotateMode mode, bool relative)
    : ValueTween<Quaternion>(get, set, duration)
{
    private Vector3 _startAngles;
    private Quaternion _end;

    protected override Quaternion At(float share) => mode switch
    {
        _ when share == 0 => Start,
        RotateMode.WorldAxisAdd => Angles.ToRotation(degrees * share) * Start,
        RotateMode.LocalAxisAdd => Start * Angles.ToRotation(degrees * share),
        RotateMode.FastBeyond360 => Angles.ToRotation(_startAngles + (relative ? degrees : degrees - _startAngles) * share),
        _ => share == 1 ? _end : Quaternion.Slerp(Start, _end, share),
    };

    private protected override void ReadStart()
    {
        base.ReadStart();
        _startAngles = Angles.FromRotation(Start);
        _end = Angles.ToRotation(relative ? _startAngles + degrees : degrees);
    }
}

/// <summary>Which way an object turns to get to its new angles.</summary>
public enum RotateMode
{
    /// <summary>The object turns to its new angle by the shortest way.</summary>
    Fast,

    /// <summary>The object turns by all the degrees that are asked for, also full turns.</summary>
    FastBeyond360,

    /// <summary>The object turns by so many degrees more than at the start, about the world's axes.</summary>
    WorldAxisAdd,

    /// <summary>The degrees are added to the object's rotation at the start, about its own axes.</summary>
    LocalAxisAdd,
}
