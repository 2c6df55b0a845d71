namespace Farmstead.Engine;

public static class ForgottenTasks
{
    /// <summary>
    /// Lets a task run on that nobody waits for. If the task fails the log says so at once; else the failure would be noticed
    /// only by the garbage collector.
    /// </summary>
    public static void Forget(this Task task) => _ = Watch(task);

    private static async Task Watch(Task task)
    {
        try
        {
            await task;
        }
        catch (OperationCanceledException)
        {
            // A cancelled task is no news for the log: the code that cancelled it knows.
        }
        catch (Exception exception)
        {
            Log.Error(exception, "A task that nobody waited for");
        }
    }
}
