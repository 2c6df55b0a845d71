using System.Collections.Concurrent;
using System.Reflection;

namespace Farmstead.Engine;

/// <summary>The components that want to be called in every frame, in the order in which they were enabled.</summary>
internal sealed class FrameCallbacks
{
    private static readonly ConcurrentDictionary<Type, Wanted> WantedByType = new();

    private readonly List<Component?> _toStart = [];
    private readonly CallbackList _updates = new(static c => c.OnUpdate());
    private readonly CallbackList _lateUpdates = new(static c => c.OnLateUpdate());
    private readonly CallbackList _fixedUpdates = new(static c => c.OnFixedUpdate());

    [Flags]
    private enum Wanted
    {
        None = 0,
        Start = 1,
        Update = 2,
        LateUpdate = 4,
        FixedUpdate = 8,
    }

    public void Add(Component component)
    {
        DrawOrder.Touch(component);
        var wanted = WantedByType.GetOrAdd(component.GetType(), FindWanted);
        // Flags are compared by bits here: HasFlag allocates until the runtime has optimised its caller.
        if (wanted != Wanted.None && (component.State & LifecycleState.Started) == 0) _toStart.Add(component);
        if ((wanted & Wanted.Update) != 0) _updates.Add(component);
        if ((wanted & Wanted.LateUpdate) != 0) _lateUpdates.Add(component);
        if ((wanted & Wanted.FixedUpdate) != 0) _fixedUpdates.Add(component);
    }

    public void Remove(Component component)
    {
        DrawOrder.Touch(component);
        var wanted = WantedByType.GetOrAdd(component.GetType(), FindWanted);
        // A component that is switched off leaves a gap in the list: a start may switch off others while the list is run.
        if (_toStart.IndexOf(component) is >= 0 and var index) _toStart[index] = null;
        if ((wanted & Wanted.Update) != 0) _updates.Remove(component);
        if ((wanted & Wanted.LateUpdate) != 0) _lateUpdates.Remove(component);
        if ((wanted & Wanted.FixedUpdate) != 0) _fixedUpdates.Remove(component);
    }

    /// <summary>Starts components that became active; those that a start makes active start in the same step.</summary>
    public void Start()
    {
        for (var i = 0; i < _toStart.Count; i++)
        {
            if (_toStart[i] is not { IsRunning: true } component || (component.State & LifecycleState.Started) != 0) continue;
            component.State |= LifecycleState.Started;
            Lifecycle.Guard(component, static c => c.OnStarted());
        }
        _toStart.Clear();
    }

    public void Update() => _updates.Run();

    public void LateUpdate() => _lateUpdates.Run();

    public void FixedUpdate() => _fixedUpdates.Run();

    private static Wanted FindWanted(Type type)
    {
        var wanted = Wanted.None;
        if (Overrides(nameof(Component.OnStarted))) wanted |= Wanted.Start;
        if (Overrides(nameof(Component.OnUpdate))) wanted |= Wanted.Update;
        if (Overrides(nameof(Component.OnLateUpdate))) wanted |= Wanted.LateUpdate;
        if (Overrides(nameof(Component.OnFixedUpdate))) wanted |= Wanted.FixedUpdate;
        return wanted;

        bool Overrides(string method) =>
            type.GetMethod(
                method, BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic,
                [])!.DeclaringType != typeof(Component);
    }

    /// <summary>
    /// A list of components to be called in each frame. They may come and go while it is run; a newcomer waits for the next
    /// frame.
    /// </summary>
    private sealed class CallbackList(Action<Component> call)
    {
        private readonly List<Component?> _components = [];
        private int _gaps;

        public void Add(Component component) => _components.Add(component);

        public void Remove(Component component)
        {
            var index = _components.IndexOf(component);
            if (index < 0) return;
            _components[index] = null;
            _gaps++;
        }

        public void Run()
        {
            var count = _components.Count;
            for (var i = 0; i < count; i++)
                if (_components[i] is { IsRunning: true } component && (component.State & LifecycleState.Started) != 0)
                    Lifecycle.Guard(component, call);
            if (_gaps == 0) return;
            _components.RemoveAll(static c => c is null);
            _gaps = 0;
        }
    }
}
