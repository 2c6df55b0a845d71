using System.Globalization;
using Farmstead.Core;

namespace Farmstead.Economy;

/// <summary>Writes the value of a bonus for the player.</summary>
public abstract class ValueConvertImpl
{
    /// <summary>What is added to a bonus's value before it is written: a factor of 1.2 may read as 0.2 more.</summary>
    [Authored(Signed = true)] private float _valueOffset;

    /// <summary>The largest number that is written: a chance of more than 1 is no better than 1.</summary>
    [Authored] private float _most = float.MaxValue;

    public string GetUiValue(float value) => GetUiValueImpl(Math.Min(value + _valueOffset, _most));

    protected abstract string GetUiValueImpl(float value);
}

/// <summary>Writes a value as it is.</summary>
public sealed class DummyValueConvertImpl : ValueConvertImpl
{
    [Authored] private string _format = "0.0";

    protected override string GetUiValueImpl(float value) => StringUtils.FloatingToString(value, 2, _format);
}

/// <summary>Writes a value as percent.</summary>
public sealed class PercentValueConvertImpl : ValueConvertImpl
{
    /// <summary>The text of the bonus's value, with {0} for the number.</summary>
    [Authored] private string _format = "{0}%";

    [Authored] private bool _isInt = true;

    /// <summary>How the bonus's number is written when it need not be a whole one.</summary>
    [Authored] private string _floatFormat = "F2";

    protected override string GetUiValueImpl(float value)
    {
        var percent = value * 100;
        object shown = _isInt ? MathUtils.RoundToInt(percent) : percent.ToString(_floatFormat, CultureInfo.InvariantCulture);
        return string.Format(CultureInfo.InvariantCulture, _format, shown);
    }
}
