namespace Farmstead.States;

/// <summary>A setting, such as sound or vibration, that can also change elsewhere: whoever shows it follows it.</summary>
public interface IStateController<T>
{
    event Action<T>? OnStateChangedEvent;

    T StateValue { get; }
}
