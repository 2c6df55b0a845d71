using Farmstead.Core;

namespace Farmstead.Competitions;

/// <summary>
/// Watches a race for as long as it goes on, whatever the player looks at, and keeps what is still to be called out.
/// </summary>
public sealed class AnnouncerController(IReadOnlyList<AnnouncerData> datas)
{
    private readonly List<(AnnouncerData Data, int Number)> _queue = [];
    private readonly FollowPhase _race = new();

    /// <summary>There is something to call out; or nothing any more, since the race is over.</summary>
    public event Action? OnChanged;

    public bool IsEmpty => _queue.Count == 0;

    /// <param name="race">None when the last one is over.</param>
    public void SwitchActivity(Competition? race)
    {
        _race.StopFollowing();
        _queue.Clear();
        if (race is not null)
            foreach (var data in datas) data.Watch(race, _race, Call);
        OnChanged?.Invoke();
    }

    /// <summary>The next call, with the number that it names.</summary>
    public (string Text, int Number) Take()
    {
        var (data, number) = _queue[0];
        _queue.RemoveAt(0);
        return (data.RandomText, number);
    }

    /// <summary>Each kind waits once at most, with its newest number.</summary>
    private void Call(AnnouncerData data, int number)
    {
        _queue.RemoveAll(waiting => waiting.Data == data);
        _queue.Add((data, number));
        OnChanged?.Invoke();
    }
}
