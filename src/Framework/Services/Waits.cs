namespace Farmstead.Services;

/// <summary>Waits until everything in a list of waits is over.</summary>
public sealed class WaitAll(IReadOnlyList<IWait> yields) : IWait
{
    public bool IsOver
    {
        get
        {
            foreach (var wait in yields)
                if (!wait.IsOver) return false;
            return true;
        }
    }
}

/// <summary>A wait that lasts until somebody says that it is over; can be used again.</summary>
public sealed class WaitForComplete : IWait
{
    public bool IsOver { get; private set; }

    public void Complete() => IsOver = true;

    public void Reset() => IsOver = false;

    public void SetDefaults() => IsOver = false;
}

/// <summary>Waits until a background task has ended, even if it has failed.</summary>
public sealed class WaitForTask(Task task) : IWait
{
    public bool IsOver => task.IsCompleted;
}
