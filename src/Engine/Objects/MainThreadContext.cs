using System.Runtime.CompilerServices;

namespace Farmstead.Engine;

/// <summary>Brings the continuations of tasks back to the game's thread, once a frame.</summary>
internal sealed class MainThreadContext(FrameClock clock) : SynchronizationContext
{
    private readonly Lock _lock = new();
    private List<(SendOrPostCallback Call, object? State, int Frame)> _posted = [];
    private List<(SendOrPostCallback Call, object? State, int Frame)> _running = [];

    public override void Post(SendOrPostCallback call, object? state) => Post(call, state, 0);

    /// <summary>
    /// Runs a call on the game's thread as <see cref="Post(SendOrPostCallback, object?)"/> does, but not before the frame of
    /// that number.
    /// </summary>
    public void Post(SendOrPostCallback call, object? state, int frame)
    {
        lock (_lock) _posted.Add((call, state, frame));
    }

    public override void Send(SendOrPostCallback call, object? state) =>
        throw new NotSupportedException("The game's thread waits for nobody: use Post.");

    /// <summary>
    /// Runs the calls that tasks have posted up to now; those that are posted meanwhile run in the next frame.
    /// </summary>
    public void Run()
    {
        lock (_lock) (_posted, _running) = (_running, _posted);
        foreach (var (call, state, frame) in _running)
        {
            if (frame > clock.Frame)
            {
                Post(call, state, frame);
                continue;
            }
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

/// <summary>What <c>await Clock.NextFrame()</c> waits for: the next frame, after its new objects have started.</summary>
public readonly struct NextFrameAwaiter : INotifyCompletion
{
    private readonly FrameClock _clock;
    private readonly int _frame;

    internal NextFrameAwaiter(FrameClock clock)
    {
        _clock = clock;
        _frame = clock.Frame + 1;
    }

    /// <summary>A wait for the next frame is never over at once, or a loop of such waits would hang the game.</summary>
    public bool IsCompleted => false;

    public NextFrameAwaiter GetAwaiter() => this;

    public void GetResult() { }

    public void OnCompleted(Action continuation) => _clock.Context.Post(static c => ((Action)c!)(), continuation, _frame);
}
