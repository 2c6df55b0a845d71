using System.Runtime.CompilerServices;

namespace Farmstead.Engine;

/// <summary>
/// An event that happens once and can be awaited. Whoever waits goes on in the frame's task step, never inside the call that
/// sets the signal.
/// </summary>
public sealed class Signal<T>
{
#pragma warning disable RS0030 // the one place that gives it the right option
    private readonly TaskCompletionSource<T> _source = new(TaskCreationOptions.RunContinuationsAsynchronously);
#pragma warning restore RS0030

    public Task<T> Task => _source.Task;

    public void Set(T result) => _source.TrySetResult(result);

    public void Cancel() => _source.TrySetCanceled();

    public TaskAwaiter<T> GetAwaiter() => _source.Task.GetAwaiter();
}
