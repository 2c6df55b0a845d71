namespace Farmstead.Engine;

/// <summary>
/// Does lengthy work on the disk on another thread, one piece after the other, so that no frame waits for it. Only the end of
/// the game does.
/// </summary>
public sealed class DiskQueue
{
    private Task _last = Task.CompletedTask;

    /// <summary>A task that is over when the disk has nothing left to do, whether or not all of its work succeeded.</summary>
    public Task Idle => Task.WhenAny(_last);

    /// <summary>
    /// Runs some work on the disk. The task ends with the work and never fails, so that nobody has to wait for it: the log
    /// tells what went wrong.
    /// </summary>
    public Task Run(Action work) => RunOrFail(() =>
    {
        try
        {
            work();
        }
        catch (Exception failure)
        {
            Log.Error(failure, "Work on the disk");
        }
    });

    /// <summary>
    /// Runs some work on the disk. The task ends, or fails, with the work: the caller waits, and says what the failure means.
    /// </summary>
    public Task RunOrFail(Action work)
    {
        // Whoever waits for a job in the disk queue hears of its end before the queue counts as idle.
        var all = new Task(work);
        _last = _last.ContinueWith(
            _ => all.RunSynchronously(TaskScheduler.Default),
                CancellationToken.None, TaskContinuationOptions.None, TaskScheduler.Default);
        return all;
    }
}
