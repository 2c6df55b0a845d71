using Farmstead.Core;

namespace Farmstead.Ui;

/// <summary>The place of one animated element among several that play together.</summary>
[Authored]
public sealed class DynamicUiElementInfo
{
    public DynamicUiElement AnimationTween { get; set; } = null!;

    /// <summary>Seconds before this element's animation starts, besides the delay of all elements.</summary>
    public float Delay { get; set; }

    /// <summary>When the animation of this part of the interface starts, as seen from that of the part before.</summary>
    public TweenSequenceType SequenceType { get; set; } = TweenSequenceType.Parallel;

    /// <summary>How fast the animation of this part of the interface plays.</summary>
    public float TimeScale { get; set; } = 1;
}

/// <summary>How several animated elements of the interface play together.</summary>
[Authored]
public sealed class DynamicUiSequenceInfo
{
    /// <summary>
    /// Seconds before each element of an animation starts to appear. Lists write this to let their rows come one after the
    /// other.
    /// </summary>
    public float CommonDelay { get; set; }

    /// <summary>Seconds that each part of the interface waits before the animation begins that hides it.</summary>
    public float CommonHideDelay { get; set; }

    public List<DynamicUiElementInfo> ElementInfos { get; set; } = [];
}

/// <summary>Helpers that everything shares which plays animated elements of the interface.</summary>
public static class DynamicUiUtils
{
    /// <summary>How often an animation plays; 0 and 1 both mean once.</summary>
    public static int LoopsCount(int count) => count == 0 ? 1 : count;

    /// <summary>How fast an animation plays; a speed of 0 was left out, and means the normal one.</summary>
    public static float TimeScale(float scale) => MathUtils.IsEquals(scale, 0) ? 1 : scale;

    public static void Setup(List<DynamicUiElementInfo> infos)
    {
        foreach (var info in infos) info.AnimationTween.Setup();
    }

    public static void ForceSetTargetValue(DynamicUiSequenceInfo info, AnimationTargetValueType targetValueType)
    {
        foreach (var element in info.ElementInfos) element.AnimationTween.ForceSetTargetValue(targetValueType);
    }

    public static Sequence Animate(
        DynamicUiSequenceInfo info, AnimationTargetValueType targetValueType, bool isUnscaled, Action? callback)
    {
        var delay = targetValueType == AnimationTargetValueType.Target ? info.CommonDelay : info.CommonHideDelay;
        return Animate(info.ElementInfos, targetValueType, isUnscaled, delay, callback);
    }

    /// <summary>
    /// Animates several elements of the interface: puts all of them at their first values at once, and plays each when its turn
    /// comes.
    /// </summary>
    public static Sequence Animate(
        List<DynamicUiElementInfo> infos,
        AnimationTargetValueType targetValueType,
        bool isUnscaled,
        float commonDelay,
        Action? callback)
    {
        var sequence = Tween.Sequence().InRealTime(isUnscaled);
        var isShow = targetValueType == AnimationTargetValueType.Target;
        var first = isShow ? AnimationTargetValueType.Start : AnimationTargetValueType.Target;
        foreach (var info in infos)
        {
            var play = info.AnimationTween.StartAnimation(first, targetValueType)
                .WithDelay(info.Delay + commonDelay)
                .WithTimeScale(TimeScale(info.TimeScale));
            sequence.AddTween(play, info.SequenceType);
        }
        return callback is null ? sequence : sequence.OnComplete(callback);
    }

    /// <summary>Jumps to the end of the animations that these elements of the interface play by themselves.</summary>
    public static void Hide(List<DynamicUiElementInfo> infos)
    {
        foreach (var info in infos) info.AnimationTween.StopAnimating(true);
    }
}
