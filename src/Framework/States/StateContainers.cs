using System.Diagnostics.CodeAnalysis;
using Farmstead.Ui;

namespace Farmstead.States;

/// <summary>A table that gives a value for each state: a picture, a text, an element to show.</summary>
public abstract class ContainerBase<TValue, TState>
{
    /// <summary>Of two entries for the same state the first counts.</summary>
    [Authored] private List<StateInfo> _infos = [];

    public List<StateInfo> Infos
    {
        get => _infos;
        set => _infos = value;
    }

    public TValue? GetValue(TState state) => TryGetValue(state, out var value) ? value : default;

    public bool TryGetValue(TState state, [MaybeNullWhen(false)] out TValue value)
    {
        foreach (var info in _infos)
        {
            if (!IsSame(info.State, state)) continue;
            value = info.Value;
            return true;
        }
        value = default;
        return false;
    }

    protected abstract bool IsSame(TState entry, TState state);

    [Authored]
    public sealed class StateInfo
    {
        [Authored(Distinct = true)] public TState State { get; set; } = default!;

        public TValue Value { get; set; } = default!;
    }
}

/// <summary>
/// A table of values for states that are objects, such as assets. A state is found only as the very same object.
/// </summary>
public class ObjectContainer<TValue, TState> : ContainerBase<TValue, TState> where TState : class
{
    protected sealed override bool IsSame(TState entry, TState state) => ReferenceEquals(entry, state);
}

/// <summary>A table for states that are numbers or the like.</summary>
public class ValueContainer<TValue, TState> : ContainerBase<TValue, TState> where TState : struct
{
    protected sealed override bool IsSame(TState entry, TState state) => EqualityComparer<TState>.Default.Equals(entry, state);
}

public class ValueContainerByEnum<TValue, TState> : ValueContainer<TValue, TState> where TState : struct, Enum;

/// <summary>
/// An element of the interface that is switched on for one state of something. Features add what else the state shows.
/// </summary>
public class StateSwitchableInfo
{
    [Authored] public SwitchableUiElementBase? Switchable { get; set; }
}

/// <summary>Shows the part of the interface that belongs to one state, and hides those of all other states.</summary>
public class CustomSwitcherObjectContainer<TInfo, TState> : ObjectContainer<TInfo, TState>
    where TInfo : StateSwitchableInfo
    where TState : class
{
    /// <summary>
    /// Gives an object the look that a table lists for a state, and returns that look. For a state that the table lacks,
    /// everything is off.
    /// </summary>
    public TInfo? ApplyState(TState state) => Switcher.ApplyState(this, state);
}

/// <summary>Shows what belongs to the current one of several states, and hides what belongs to the others.</summary>
public class CustomSwitcherValueContainer<TInfo, TState> : ValueContainer<TInfo, TState>
    where TInfo : StateSwitchableInfo
    where TState : struct
{
    /// <summary>
    /// Shows a state with the look that a table has for it, and gives that entry; none, with everything off, for a state that
    /// the table lacks.
    /// </summary>
    public TInfo? ApplyState(TState state) => Switcher.ApplyState(this, state);
}

public class SwitcherObjectContainer<TState> : CustomSwitcherObjectContainer<StateSwitchableInfo, TState> where TState : class;

public class SwitcherValueContainer<TState> : CustomSwitcherValueContainer<StateSwitchableInfo, TState> where TState : struct;

internal static class Switcher
{
    public static TInfo? ApplyState<TInfo, TState>(ContainerBase<TInfo, TState> container, TState state)
        where TInfo : StateSwitchableInfo
    {
        foreach (var info in container.Infos) info.Value.Switchable?.SwitchActivity(false);
        var current = container.GetValue(state);
        current?.Switchable?.SwitchActivity(true);
        return current;
    }
}
