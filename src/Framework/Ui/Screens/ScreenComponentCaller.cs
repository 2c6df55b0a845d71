using Farmstead.Core;

namespace Farmstead.Ui;

/// <summary>
/// Finds the widgets below an object and takes them through their life: created once, then shown and hidden together.
/// A widget that fails does not keep the others from appearing.
/// </summary>
[Authored]
public sealed class ScreenComponentCaller
{
    /// <summary>The widgets are looked for below it; left out, below the own object.</summary>
    [Authored] private SceneObject? _root;

    /// <summary>Whether widgets on inactive objects are found as well.</summary>
    [Authored] public bool DetectInactive { get; private set; }

    /// <summary>Whether the widgets are looked for anew at each show.</summary>
    [Authored] public bool ShouldClearOnHide { get; private set; }

    private List<IScreenComponent> _childComponents = [];
    private ICanvasVisual _visual = null!;
    private State _state;

    public enum State
    {
        None = 0,
        SetupVisual = 2,
        ChildRequest = 5,
        Created = 10,
        Disposed = 20,
        Initialized = 30,
    }

    public SceneObject? Root
    {
        get => _root;
        set => _root = value;
    }

    /// <summary>Whether the widgets are shown.</summary>
    public bool IsInitialized => _state == State.Initialized;

    /// <summary>The window's widgets, in the order in which they are set up, shown and hidden.</summary>
    public IReadOnlyList<IScreenComponent> ChildComponents => _childComponents;

    /// <summary>
    /// Takes the widgets on to a later state of their life, through all states before it. They never go back.
    /// </summary>
    public void CheckState(State state, ICanvasVisual visual)
    {
        if (state < State.SetupVisual) return;
        TrySetupVisual(visual);
        if (state < State.ChildRequest) return;
        if (_state < State.ChildRequest)
        {
            _childComponents = Collect(_root);
            _state = State.ChildRequest;
        }
        if (state < State.Created) return;
        if (_state < State.Created)
        {
            // The widgets are gone through by index: one may add others when its turn comes.
            for (var i = 0; i < _childComponents.Count; i++) Create(_childComponents[i]);
            _state = State.Created;
        }
        if (state == State.Initialized) Show(visual);
    }

    public void TrySetupVisual(ICanvasVisual visual)
    {
        if (_state == State.None) _visual = visual;
    }

    public void Show(ICanvasVisual visual)
    {
        if (_state < State.Created) CheckState(State.Created, visual);
        else
        {
            _visual = visual;
            foreach (var component in _childComponents) component.VisualRoot = visual;
        }
        if (_state == State.Initialized) return;
        for (var i = 0; i < _childComponents.Count; i++) Guard(_childComponents[i], static c => c.Show());
        _state = State.Initialized;
    }

    /// <summary>Shows the widgets until the component that asked for it ends.</summary>
    public void ShowFor(IFollower follower, SceneObject root, ICanvasVisual visual)
    {
        _root ??= root;
        Show(visual);
        follower.AtEnd(Hide);
    }

    public void Hide()
    {
        if (_state != State.Initialized)
        {
            Log.Error("===ScreenComponentCaller: You must call af first Create and Show before Hide!");
            return;
        }
        for (var i = 0; i < _childComponents.Count; i++) Leave(_childComponents[i]);
        _state = State.Disposed;
        if (!ShouldClearOnHide) return;
        _childComponents = [];
        _state = State.None;
    }

    /// <summary>Takes in widgets that came later, and brings them up to date.</summary>
    public void AddRoot(SceneObject root) => AddComponents(Collect(root));

    public void AddComponents(IReadOnlyList<IScreenComponent> components)
    {
        // All are created before the first is shown, as at the first showing: one may ask another.
        if (_state >= State.Created)
            foreach (var component in components) Create(component);
        if (_state == State.Initialized)
            foreach (var component in components) Guard(component, static c => c.Show());
        _childComponents.AddRange(components);
    }

    public void AddComponent(IScreenComponent component) => AddComponents([component]);

    public void RemoveRoot(SceneObject root) => RemoveComponents(Collect(root));

    public void RemoveComponents(IReadOnlyList<IScreenComponent> components)
    {
        foreach (var component in components)
        {
            _childComponents.Remove(component);
            if (_state == State.Initialized) Leave(component);
        }
    }

    private static void Leave(IScreenComponent component)
    {
        // A widget that was destroyed meanwhile has to stop listening as well, or the values that it listened to would keep it
        // in memory.
        component.StopFollowing();
        Guard(component, static c => c.Hide());
    }

    private static void Guard(IScreenComponent component, Action<IScreenComponent> call)
    {
        // A widget may be gone by now: a list, for example, may have destroyed its rows since they were collected.
        if (!component.Exists()) return;
        try
        {
            call(component);
        }
        catch (Exception exception)
        {
            var place = (component as Component)?.Object.Path;
            Log.Error(exception, $"{place} ({component.GetType().Name})");
        }
    }

    private List<IScreenComponent> Collect(SceneObject? root)
    {
        if (root is null) return [];
        var found = root.GetBelow<IScreenComponent>(DetectInactive || !root.Active);
        return [.. found.OrderBy(static c => c.Order)];
    }

    private void Create(IScreenComponent component)
    {
        var visual = _visual;
        Guard(component, c => c.Create(visual));
    }
}

/// <summary>Shows and hides the widgets below an object that comes and goes by itself within a screen or popup.</summary>
public sealed class ScreenComponentCallerBehaviour : Component
{
    [Authored] public ScreenComponentCaller Caller { get; private set; } = new();

    /// <summary>Whether the widgets are shown and hidden whenever their object is switched on and off.</summary>
    [Authored] private bool _isAutomatic = true;

    protected override void OnEnabled()
    {
        if (_isAutomatic && Object.GetAbove<ICanvasVisual>() is { } visual) Caller.Show(visual);
    }

    protected override void OnDisabled()
    {
        if (_isAutomatic && Caller.IsInitialized) Caller.Hide();
    }
}
