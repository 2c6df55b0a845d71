using Farmstead.Core;

namespace Farmstead.Economy;

/// <summary>Lets something in the level swell for a moment when it is tapped.</summary>
internal sealed class ClickTween
{
    private readonly Tween _tween;

    public ClickTween(Transform target, TweenInfo info)
    {
        _tween = Tween.To(() => target.LocalScale, scale => target.LocalScale = scale, new Vector3(info.Value), info.Duration)
            .WithEase(info.Curve).WithTag(target.Object);
        _tween.Pause();
    }

    /// <summary>
    /// Plays the swelling of the tapped thing from the beginning, and from the size that it had before the first time.
    /// </summary>
    public void Play() => _tween.Restart();

    public void Kill() => _tween.Kill();
}
