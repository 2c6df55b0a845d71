using System.Text.Json.Serialization;

namespace Farmstead.Core;

/// <summary>
/// A number, flag or date that others watch. Until something is stored it answers its default, and the first write tells
/// everybody even if it brings the same value.
/// </summary>
public sealed class ChangeableValue<T>(T defaultValue) : IConditionController where T : struct
{
    private T? _value;

    public ChangeableValue() : this(default) { }

    public event Action? OnConditionRefresh;

    /// <summary>Called with the value that was replaced, when <see cref="Value"/> is already the new one.</summary>
    [JsonIgnore]
    public ActionsContainer<T> OnOldValueRemovedEvent { get; set; } = new();

    [JsonIgnore]
    public ActionsContainer<T> OnValueChangedEvent { get; set; } = new();

    public bool HasValue => _value.HasValue;

    public T Value
    {
        get => _value ?? defaultValue;
        set
        {
            if (TryStore(value, out var old)) Tell(old);
        }
    }

    public T GetValue() => Value;

    public void SetValue(T value) => Value = value;

    /// <summary>Takes a value that can be followed back to its default, and tells none of its listeners.</summary>
    public void RemoveValue() => _value = null;

    /// <summary>
    /// Stores a new value and does not tell those who listen to it yet. False if the value was the same already.
    /// </summary>
    internal bool TryStore(T value, out T old)
    {
        old = Value;
        if (_value is { } stored && EqualityComparer<T>.Default.Equals(stored, value)) return false;
        _value = value;
        return true;
    }

    internal void Tell(T old)
    {
        OnOldValueRemovedEvent.InvokeAll(old);
        OnValueChangedEvent.InvokeAll(Value);
        Listeners.Tell(OnConditionRefresh, this);
    }

    public override string ToString() => $"Value:{Value} Default:{defaultValue} Has:{HasValue}";
}
