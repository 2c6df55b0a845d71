namespace Farmstead.Core;

/// <summary>How a number is rounded and written. The format counts only when it is switched on.</summary>
[Authored]
public readonly record struct InStringRoundInfo(ValueRoundType RoundType, bool WithFormat, string RoundFormat)
{
    public static readonly InStringRoundInfo Down = new(ValueRoundType.RoundDown, false, "F1");

    public string Round(double value) => StringUtils.Format(MathUtils.Round(value, RoundType), WithFormat ? RoundFormat : "");
}
