using Farmstead.Core;

namespace Farmstead.Cafe;

/// <summary>A value that a group of figures in the level gives to each of them, such as how fast they walk.</summary>
public interface ICharacterParameter
{
    event Action<ICharacterParameter>? OnChanged;

    void Apply(Character character);

    /// <summary>
    /// Takes over what was added to the same value, such as the walking speed, of another group of people in the level.
    /// </summary>
    void ApplyFromMain(ICharacterParameter mainParameter);
}

/// <summary>A value that everybody in a container of guests or staff has, also those who come later.</summary>
public abstract class CharacterParameter<T> : ICharacterParameter
{
    private T _value;

    protected CharacterParameter(T value) => _value = value;

    public event Action<ICharacterParameter>? OnChanged;

    public T Value
    {
        get => _value;
        set
        {
            _value = value;
            Refresh();
        }
    }

    /// <summary>Applies a changed number, such as the speed, to all figures of the group again.</summary>
    public void Refresh() => OnChanged?.Invoke(this);

    public abstract void Apply(Character character);

    public abstract void ApplyFromMain(ICharacterParameter mainParameter);
}

/// <summary>
/// How fast a group of figures, such as the guests, walks: the figures' own speed times what upgrades have added.
/// </summary>
public sealed class SpeedCharacterParameter(FloatValuesList value) : CharacterParameter<FloatValuesList>(value)
{
    /// <summary>The key of a figure's own speed, beside the keys of what makes the figure faster or slower.</summary>
    public const string DefaultKey = "Default";

    /// <summary>The key under which upgrades multiply the figures' speed.</summary>
    public const string BoosterKey = "Booster";

    public override void Apply(Character character) => character.MovingController.SetSpeed(Value.Multiplication);

    public override void ApplyFromMain(ICharacterParameter mainParameter)
    {
        if (mainParameter is not SpeedCharacterParameter main) return;
        for (var i = 0; i < main.Value.Keys.Count; i++)
        {
            var key = main.Value.Keys[i];
            if (!key.Contains(DefaultKey, StringComparison.Ordinal) && Value.Keys.Contains(key))
                Value.SetValue(key, main.Value.Values[i]);
        }
    }
}
