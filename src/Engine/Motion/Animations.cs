namespace Farmstead.Engine;

/// <summary>Something that moves by itself after tweens and routines: animators, skeletons, particles.</summary>
internal interface IAnimated
{
    void Animate();
}

/// <summary>All that is animated in this frame, in the order in which it was enabled.</summary>
internal sealed class AnimationList
{
    private readonly List<IAnimated?> _animated = [];

    public void Add(IAnimated animated) => _animated.Add(animated);

    public void Remove(IAnimated animated)
    {
        var index = _animated.IndexOf(animated);
        if (index >= 0) _animated[index] = null;
    }

    public void Step()
    {
        var count = _animated.Count;
        for (var i = 0; i < count; i++)
        {
            // What was destroyed in this frame is still there until its end, without all of its parts.
            if (_animated[i] is not { } animated || !animated.Exists()) continue;
            try
            {
                animated.Animate();
            }
            catch (Exception exception)
            {
                Failures.Report(animated, exception, animated);
            }
        }
        _animated.RemoveAll(static a => a is null);
    }
}
