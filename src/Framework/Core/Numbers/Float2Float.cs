namespace Farmstead.Core;

/// <summary>
/// Turns a value of one range of numbers into the matching one of another; a value beyond an end counts as that end.
/// </summary>
public sealed class Float2Float
{
    [Authored] private MinMaxFloat _entryClamper;
    [Authored] private MinMaxFloat _resultClamper;

    public Float2Float() { }

    public Float2Float(MinMaxFloat entry, MinMaxFloat result)
    {
        _entryClamper = entry;
        _resultClamper = result;
    }

    public float Value(float entryValue) =>
        _resultClamper.ValueByRatio(_entryClamper.RatioByValue(_entryClamper.Clamp(entryValue)));
}
