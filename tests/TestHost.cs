using System.Reflection;
using System.Runtime.CompilerServices;

namespace Farmstead.Tests;

/// <summary>
/// Tests that need a running game share singletons and therefore run one after another; and alone, since some of them look at
/// the memory and the log of the whole process.
/// </summary>
[CollectionDefinition(Name, DisableParallelization = true)]
public sealed class RunningGame
{
    public const string Name = "running game";
}

/// <summary>A silent game without a window that a test steps by hand. Logged errors fail the test unless it takes them.</summary>
public sealed class TestHost : IDisposable
{
    // All assemblies that lie beside the tests, whether anybody has used them yet or not.
    private static readonly Assembly[] Assemblies = [.. Directory.GetFiles(AppContext.BaseDirectory, "Farmstead*.dll").OrderDescending(StringComparer.OrdinalIgnoreCase).Select(Assembly.LoadFrom)];

    private readonly string _folder = Directory.CreateTempSubdirectory("farmstead-test-").FullName;
    private readonly List<string> _errors = [];

    /// <summary>The game's own content, as it lies in the repository.</summary>
    public static string GameContent
    {
        get
        {
            var folder = new DirectoryInfo(AppContext.BaseDirectory);
            while (!Directory.Exists(Path.Combine(folder.FullName, "content", "Scenes"))) folder = folder.Parent!;
            return Path.Combine(folder.FullName, "content");
        }
    }

    /// <param name="disk">Holds the player's files; it outlives the game, so that the next one finds them.</param>
    /// <param name="zone">Hours by which the machine's own clock is ahead of universal time.</param>
    /// <param name="platform">Left out, a machine that opens nothing.</param>
    public TestHost(string? contentFolder = null, IDisk? disk = null, double zone = 0, IPlatform? platform = null)
    {
        Time = new SteppedTime(new DateTimeOffset(2026, 5, 4, 10, 0, 0, TimeSpan.Zero).ToOffset(TimeSpan.FromHours(zone)));
        Log.ErrorReported += OnErrorReported;
        Host = new EngineHost(new HostSettings
        {
            ContentFolder = contentFolder ?? _folder,
            DataFolder = _folder,
            Disk = disk,
            Time = Time,
            Assemblies = Assemblies,
            Seed = 1,
            Platform = platform ?? new NoPlatform(),
        });
    }

    public EngineHost Host { get; }

    /// <summary>The calendar, which moves with the frames; advance it to let a night pass.</summary>
    public SteppedTime Time { get; }

    /// <summary>Steps so many frames of the same length, each as long as the disk needs.</summary>
    public void Step(int frames = 1, double delta = 0.1)
    {
        for (var i = 0; i < frames; i++)
        {
            Host.WaitForDisks();
            Time.Advance(TimeSpan.FromSeconds(delta));
            Host.Step(delta);
        }
    }

    /// <summary>
    /// Steps frames of the same length until it is so. After ten minutes of the game the test fails and says what never came.
    /// </summary>
    public void StepUntil(Func<bool> condition, double delta = 0.1, [CallerArgumentExpression(nameof(condition))] string what = "")
    {
        for (var time = 0.0; !condition(); time += delta)
        {
            Assert.True(time < 600, $"This never came: {what}");
            Step(1, delta);
        }
    }

    /// <summary>Steps until a task is done, for ten seconds at most.</summary>
    public void Wait(Task task)
    {
        for (var i = 0; i < 100 && !task.IsCompleted; i++) Step();
        Assert.True(task.IsCompleted, "The task is not done after ten seconds.");
        task.GetAwaiter().GetResult();
    }

    /// <summary>The errors so far, which then count as expected.</summary>
    public string[] TakeErrors()
    {
        var taken = _errors.ToArray();
        _errors.Clear();
        return taken;
    }

    public void Dispose()
    {
        Host.Dispose();
        Log.ErrorReported -= OnErrorReported;
        Directory.Delete(_folder, recursive: true);
        Assert.True(_errors.Count == 0, string.Join('\n', _errors));
    }

    /// <summary>
    /// What the collector finds may have been left behind by any earlier test, or by the runtime's own connections: it comes at
    /// any time, in whichever game runs then.
    /// </summary>
    private void OnErrorReported(string error)
    {
        if (!error.StartsWith("A task that nobody waited for: System.AggregateException", StringComparison.Ordinal)) _errors.Add(error);
    }
}

public static class Memory
{
    /// <summary>
    /// What the work allocates on this thread, in bytes. The least of several times: a collection in between counts what is left
    /// of the thread's buffer, too.
    /// </summary>
    public static long AllocatedBy(Action work)
    {
        var least = long.MaxValue;
        for (var time = 0; time < 5; time++)
        {
            var before = GC.GetAllocatedBytesForCurrentThread();
            work();
            least = Math.Min(least, GC.GetAllocatedBytesForCurrentThread() - before);
        }
        return least;
    }
}
