namespace Farmstead.Engine;

/// <summary>
/// Does lengthy work on the disk on another thread, one piece after the other, so that no frame waits for it. The end of the
/// host does.
/// </summary>
public sealed class DiskQueue
{
    private Task _last = Task.CompletedTask;

    /// <summary>Over when nothing is left to do, whether or not it all worked.</summary>
    public Task Idle => Task.WhenAny(_last);

    /// <summary>Ends, or fails, with the work. Where nobody waits for it, the work itself has to report what goes wrong.</summary>
    public Task Run(Action work) =>
        _last = _last.ContinueWith(_ => work(), CancellationToken.None, TaskContinuationOptions.None, TaskScheduler.Default);
}
