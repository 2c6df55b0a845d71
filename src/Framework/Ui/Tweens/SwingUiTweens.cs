namespace Farmstead.Ui;

/// <summary>Pushes something on a canvas and lets it spring back, the same way in both directions.</summary>
[Authored]
public sealed class AnchoredPunchUiTweenSettings : UiTweenSettings
{
    /// <summary>How far an animated object is pushed, and in which direction.</summary>
    public Vector2 PunchDirection { get; set; }

    /// <summary>How often an object that was pushed swings in a second.</summary>
    public int Vibrato { get; set; } = 10;

    /// <summary>How far an animated object that was pushed also swings to the other side, 0 to 1.</summary>
    public float Elasticity { get; set; } = 1;

    public override UiAnimationTweenBase TweenImplementation() => new AnchoredPunchUiAnimationTween(this);
}

public sealed class AnchoredPunchUiAnimationTween(AnchoredPunchUiTweenSettings settings) : UiAnimationTweenBase(settings)
{
    /// <summary>How far the push has moved the object at this moment.</summary>
    private Vector2 _push;

    public AnchoredPunchUiTweenSettings PunchSettings => settings;

    public override Tween? Animate(AnimationTargetValueType targetValueType, Action? callback = null)
    {
        if (Target?.Rectangle is not { } moved) return null;
        var punch = Tween.Punch(
            static () => Vector3.Zero,
            value => Push(moved, new Vector2(value.X, value.Y)),
            new Vector3(settings.PunchDirection, 0),
            settings.GetDuration(targetValueType),
            settings.Vibrato,
            settings.Elasticity);
        return Prepare(punch, targetValueType, callback);
    }

    public override void ForceSetTargetValue(AnimationTargetValueType targetValueType) { }

    /// <summary>Whoever is stopped in the middle of a push goes back: the next push would begin from there.</summary>
    protected override void StopImpl()
    {
        if (Target?.Rectangle is { } moved) Push(moved, Vector2.Zero);
    }

    private void Push(Rectangle moved, Vector2 push)
    {
        moved.AnchoredPosition += push - _push;
        _push = push;
    }
}

/// <summary>Pushes an object and lets it spring back, the same way in both directions.</summary>
[Authored]
public sealed class PositionPunchUiTweenSettings : UiTweenSettings
{
    /// <summary>How far an animation pushes the object, and where to.</summary>
    public Vector3 PunchDirection { get; set; }

    /// <summary>How often the object swings in a second.</summary>
    public int Vibrato { get; set; } = 10;

    /// <summary>How far the object swings to the other side, 0 to 1.</summary>
    public float Elasticity { get; set; } = 1;

    public override UiAnimationTweenBase TweenImplementation() => new PositionPunchUiAnimationTween(this);
}

public sealed class PositionPunchUiAnimationTween(PositionPunchUiTweenSettings settings) : UiAnimationTweenBase(settings)
{
    public PositionPunchUiTweenSettings PunchSettings => settings;

    public override Tween Animate(AnimationTargetValueType targetValueType, Action? callback = null)
    {
        var seconds = settings.GetDuration(targetValueType);
        var punch = Target!.Transform.Punch(settings.PunchDirection, seconds, settings.Vibrato, settings.Elasticity);
        return Prepare(punch, targetValueType, callback);
    }

    public override void ForceSetTargetValue(AnimationTargetValueType targetValueType) { }
}

/// <summary>
/// Shakes an object by turning it to and fro, ever weaker, in the same way whether the animation shows or hides something.
/// </summary>
[Authored]
public sealed class ShakeRotationUiTweenSettings : UiTweenSettings
{
    /// <summary>The angles in degrees at which an animated object begins to shake.</summary>
    public Vector3 StartRotation { get; set; }

    /// <summary>How far the animated object turns in its first swing, in degrees.</summary>
    [Authored(Signed = true)] public float Strength { get; set; } = 10;

    /// <summary>How many times a second the animation swings an object of the interface to and fro.</summary>
    public int Vibrato { get; set; } = 2;

    /// <summary>By how many degrees the direction of each swing may differ from that of the swing before, 0 to 180.</summary>
    public float Randomness { get; set; }

    public override UiAnimationTweenBase TweenImplementation() => new ShakeRotationUiAnimationTween(this);
}

public sealed class ShakeRotationUiAnimationTween(ShakeRotationUiTweenSettings settings) : UiAnimationTweenBase(settings)
{
    public override Tween Animate(AnimationTargetValueType targetValueType, Action? callback = null)
    {
        var seconds = settings.GetDuration(targetValueType);
        var strength = new Vector3(settings.Strength);
        var shake = Target!.Transform.ShakeRotation(strength, seconds, settings.Vibrato, settings.Randomness);
        return Prepare(shake, targetValueType, callback);
    }

    public override void ForceSetTargetValue(AnimationTargetValueType targetValueType)
    {
        if (targetValueType == AnimationTargetValueType.Start) Target!.Transform.LocalAngles = settings.StartRotation;
    }
}
