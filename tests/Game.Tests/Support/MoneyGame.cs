using System.Globalization;
using Farmstead.Money;
using Farmstead.Outside;
using Farmstead.Rewards;

namespace Farmstead.Tests;

/// <summary>The real content without any level, and everything that the player owns. It writes down every change of money.</summary>
internal sealed class MoneyGame : IDisposable
{
    public static readonly ResourceChangeInfo Change = new("test");

    private readonly List<(string Name, double Value)> _changes = [];

    /// <param name="age">How long the calendar has moved on since the first game of a test.</param>
    /// <param name="zone">Hours by which the machine's own clock is ahead of universal time.</param>
    public MoneyGame(IDisk? disk = null, Action? prepare = null, TimeSpan age = default, double zone = 0)
    {
        Host = new TestHost(TestHost.GameContent, disk ?? new MemoryDisk(), zone);
        Host.Time.Advance(age);
        GuidsFile.Write(Host.Host.Disk, Host.Host.Content);
        OutsideServices.Current.Analytics.Clear();
        EventEar.Open(Hear);
        prepare?.Invoke();
        Host.LoadSaves();
    }

    public TestHost Host { get; }

    /// <summary>How far the calendar has moved on since the first game of a test.</summary>
    public TimeSpan Age => TimeSpan.FromTicks(Host.Time.GetTimestamp());

    /// <summary>All changes by the name of their event.</summary>
    public ILookup<string, double> Changes => _changes.ToLookup(c => c.Name, c => c.Value);

    public List<string> Events { get; } = [];

    /// <summary>Lets real and game time pass.</summary>
    public void Wait(double seconds)
    {
        for (; seconds > 1e-6; seconds--) Host.Step(1, Math.Min(seconds, 1));
    }

    /// <summary>Lets the calendar move on without playing all that time.</summary>
    public void Pass(TimeSpan time)
    {
        Host.Time.Advance(time);
        Wait(2);
    }

    public void Wait(Task task) => Host.Wait(task);

    public static RewardSO Reward(string name) => Content.Load<RewardSO>("Economy/Rewards/" + name)!;

    public void Dispose() => Host.Dispose();

    /// <summary>Closes the game and starts it again on the same disk.</summary>
    public MoneyGame Restart(MemoryDisk disk, TimeSpan absence = default)
    {
        var age = Age + absence;
        Close();
        return new MoneyGame(disk.Restart(), age: age);
    }

    /// <summary>As the window does when it is closed.</summary>
    public void Close()
    {
        Host.Host.Application.Quit();
        Dispose();
    }

    private void Hear(string eventName, IReadOnlyDictionary<string, object> parameters)
    {
        Events.Add(eventName);
        if (parameters.TryGetValue("value", out var value))
            _changes.Add((eventName, double.Parse((string)value, CultureInfo.InvariantCulture)));
    }
}
