namespace Farmstead.States;

/// <summary>A state that settings show, and follow when it changes elsewhere.</summary>
public interface IStateController<T>
{
    event Action<T>? OnStateChangedEvent;

    T StateValue { get; }
}
