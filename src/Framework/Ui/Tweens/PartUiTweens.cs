namespace Farmstead.Ui;

/// <summary>Something whose progress can be shown by an animation between two values.</summary>
public interface IProgressTween
{
    void SetStartValue(float startValue);

    void SetEndValue(float endValue);
}

/// <summary>An animation that fills a picture little by little, like a bar.</summary>
[Authored]
public sealed class FillAmountUiTweenSettings : FloatUiTweenSettings
{
    public override UiAnimationTweenBase TweenImplementation() => new FillAmountUiAnimationTween(this);
}

public sealed class FillAmountUiAnimationTween(FillAmountUiTweenSettings settings)
    : FloatUiAnimationTween(settings), IProgressTween
{
    private Image? _image;

    protected override bool IsBound => _image is not null;

    public void SetStartValue(float startValue) => settings.StartValue = startValue;

    public void SetEndValue(float endValue) => settings.EndValue = endValue;

    protected override void SetTargetImpl(SceneObject target) => _image = target.Get<Image>();

    protected override float GetValue() => _image!.Amount;

    protected override void SetValue(float value) => _image!.Amount = value;
}

/// <summary>Changes an object's share of the room in a row or column.</summary>
[Authored]
public abstract class LayoutElementUiTweenSettings : FloatUiTweenSettings;

public abstract class LayoutElementUiAnimationTween(LayoutElementUiTweenSettings settings) : FloatUiAnimationTween(settings)
{
    protected LayoutElement? Element { get; private set; }

    protected override bool IsBound => Element is not null;

    protected override void SetTargetImpl(SceneObject target) => Element = target.Get<LayoutElement>();
}

/// <summary>An animation that changes how much of the spare height an element gets in its layout.</summary>
[Authored]
public sealed class FlexHeightLEUiTweenSettings : LayoutElementUiTweenSettings
{
    public override UiAnimationTweenBase TweenImplementation() => new FlexHeightLEUiAnimationTween(this);
}

public sealed class FlexHeightLEUiAnimationTween(FlexHeightLEUiTweenSettings settings) : LayoutElementUiAnimationTween(settings)
{
    protected override float GetValue() => Element!.FlexibleHeight;

    protected override void SetValue(float value) => Element!.FlexibleHeight = value;
}

/// <summary>Settings of a tween that changes how large a share of the width an object takes.</summary>
[Authored]
public sealed class FlexWidthLEUiTweenSettings : LayoutElementUiTweenSettings
{
    public override UiAnimationTweenBase TweenImplementation() => new FlexWidthLEUiAnimationTween(this);
}

public sealed class FlexWidthLEUiAnimationTween(FlexWidthLEUiTweenSettings settings) : LayoutElementUiAnimationTween(settings)
{
    protected override float GetValue() => Element!.FlexibleWidth;

    protected override void SetValue(float value) => Element!.FlexibleWidth = value;
}
