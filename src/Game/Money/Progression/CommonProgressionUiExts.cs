using System.Globalization;
using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.Money;

/// <summary>Shows more of what the bar knows.</summary>
public abstract class CommonProgressionUiExt : OwnedPart<CommonProgressionUiControllerBase>
{
    public CommonProgressionUiControllerBase Controller => Owner;

    protected CommonProgressionSetup Setup => Owner.Setup;

    /// <summary>Called when the bar shows a level, counted from 0, and an experience, maybe on their way.</summary>
    public virtual void RefreshForLevel(int level, float experience) { }

    /// <summary>Called when the bar begins to show the experience of another thing.</summary>
    public virtual void SetNewController(CommonProgressionController controller) { }

    /// <summary>Lets go of the thing that the bar has shown.</summary>
    public virtual void RemoveOldController(CommonProgressionController controller) { }
}

/// <summary>Writes the number of the present level, and nothing else.</summary>
public sealed class CurrentLevelTextProgressionUiExt : CommonProgressionUiExt
{
    [Authored] private string _currentLevelTextFormat = "{0}";
    [Authored] private TextUniversal _currentLevelText = null!;

    public override void RefreshForLevel(int level, float experience) =>
        _currentLevelText.SetText(_currentLevelTextFormat, level + 1);
}

/// <summary>Writes the number of the next level, and nothing else.</summary>
public sealed class NextLevelTextProgressionUiExt : CommonProgressionUiExt
{
    [Authored] private string _nextLevelTextFormat = "{0}";
    [Authored] private TextUniversal _nextLevelText = null!;

    public override void RefreshForLevel(int level, float experience) => _nextLevelText.SetText(_nextLevelTextFormat, level + 2);
}

/// <summary>Writes how much of the level's experience is there, and how much it takes.</summary>
public sealed class ExpNextExpProgressionUiExt : CommonProgressionUiExt
{
    [Authored] private TextUniversal _rangeText = null!;
    [Authored] private string _rangeFormat = "{0}/{1}";

    /// <summary>The text of the experience: {0} is what is there, {1} what the next level takes.</summary>
    [Authored] private string _expFormat = "0";

    public override void RefreshForLevel(int level, float experience) => _rangeText.SetText(
        _rangeFormat, Write(experience - Setup.ValueForLevel(level)), Write(Setup.ExpForLevel(level + 1)));

    private string Write(float value) => value.ToString(_expFormat, CultureInfo.InvariantCulture);
}

/// <summary>
/// Writes the experience beside that which the next level takes, such as 30/100. At the last level the text stays as on the way
/// there.
/// </summary>
public sealed class ExpRangeCommonProgressionUiExt : CommonProgressionUiExt
{
    [Authored] private string _rangeFormat = "{0}/{1}";
    [Authored] private TextUniversal _rangeText = null!;

    /// <summary>How many digits the second number has; -1 for as many as usual.</summary>
    [Authored] private int _rangeAmountNumbers = -1;

    [Authored] private RangeType _rangeType;

    /// <summary>Where the written experience is counted from.</summary>
    public enum RangeType
    {
        /// <summary>Experience is counted from the first level on.</summary>
        FullRange = 0,

        /// <summary>Experience is counted anew at each level.</summary>
        CurrentLevelRange = 1,
    }

    public override void RefreshForLevel(int level, float experience)
    {
        var isWhole = _rangeType == RangeType.FullRange;
        var range = Setup.MinMaxForLevel(!isWhole && level == Setup.MaxLevel ? level - 1 : level);
        var start = isWhole ? 0 : range.Min;
        var end = (double)(range.Max - start);
        _rangeText.SetText(_rangeFormat, experience - start,
            _rangeAmountNumbers < 0
                ? StringUtils.BigNumberToString(end)
                : StringUtils.BigNumberToString(end, _rangeAmountNumbers));
    }
}

/// <summary>A window's request whose bar first shows an earlier value and then grows to the present one.</summary>
public interface IOverrideProgressionStartValue
{
    float OverrideProgressionStartValue { get; }
}

/// <summary>Lets the bar begin where the window's request says.</summary>
public sealed class OverrideStartValueProgressionUiExt : CommonProgressionUiExt
{
    public override void SetNewController(CommonProgressionController controller)
    {
        if (Controller.VisualRoot?.ShowData is IOverrideProgressionStartValue start)
            Controller.RefreshValue(start.OverrideProgressionStartValue, false);
    }
}
