using System.Text.Json.Serialization;

namespace Farmstead.Core;

/// <summary>
/// An object that others watch for being replaced. Only the very same object counts as the same: an equal text is another one.
/// Null means the default.
/// </summary>
public sealed class ChangeableValueObject<T>(T? defaultValue) : IConditionController where T : class
{
    private T? _value;

    public ChangeableValueObject() : this(null) { }

    public event Action? OnConditionRefresh;

    /// <summary>
    /// Raised when this value is replaced by another one. Brings the old object, while <see cref="Value"/> still answers it.
    /// </summary>
    [JsonIgnore]
    public ActionsContainer<T?> OnOldValueRemovedEvent { get; set; } = new();

    [JsonIgnore]
    public ActionsContainer<T?> OnValueChangedEvent { get; set; } = new();

    public T? Value
    {
        get => _value ?? defaultValue;
        set
        {
            if (_value is not null && ReferenceEquals(_value, value)) return;
            // A listener's failure reaches the code that sets the value: those who hear of a new level or state often complete
            // it.
            OnOldValueRemovedEvent.Invoke(Value);
            _value = value;
            OnValueChangedEvent.Invoke(Value);
            OnConditionRefresh?.Invoke();
        }
    }

    /// <summary>
    /// Stores the new object of a watched value and tells no listener yet. False if the same object was there already.
    /// </summary>
    internal bool TryStore(T? value, out T? old)
    {
        old = Value;
        if (_value is not null && ReferenceEquals(_value, value)) return false;
        _value = value;
        return true;
    }

    internal void Tell(T? old)
    {
        OnOldValueRemovedEvent.InvokeAll(old);
        OnValueChangedEvent.InvokeAll(Value);
        Listeners.Tell(OnConditionRefresh, this);
    }
}
