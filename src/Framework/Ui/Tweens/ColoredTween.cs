/*
 * Moves a colour towards one of the two in the settings, while subclasses supply only how the
 * colour is read and written.
 */
namespace Farmstead.Ui;

/// <summary>Settings of a tween that changes a colour.</summary>
[Authored]
public abstract class ColoredTweenSettingsBase : UiTweenSettings
{
    public Color StartColor { get; set; }

    public Color EndColor { get; set; }
}

public abstract class ColoredTweenBase(ColoredTweenSettingsBase settings) : ValueUiAnimationTween<Color>(settings)
{
    public ColoredTweenSettingsBase ColoredSettings => settings;

    protected abstract void SetColor(Color color);

    protected abstract Color GetColor();

    protected sealed override Color GetValue() => GetColor();

    protected sealed override void SetValue(Color value) => SetColor(value);

    /// <summary>
    /// Any type other than Target leads to StartColor.
    /// </summary>
    protected override Color GetTargetValueByType(AnimationTargetValueType targetValueType) =>
        targetValueType == AnimationTargetValueType.Target ? settings.EndColor : settings.StartColor;

    /// <summary>
    /// The beginning is read through GetColor, not taken from StartColor, so a tween turned back
    /// halfway sets out from the colour reached.
    /// </summary>
    protected override Tween StartTween(Color targetValue, float duration) => Tween.To(GetColor, SetColor, targetValue, duration);
}
