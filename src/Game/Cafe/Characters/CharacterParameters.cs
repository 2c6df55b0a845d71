using Farmstead.Core;

namespace Farmstead.Cafe;

/// <summary>A value that a group gives to each of its figures, such as how fast they walk.</summary>
public interface ICharacterParameter
{
    event Action<ICharacterParameter>? OnChanged;

    void Apply(Character character);

    /// <summary>Takes over what was added to the same value of another group.</summary>
    void ApplyFromMain(ICharacterParameter mainParameter);
}

/// <summary>A value that all figures of a group share; newcomers get it, too.</summary>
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

    /// <summary>Applies the value again after a change within it.</summary>
    public void Refresh() => OnChanged?.Invoke(this);

    public abstract void Apply(Character character);

    public abstract void ApplyFromMain(ICharacterParameter mainParameter);
}

/// <summary>How fast the figures walk: their own speed times what upgrades have added.</summary>
public sealed class SpeedCharacterParameter(FloatValuesList value) : CharacterParameter<FloatValuesList>(value)
{
    /// <summary>The figures' own speed.</summary>
    public const string DefaultKey = "Default";

    /// <summary>What upgrades multiply the speed by.</summary>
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
