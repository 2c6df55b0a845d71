/*
 * Notes each lifecycle callback as the object's name and a word, in one list for all recorders of
 * a thread, so tests can compare the order across objects. A test may hang a reaction on a word to
 * act from inside that callback.
 */
namespace Farmstead.Engine.Tests.Objects;

/// <summary>Writes down every callback it gets.</summary>
internal class Recorder : Component
{
    [ThreadStatic] private static List<string>? _trace;

    /// <summary>Runs inside the callback of that name.</summary>
    public Dictionary<string, Action<Recorder>> Reactions { get; } = [];

    /// <summary>
    /// Made on first use, because an initializer on a thread-static field runs for one thread only.
    /// </summary>
    public static List<string> Trace => _trace ??= [];

    public static string[] Take()
    {
        var taken = Trace.ToArray();
        Trace.Clear();
        return taken;
    }

    protected internal override void OnCreated() => Write("created");

    protected internal override void OnEnabled() => Write("enabled");

    protected internal override void OnStarted() => Write("started");

    protected internal override void OnUpdate() => Write("update");

    protected internal override void OnLateUpdate() => Write("late");

    protected internal override void OnDisabled() => Write("disabled");

    protected internal override void OnDestroyed() => Write("destroyed");

    private void Write(string callback)
    {
        // Written before the reaction, so the entry stands ahead of what the reaction causes and
        // remains if it throws.
        Trace.Add($"{Name} {callback}");
        Reactions.GetValueOrDefault(callback)?.Invoke(this);
    }
}
