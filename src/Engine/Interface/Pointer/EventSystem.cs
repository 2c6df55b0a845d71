namespace Farmstead.Engine;

/// <summary>
/// Lets pointer and keys reach the interface. Switched off, or without an input module on its object, no canvas hears of them;
/// where several event systems are enabled the last one serves.
/// </summary>
public sealed class EventSystem : Component
{
    private readonly List<InputModule> _modules = [];
    private InputModule? _active;

    /// <summary>How many units a pressed pointer moves before the press becomes a drag.</summary>
    [Authored] public float DragThreshold { get; set; } = 10;

    /// <summary>Whether the keys for moving, confirming and cancelling reach the selected object.</summary>
    [Authored] public bool SendsNavigation { get; set; } = true;

    /// <summary>The object that is selected when an input module becomes active and nothing is selected yet.</summary>
    [Authored] public SceneObject? FirstSelected { get; private set; }

    /// <summary>The selected object of the interface, which hears of the keys.</summary>
    public SceneObject? Selected { get; private set; }

    public void Select(SceneObject? selected)
    {
        if (Selected == selected) return;
        var old = Selected;
        Selected = selected;
        EventDispatch.Send(old, this, static (IDeselect handler, EventSystem _) => handler.OnDeselect());
        // The object that was selected before may have answered by selecting yet another one.
        if (Selected == selected)
            EventDispatch.Send(selected, this, static (ISelect handler, EventSystem _) => handler.OnSelect());
    }

    protected internal override void OnEnabled() => Input.EventSystems.Add(this);

    protected internal override void OnDisabled()
    {
        Input.EventSystems.Remove(this);
        if (_active is { } module) Lifecycle.Guard(module, static m => m.DeactivateModule());
        _active = null;
    }

    /// <summary>Lets the active input module handle what the player did in this frame.</summary>
    internal void Process()
    {
        if (!Selected.Exists()) Selected = null;
        FindModules();
        foreach (var module in _modules) Lifecycle.Guard(module, static m => m.UpdateModule());
        var wanted = _modules.Find(static m => m.ShouldActivateModule()) ?? (_active is { IsRunning: true } ? _active : null)
            ?? (_modules.Count > 0 ? _modules[0] : null);
        if (wanted != _active) Activate(wanted);
        if (_active is { } active) Lifecycle.Guard(active, static m => m.Process());
    }

    private void FindModules()
    {
        _modules.Clear();
        for (var i = 0; i < Object.Components.Count; i++)
            if (Object.Components[i] is InputModule { IsRunning: true } module) _modules.Add(module);
    }

    private void Activate(InputModule? module)
    {
        if (_active is { } old) Lifecycle.Guard(old, static m => m.DeactivateModule());
        _active = module;
        if (module is not null) Lifecycle.Guard(module, static m => m.ActivateModule());
    }
}

/// <summary>Turns a frame's input into events for the interface. It stands beside an <see cref="EventSystem"/>.</summary>
public abstract class InputModule : Component
{
    private EventSystem? _eventSystem;

    public EventSystem EventSystem => _eventSystem ??= Get<EventSystem>()
        ?? throw new InvalidOperationException($"{Object.Path} has an input module but no event system: put one beside it.");

    /// <summary>Called in each frame while this input module is the active one.</summary>
    public abstract void Process();

    /// <summary>Whether the input module has something to handle and wants to be the active one.</summary>
    public virtual bool ShouldActivateModule() => IsRunning;

    public virtual void DeactivateModule() { }

    public virtual void ActivateModule() { }

    /// <summary>Called in each frame before any input module is asked to process, also while another one is active.</summary>
    public virtual void UpdateModule() { }

    /// <summary>
    /// The direction of the axis along which a stick or the keys are pushed further, one unit long; zero inside the dead zone.
    /// </summary>
    protected static Vector2 FindDirection(Vector2 movement, float deadZone)
    {
        if (movement.Length() < deadZone) return default;
        return MathF.Abs(movement.X) > MathF.Abs(movement.Y)
            ? new Vector2(MathF.Sign(movement.X), 0)
            : new Vector2(0, MathF.Sign(movement.Y));
    }
}
