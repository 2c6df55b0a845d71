using Farmstead.Core;

namespace Farmstead.Ui;

/// <summary>Which end of an object's move, the start or the end, is the place where the object already is.</summary>
[Flags]
public enum KeepUiTweenValueType
{
    None = 0,
    Start = 1,
    End = 2,
}

/// <summary>Moves an object from one place to another.</summary>
[Authored]
public abstract class MoveUiTweenSettings : UiTweenSettings
{
    public Vector3 StartValue { get; set; }

    public Vector3 EndValue { get; set; }

    /// <summary>
    /// Whether the object's present place is taken as the start or the end of its move, anew before each play of the animation.
    /// </summary>
    public KeepUiTweenValueType KeepValueType { get; set; }

    /// <summary>The axes along which the animated object is moved; on the others it stays.</summary>
    public VectorAxis AxisConstraint { get; set; } = VectorAxis.All;

    /// <summary>Names what this animation adds to an object's movement, where several owners move the object at once.</summary>
    public string ComplexKey { get; set; } = "";
}

public abstract class MoveUiAnimationTween(MoveUiTweenSettings settings) : UiAnimationTweenBase(settings)
{
    public MoveUiTweenSettings MoveUiSettings => settings;

    public SceneObject? AnimateObject => Target;

    public bool HasComplex => Complex is not null;

    protected ComplexTransform? Complex { get; private set; }

    protected virtual bool IsBound => Target is not null;

    public override Tween? Animate(AnimationTargetValueType targetValueType, Action? callback = null) =>
        IsBound ? AnimateImpl(targetValueType, callback) : null;

    public override void ForceSetTargetValue(AnimationTargetValueType targetValueType)
    {
        if (!IsBound) return;
        KeepValues(settings.KeepValueType);
        var target = GetTargetValueByType(targetValueType);
        ForceSetPosition(VectorUtills.CorrectAxis(target, settings.AxisConstraint, GetPosition()));
    }

    protected abstract Vector3 GetPosition();

    protected abstract void ForceSetPosition(Vector3 position);

    protected virtual Tween AnimateImpl(AnimationTargetValueType targetValueType, Action? callback)
    {
        // The place that the object moves to was read before the object was put at its start, so only the start is read now.
        KeepValues(
            settings.KeepValueType
                & (targetValueType == AnimationTargetValueType.Start ? KeepUiTweenValueType.End : KeepUiTweenValueType.Start));
        var target = GetTargetValueByType(targetValueType);
        var seconds = settings.GetDuration(targetValueType);
        var move = Tween.To(GetPosition, ForceSetPosition, target, seconds, settings.AxisConstraint);
        return Prepare(move, targetValueType, callback);
    }

    protected override void SetTargetImpl(SceneObject target) => Complex = target.Get<ComplexTransform>();

    private void KeepValues(KeepUiTweenValueType kept)
    {
        if (kept.HasFlag(KeepUiTweenValueType.Start)) settings.StartValue = GetPosition();
        if (kept.HasFlag(KeepUiTweenValueType.End)) settings.EndValue = GetPosition();
    }

    private Vector3 GetTargetValueByType(AnimationTargetValueType targetValueType) =>
        targetValueType == AnimationTargetValueType.Start ? settings.StartValue : settings.EndValue;
}

/// <summary>An animation that moves something on a canvas, measured from its anchors.</summary>
[Authored]
public sealed class AnchoredMoveUiTweenSettings : MoveUiTweenSettings
{
    public override UiAnimationTweenBase TweenImplementation() => new AnchoredMoveUiAnimationTween(this);
}

public sealed class AnchoredMoveUiAnimationTween(AnchoredMoveUiTweenSettings settings) : MoveUiAnimationTween(settings)
{
    protected override bool IsBound => Target?.Rectangle is not null;

    protected override Vector3 GetPosition() => new(Target!.Rectangle!.AnchoredPosition, 0);

    protected override void ForceSetPosition(Vector3 position) =>
        Target!.Rectangle!.AnchoredPosition = new Vector2(position.X, position.Y);
}

/// <summary>Settings of a tween that moves an object, measured from its parent.</summary>
[Authored]
public sealed class LocalMoveUiTweenSettings : MoveUiTweenSettings
{
    public override UiAnimationTweenBase TweenImplementation() => new LocalMoveUiAnimationTween(this);
}

public sealed class LocalMoveUiAnimationTween(LocalMoveUiTweenSettings settings) : MoveUiAnimationTween(settings)
{
    protected override Vector3 GetPosition() => Target!.Transform.LocalPosition;

    protected override void ForceSetPosition(Vector3 position) => Target!.Transform.LocalPosition = position;
}

/// <summary>Moves an object between places of the world.</summary>
[Authored]
public class WorldMoveUiTweenSettings : MoveUiTweenSettings
{
    public override UiAnimationTweenBase TweenImplementation() => new WorldMoveUiAnimationTween(this);
}

public class WorldMoveUiAnimationTween(MoveUiTweenSettings settings) : MoveUiAnimationTween(settings)
{
    protected override Vector3 GetPosition() =>
        Complex?.Positions.GetValue(MoveUiSettings.ComplexKey) ?? Target!.Transform.Position;

    protected override void ForceSetPosition(Vector3 position)
    {
        if (Complex is not null) Complex.Positions.SetValue(MoveUiSettings.ComplexKey, position);
        else Target!.Transform.Position = position;
    }
}

/// <summary>
/// An animation that throws an object in a bow from one place of the world to another, and takes it back the same way when it
/// hides.
/// </summary>
[Authored]
public sealed class BezierMoveWorldUiTweenSettings : MoveUiTweenSettings
{
    /// <summary>Where the middle of an object's curved path lies between its start and its end, 0 to 1.</summary>
    public float MiddlePointRatio { get; set; } = 0.5f;

    /// <summary>How many points make up the curved path on which the object moves.</summary>
    public int PointsAmount { get; set; } = 20;

    /// <summary>How high the middle of the object's curved path is when the animation shows it.</summary>
    public BezierDataHeightInfo HeightInfoShow { get; set; } = BezierDataHeightInfo.Default;

    /// <summary>How high the middle of the object's curved path is when the animation hides it.</summary>
    public BezierDataHeightInfo HeightInfoHide { get; set; } = BezierDataHeightInfo.Default;

    public override UiAnimationTweenBase TweenImplementation() => new BezierMoveWorldUiAnimationTween(this);
}

public sealed class BezierMoveWorldUiAnimationTween(BezierMoveWorldUiTweenSettings settings) : WorldMoveUiAnimationTween(settings)
{
    protected override Tween AnimateImpl(AnimationTargetValueType targetValueType, Action? callback)
    {
        var isShow = targetValueType == AnimationTargetValueType.Target;
        var middle = Vector3.Lerp(settings.StartValue, settings.EndValue, settings.MiddlePointRatio);
        var bow = isShow
            ? new BezierDataInfo(settings.StartValue, middle, settings.EndValue, settings.PointsAmount)
            : new BezierDataInfo(settings.EndValue, middle, settings.StartValue, settings.PointsAmount);
        bow.ApplyHeight(isShow ? settings.HeightInfoShow : settings.HeightInfoHide);
        var path = new MotionPath(BezierUtils.GetPoints(bow));
        var flight = Tween.Along(GetPosition, ForceSetPosition, path, settings.GetDuration(targetValueType));
        return Prepare(flight, targetValueType, callback);
    }
}
