using System.Globalization;
using Farmstead.Core;
using Farmstead.Life;
using Farmstead.Ui;

namespace Farmstead.Economy;

/// <summary>How the rating is written.</summary>
public enum ValueVisualType
{
    None = 0,
    Percent = 1,
}

/// <summary>Shows one thing about how good the level's income is.</summary>
public abstract class ProfitRatingViewExt : OwnedPart<ProfitRatingView>
{
    public ProfitRatingView View => Owner;

    protected LevelRatingController Rating => Owner.Entity;

    protected static string ConvertValuePercent(double value, ValueVisualType type) =>
        (type == ValueVisualType.Percent ? value * 100 : value).ToString("F0", CultureInfo.InvariantCulture);
}

/// <summary>Looks again whenever the rating changes.</summary>
public abstract class FollowingProfitRatingViewExt : ProfitRatingViewExt
{
    protected override void InitializeImpl()
    {
        this.Hear(Rating.CurrentValue, Refresh);
        Apply();
    }

    /// <summary>Shows the rating as it is.</summary>
    protected virtual void Apply() => Refresh(Rating.Current);

    protected abstract void Refresh(double value);
}

/// <summary>Writes how many times as much guests pay, less exactly the larger it is.</summary>
public sealed class CurrentProfitRatingViewExt : FollowingProfitRatingViewExt
{
    [Authored] private TextUniversal _text = null!;
    [Authored(Text = true)] private string _textFormat = "x{0}";

    protected override void Refresh(double value)
    {
        var total = Rating.Factors.Total;
        _text.SetText(_textFormat, total.ToString(total switch { < 10 => "0.##", < 100 => "0.#", _ => "0" }, CultureInfo.InvariantCulture));
    }
}

/// <summary>Writes what the level earns in a minute.</summary>
public sealed class EarningsProfitRatingViewExt : ProfitRatingViewExt
{
    [Authored] private TextUniversal _text = null!;

    /// <summary>The text of what guests pay: {0} is an amount of coins.</summary>
    [Authored(Text = true)] private string _textFormat = "{0}";

    protected override void InitializeImpl()
    {
        this.EverySecond(Refresh);
        Refresh();
    }

    private void Refresh() => _text.SetText(_textFormat, StringUtils.BigNumberToString(Rating.Main.Earnings.InMinuteNow));
}

/// <summary>Writes by what one kind of bonus multiplies prices.</summary>
public sealed class SourceProfitRatingViewExt : FollowingProfitRatingViewExt
{
    /// <summary>The kind of bonus whose factor is written here: the group under which a feature adds to the income.</summary>
    [Authored] private string _source = "";

    [Authored] private TextUniversal _text = null!;
    [Authored(Text = true)] private string _textFormat = "x{0}";

    /// <summary>Writes how many percent are added instead of the factor.</summary>
    [Authored] private bool _isPercent;

    /// <summary>On while this kind of bonus brings anything.</summary>
    [Authored] private SwitchableUiElementBase? _switchable;

    protected override void Refresh(double value)
    {
        var factor = Rating.Factors[_source];
        _text.SetText(_textFormat, (_isPercent ? (factor - 1) * 100 : factor).ToString("0.##", CultureInfo.InvariantCulture));
        _switchable?.SwitchActivity(factor > 1);
    }
}

/// <summary>Writes the highest rating that the level expects.</summary>
public sealed class MaxValueViewExt : ProfitRatingViewExt
{
    [Authored] private TextUniversal _text = null!;
    [Authored(Text = true)] private string _textFormat = "{0}";
    [Authored] private ValueVisualType _visualType = ValueVisualType.Percent;

    protected override void InitializeImpl() => _text.SetText(_textFormat, ConvertValuePercent(Rating.Range.Max, _visualType));
}

/// <summary>Colours parts of the screen by the rating.</summary>
public sealed class ColorByRatioRatingViewExt : FollowingProfitRatingViewExt
{
    [Authored] private List<Drawable> _graphics = [];

    /// <summary>The colours of the rating, from nothing to all that the level expects.</summary>
    [Authored] private Gradient _gradient = new();

    protected override void Refresh(double value)
    {
        foreach (var graphic in _graphics) graphic.Color = _gradient.Evaluate(Rating.Ratio);
    }
}

/// <summary>Lets a bar grow to where the rating stands.</summary>
public sealed class ProgressProfitRatingViewExt : FollowingProfitRatingViewExt
{
    [Authored] private ProgressUiElementBase _progressElement = null!;

    /// <summary>Seconds in which the bar grows from empty to full.</summary>
    [Authored] private float _speed = 1;

    private float _currentRatio;
    private Tween? _changeTween;

    protected override void Apply() => Show(Rating.Ratio);

    protected override void Refresh(double value)
    {
        _changeTween?.Kill();
        var ratio = Rating.Ratio;
        _changeTween = Tween.To(() => _currentRatio, Show, ratio, _speed * Math.Abs(ratio - _currentRatio)).InRealTime();
    }

    protected override void DisposeImpl() => _changeTween?.Kill();

    private void Show(float ratio)
    {
        _currentRatio = ratio;
        _progressElement.ApplyProgress(ratio);
    }
}

/// <summary>Plays an animation when the rating changes.</summary>
public sealed class AnimationProfitRatingViewExt : FollowingProfitRatingViewExt
{
    [Authored] private DynamicUiElementsSequence _changeAnimation = null!;

    protected override void Apply() => _changeAnimation.ForceSetTargetValue(AnimationTargetValueType.Start);

    protected override void Refresh(double value) => _changeAnimation.AnimateShow();

    protected override void DisposeImpl() => _changeAnimation.Close();
}

/// <summary>Switches a part of the interface on from the moment in which the game begins to rate the income.</summary>
public sealed class ConditionProfitRatingViewExt : ProfitRatingViewExt
{
    [Authored] private SwitchableUiElementBase _switchable = null!;

    protected override void InitializeImpl() => this.Follow(Rating.MainConditions, Refresh);

    private void Refresh() => _switchable.SwitchActivity(CommonConditionsUtils.IsConditionsSuccess(Rating.MainConditions));
}

/// <summary>Lets a button explain the rating.</summary>
public sealed class OpenRatingPopupViewExt : ProfitRatingViewExt
{
    [Authored] private Button _button = null!;

    protected override void InitializeImpl() => this.Hear(_button, Rating.ShowPopup);
}
