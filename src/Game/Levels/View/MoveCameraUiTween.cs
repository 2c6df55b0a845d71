using Farmstead.Ui;

namespace Farmstead.Levels;

/// <summary>The settings of an animation that moves the view over the level from one place to another.</summary>
[Authored]
public sealed class MoveCameraUiTweenSettings : UiTweenSettings
{
    public Vector3 StartPosition { get; set; }

    public Vector3 TargetPosition { get; set; }

    public override UiAnimationTweenBase TweenImplementation() => new MoveCameraUiAnimationTween(this);
}

/// <summary>
/// An animation that scrolls the level's screen, whatever object it is played on; does nothing where there is no level.
/// </summary>
public sealed class MoveCameraUiAnimationTween(MoveCameraUiTweenSettings settings) : UiAnimationTweenBase(settings)
{
    private static LevelScreen? Screen => LocalGameManager.Instance.CurrentScreen;

    /// <summary>Moves the view over the level from one end of the animation's way to the other, wherever the view is.</summary>
    public override Tween? Animate(AnimationTargetValueType targetValueType, Action? callback = null)
    {
        if (Screen is not { } screen) return null;
        var (from, to) = (settings.StartPosition, settings.TargetPosition);
        if (targetValueType != AnimationTargetValueType.Target) (from, to) = (to, from);
        var move = Tween.To(() => from, screen.FocusAtGamePointForce, to, settings.Duration);
        return Prepare(move, targetValueType, callback);
    }

    public override void ForceSetTargetValue(AnimationTargetValueType targetValueType) => Screen?.FocusAtGamePointForce(
        targetValueType == AnimationTargetValueType.Target ? settings.TargetPosition : settings.StartPosition);
}
