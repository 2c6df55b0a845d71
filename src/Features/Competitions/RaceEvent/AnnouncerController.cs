using Farmstead.Core;

namespace Farmstead.Competitions;

/// <summary>
/// Watches a race for as long as it goes on, whatever the player looks at, and keeps the sentences that are still to be called
/// out.
/// </summary>
public sealed class AnnouncerController(IReadOnlyList<AnnouncerData> datas)
{
    private readonly List<AnnouncerCall> _queue = [];
    private readonly FollowPhase _race = new();

    /// <summary>What was called out last about the race: nobody is told the same in other words.</summary>
    private (AnnouncerData? Data, int? Number) _last;

    /// <summary>
    /// Raised when there is something to call out about the race, or a number in it has changed; or nothing any more, since
    /// the race is over.
    /// </summary>
    public event Action? OnChanged;

    /// <param name="race">The race that is announced; none when the last one is over.</param>
    public void SwitchActivity(Competition? race)
    {
        _race.StopFollowing();
        _queue.Clear();
        _last = default;
        if (race is not null)
        {
            foreach (var data in datas) data.Watch(race, _race, ShowAnnouncer);
            _race.Hear(race.Player.MemberData.CurrentProgress, () => OnChanged?.Invoke());
        }
        OnChanged?.Invoke();
    }

    /// <summary>The next sentence to call out about the race; none when nothing waits that is still so.</summary>
    public AnnouncerCall? Take()
    {
        _queue.RemoveAll(call => call.Number() is not { } number || _last == (call.Data, number));
        if (_queue.Count == 0) return null;
        var next = _queue[0];
        _queue.RemoveAt(0);
        _last = (next.Data, next.Number());
        return next;
    }

    /// <summary>
    /// Puts back a sentence of the race's announcer that was not seen for long enough: it is called out first the next time.
    /// </summary>
    public void PutBack(AnnouncerCall call)
    {
        _last = default;
        if (!_queue.Exists(waiting => waiting.Data == call.Data)) _queue.Insert(0, call);
    }

    /// <summary>Calls something out about the race. Each kind of call waits once at most.</summary>
    private void ShowAnnouncer(AnnouncerCall call)
    {
        _queue.RemoveAll(waiting => waiting.Data == call.Data);
        _queue.Add(call);
        OnChanged?.Invoke();
    }
}
