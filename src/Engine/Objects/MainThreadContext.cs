namespace Farmstead.Engine;

/// <summary>Brings the continuations of tasks back to the game's thread, once a frame.</summary>
internal sealed class MainThreadContext : SynchronizationContext
{
    private readonly Lock _lock = new();
    private List<(SendOrPostCallback Call, object? State)> _posted = [];
    private List<(SendOrPostCallback Call, object? State)> _running = [];

    public override void Post(SendOrPostCallback call, object? state)
    {
        lock (_lock) _posted.Add((call, state));
    }

    public override void Send(SendOrPostCallback call, object? state) =>
        throw new NotSupportedException("The game's thread waits for nobody: use Post.");

    /// <summary>Runs what was posted up to now; what is posted meanwhile runs in the next frame.</summary>
    public void Run()
    {
        lock (_lock) (_posted, _running) = (_running, _posted);
        foreach (var (call, state) in _running)
        {
            try
            {
                call(state);
            }
            catch (Exception exception)
            {
                Log.Error(exception, "A task's continuation");
            }
        }
        _running.Clear();
    }
}
