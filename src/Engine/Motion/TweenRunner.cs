namespace Farmstead.Engine;

/// <summary>Advances all tweens once a frame, in the order in which they were built.</summary>
public sealed class TweenRunner
{
    private readonly List<Tween> _tweens = [];

    /// <summary>The number of tweens that run, wait or are paused.</summary>
    public int Count => _tweens.Count(IsOwn);

    /// <summary>Kills all tweens that run on their own and bear a tag.</summary>
    public void Kill(object tag)
    {
        for (var i = 0; i < _tweens.Count; i++)
            if (IsOwn(_tweens[i]) && Equals(_tweens[i].Tag, tag)) _tweens[i].Kill();
    }

    /// <summary>Completes all tweens that run on their own and bear a tag.</summary>
    public void Complete(object tag)
    {
        // Tweens that are built by the callbacks of completed ones are not completed along with them.
        var count = _tweens.Count;
        for (var i = 0; i < count; i++)
            if (IsOwn(_tweens[i]) && Equals(_tweens[i].Tag, tag)) _tweens[i].Complete();
    }

    public void KillAll()
    {
        foreach (var tween in _tweens)
            if (IsOwn(tween)) tween.Kill();
    }

    internal void Add(Tween tween)
    {
        if (tween.IsListed) return;
        tween.IsListed = true;
        _tweens.Add(tween);
    }

    internal void Step()
    {
        var clock = Clock;
        var count = _tweens.Count;
        for (var i = 0; i < count; i++)
            if (IsOwn(_tweens[i])) _tweens[i].Step(clock);
        _tweens.RemoveAll(static tween => !(tween.IsListed = IsOwn(tween)));
    }

    private static bool IsOwn(Tween tween) => tween is { IsAlive: true, Owner: null };
}
