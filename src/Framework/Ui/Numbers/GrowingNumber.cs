using Farmstead.Core;

namespace Farmstead.Ui;

/// <summary>
/// A number that counts to each new value, and shows beside it for a moment by how much it has grown in a quick row.
/// </summary>
public sealed class GrowingNumber : Component
{
    [Authored(Own = true)] private TextUniversal _text = null!;

    /// <summary>Seconds in which the number counts up.</summary>
    [Authored] private float _countingTime = 0.3f;

    [Authored] private TextUniversal _growthText = null!;

    /// <summary>Stands beside the number when it has grown: {0} is by how much.</summary>
    [Authored] private string _growthFormat = "+{0}";

    /// <summary>
    /// Seconds for which a text such as "+5" stays beside a number that has grown, counted from its last growth.
    /// </summary>
    [Authored] private float _growthTime = 0.9f;

    /// <summary>The animation with which the text comes and goes that says by how much a number has grown.</summary>
    [Authored] private DynamicUiElementsSequence _growthSequence = null!;

    private Tween? _counting;
    private Tween? _growthStay;
    private double _written;

    /// <summary>
    /// The number as it was before it began to grow, from which the growth is counted; none while nothing grows.
    /// </summary>
    private double? _rowStart;

    /// <summary>Shows a number without counting up to it.</summary>
    public void Put(double value)
    {
        _counting?.Kill();
        _growthStay?.Kill();
        _rowStart = null;
        _growthSequence.ForceSetTargetValue(AnimationTargetValueType.Start);
        Write(value);
    }

    public void CountTo(double value)
    {
        _counting?.Kill();
        if (value > _written) ShowGrowth();
        _counting = Tween.To(() => _written, Write, value, _countingTime).InRealTime().WithTag(Object);
    }

    private void ShowGrowth()
    {
        if (_rowStart is null) _growthSequence.AnimateShow();
        _rowStart ??= _written;
        _growthStay?.Kill();
        _growthStay = Tween.Wait(_growthTime, HideGrowth).InRealTime().WithTag(Object);
    }

    private void HideGrowth()
    {
        _rowStart = null;
        _growthSequence.AnimateHide();
    }

    private void Write(double value)
    {
        _written = value;
        _text.SetText(StringUtils.BigNumberToString(value), false);
        if (value > _rowStart) _growthText.SetText(_growthFormat, StringUtils.BigNumberToString(value - _rowStart.Value));
    }
}
