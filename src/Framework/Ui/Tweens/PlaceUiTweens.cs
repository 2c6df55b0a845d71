using Farmstead.Core;

namespace Farmstead.Ui;

/// <summary>Settings of an animation that leads from one object to another, wherever these are.</summary>
[Authored]
public abstract class PointUiTweenSettings : UiTweenSettings
{
    public Transform? StartPoint { get; set; }

    public Transform? EndPoint { get; set; }
}

public abstract class PointUiAnimationTween(PointUiTweenSettings settings) : UiAnimationTweenBase(settings)
{
    public override void ForceSetTargetValue(AnimationTargetValueType targetValueType)
    {
        if (PointOf(targetValueType) is { } point) ForceSetTargetValue(point);
    }

    protected abstract void ForceSetTargetValue(Transform point);

    protected Transform? PointOf(AnimationTargetValueType targetValueType) =>
        targetValueType == AnimationTargetValueType.Target ? settings.EndPoint : settings.StartPoint;
}

/// <summary>Moves an object from one object to another.</summary>
[Authored]
public sealed class PointMoveUiTweenSettings : PointUiTweenSettings
{
    public override UiAnimationTweenBase TweenImplementation() => new PointMoveUiAnimationTween(this);
}

public sealed class PointMoveUiAnimationTween(PointMoveUiTweenSettings settings) : PointUiAnimationTween(settings)
{
    public override Tween? Animate(AnimationTargetValueType targetValueType, Action? callback = null)
    {
        if (PointOf(targetValueType) is not { } point) return null;
        var move = Target!.Transform.MoveTo(point.Position, Settings.GetDuration(targetValueType));
        return Prepare(move, targetValueType, callback);
    }

    protected override void ForceSetTargetValue(Transform point) => Target!.Transform.Position = point.Position;
}

/// <summary>Moves an object away from where it is, in any direction. Each play moves it further.</summary>
[Authored]
public abstract class SpreadOutUiTweenSettings : UiTweenSettings
{
    /// <summary>How far an animation spreads objects out, at least and at most.</summary>
    public MinMaxFloat Radius { get; set; }

    /// <summary>The animation moves the spreading objects along these axes only.</summary>
    public VectorAxis AxisConstraint { get; set; } = VectorAxis.All;
}

public abstract class SpreadOutUiAnimationTween(SpreadOutUiTweenSettings settings) : UiAnimationTweenBase(settings)
{
    public SpreadOutUiTweenSettings SpreadOutSettings => settings;

    public override void ForceSetTargetValue(AnimationTargetValueType targetValueType) { }
}

/// <summary>An animation that moves something on a canvas away from where it is.</summary>
[Authored]
public sealed class AnchoredSpreadOutUiTweenSettings : SpreadOutUiTweenSettings
{
    public override UiAnimationTweenBase TweenImplementation() => new AnchoredSpreadOutUiAnimationTween(this);
}

public sealed class AnchoredSpreadOutUiAnimationTween(AnchoredSpreadOutUiTweenSettings settings)
    : SpreadOutUiAnimationTween(settings)
{
    public override Tween? Animate(AnimationTargetValueType targetValueType, Action? callback = null)
    {
        if (Target?.Rectangle is not { } moved) return null;
        var end = moved.AnchoredPosition + Chance.InCircle() * SpreadOutSettings.Radius.RandomValue;
        var move = moved.MoveAnchoredTo(end, Settings.GetDuration(targetValueType), SpreadOutSettings.AxisConstraint);
        return Prepare(move, targetValueType, callback);
    }
}
