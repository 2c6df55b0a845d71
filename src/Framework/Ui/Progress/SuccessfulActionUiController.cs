using Farmstead.Core;

namespace Farmstead.Ui;

/// <summary>
/// A marker that runs to and fro until the player stops it; where it stands then tells how well that was timed.
/// </summary>
public abstract class SuccessfulActionUiController : Component, IScreenComponent
{
    [Authored] protected Rectangle MovingTransform { get; private set; } = null!;
    [Authored] private SuccessfulActionSettings _settings = null!;

    /// <summary>Seconds that the marker takes from one end to the other.</summary>
    [Authored] private float _runSpeed = 1;

    [Authored] private Ease _runEase = Ease.Linear;

    /// <summary>Where the marker starts, as a share of its way.</summary>
    [Authored] private float _startRatio = 0.75f;

    /// <summary>
    /// Whether the places where the player can stop a moving marker are given as shares of its way, not as positions or
    /// degrees.
    /// </summary>
    [Authored] private bool _useRatioForResult = true;

    private Tween? _run;

    public ICanvasVisual VisualRoot { get; set; } = null!;

    /// <summary>What the player would win by stopping the moving marker now; none where the settings say nothing.</summary>
    public float? CurrentResult => Current?.ResultValue;

    public abstract float CurrentRatio { get; }

    protected abstract float CurrentValue { get; }

    private SuccessfulActionInfo? Current => _settings.TypeForRatio(_useRatioForResult ? CurrentRatio : CurrentValue);

    public void Show()
    {
        ApplyRatio(_startRatio);
        Run();
    }

    public void Hide() => _run?.Kill();

    /// <summary>Stops the running marker, and answers what the player has hit.</summary>
    public SuccessfulActionInfo? Stop()
    {
        _run?.Kill();
        return Current;
    }

    protected abstract void ApplyRatio(float ratio);

    private void Run()
    {
        var ratio = CurrentRatio;
        var target = MathF.Abs(ratio - 1) < 0.0001f ? 0 : 1;
        _run?.Kill();
        _run = Tween.To(() => ratio, ApplyRatio, target, MathF.Abs(ratio - target) * _runSpeed).WithEase(_runEase).InRealTime()
            .OnComplete(Run);
    }
}

/// <summary>The marker is an arrow that runs along a bar.</summary>
public sealed class AnchoredPositionSuccessfulActionUiController : SuccessfulActionUiController
{
    /// <summary>The bar along which the arrow runs.</summary>
    [Authored] private Rectangle _arrowRootRect = null!;

    public override float CurrentRatio => CurrentValue / _arrowRootRect.Area.Size.X;

    protected override float CurrentValue => MovingTransform.AnchoredPosition.X;

    protected override void ApplyRatio(float ratio) =>
        MovingTransform.AnchoredPosition = MovingTransform.AnchoredPosition with { X = _arrowRootRect.Area.Size.X * ratio };
}

/// <summary>The marker is a needle that turns through a part of a circle.</summary>
public sealed class RotationSuccessfulActionUiController : SuccessfulActionUiController
{
    /// <summary>The needle's angles at both ends of its way, in degrees.</summary>
    [Authored] private MinMaxFloat _angles = new(0, 180);

    // The needle's own angle starts again at 0 after a full turn, which would throw it back.
    private float _angle;

    public override float CurrentRatio =>
        MathF.Abs(_angles.Max - _angles.Min) < 0.001f ? 1 : (CurrentValue - _angles.Min) / (_angles.Max - _angles.Min);

    protected override float CurrentValue => _angle;

    protected override void ApplyRatio(float ratio)
    {
        _angle = float.Lerp(_angles.Min, _angles.Max, ratio);
        MovingTransform.LocalAngles = MovingTransform.LocalAngles with { Z = _angle };
    }
}
