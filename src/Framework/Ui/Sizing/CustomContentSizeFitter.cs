using Farmstead.Core;

namespace Farmstead.Ui;

/// <summary>
/// Makes a rectangle of the interface as large as its content wants to be, with some room around it and within limits.
/// </summary>
public sealed class CustomContentSizeFitter : CustomResizableRect, ISelfSizing, ILayoutElement, IScreenComponent
{
    /// <summary>What decides the width.</summary>
    [Authored] private FitMode _horizontalFit;

    /// <summary>What decides the height.</summary>
    [Authored] private FitMode _verticalFit;

    /// <summary>What is measured; left out, the component's own rectangle.</summary>
    [Authored] private Rectangle? _sourceRect;

    /// <summary>Lies above or below the content, and is as high as it wants to be.</summary>
    [Authored] private Rectangle? _otherRect;

    /// <summary>The measure of the room that is added to the width.</summary>
    [Authored] private PaddingType _horizontalPaddingType;

    /// <summary>Room added to the width.</summary>
    [Authored(Signed = true)] private float _horizontalPadding;

    /// <summary>The least and the largest width.</summary>
    [Authored] private MinMaxFloat _horizontalRange = MinMaxFloat.Positive;

    /// <summary>The measure of the room that is added to the height.</summary>
    [Authored] private PaddingType _verticalPaddingType;

    /// <summary>Room added to the height.</summary>
    [Authored(Signed = true)] private float _verticalPadding;

    /// <summary>The least and the largest height.</summary>
    [Authored] private MinMaxFloat _verticalRange = MinMaxFloat.Positive;

    private bool _isCalculatingLayout;

    /// <summary>What decides the length of a rectangle's side.</summary>
    public enum FitMode
    {
        /// <summary>Something else decides the length.</summary>
        Unconstrained = 0,
        MinSize = 1,
        PreferredSize = 2,
    }

    /// <summary>The measure in which added room is given.</summary>
    public enum PaddingType
    {
        /// <summary>The added room is given in units of the screen.</summary>
        Fixed = 0,

        /// <summary>The added room is given in shares of the screen's width and height.</summary>
        ScreenSize = 1,
    }

    public ICanvasVisual VisualRoot { get; set; } = null!;

    /// <summary>Late, when the other widgets have filled the content.</summary>
    public float Order => 100;

    public int LayoutPriority => 1;

    public FitMode HorizontalFit
    {
        get => _horizontalFit;
        set => Change(ref _horizontalFit, value);
    }

    public FitMode VerticalFit
    {
        get => _verticalFit;
        set => Change(ref _verticalFit, value);
    }

    public float HorizontalPadding
    {
        get => _horizontalPadding;
        set => _horizontalPadding = value;
    }

    public float VerticalPadding
    {
        get => _verticalPadding;
        set => _verticalPadding = value;
    }

    public Rectangle SourceRectTransform
    {
        get => _sourceRect ?? Rectangle;
        set
        {
            _sourceRect = value;
            ForceRefresh();
        }
    }

    public float CalculatedHorizontalPadding =>
        _horizontalPadding * (_horizontalPaddingType == PaddingType.ScreenSize ? Screen.Size.X : 1);

    public float CalculatedVerticalPadding =>
        _verticalPadding * (_verticalPaddingType == PaddingType.ScreenSize ? Screen.Size.Y : 1);

    public void Show() => ForceRefresh();

    public void Hide() => Layout.Mark(Rectangle);

    /// <summary>Takes the size that the content wants now.</summary>
    public void Refresh()
    {
        SetLayoutVertical();
        SetLayoutHorizontal();
    }

    public void SetLayoutHorizontal() => HandleSelfFittingAlongAxis(0);

    public void SetLayoutVertical() => HandleSelfFittingAlongAxis(1);

    public float GetOwnSize(int axis)
    {
        var mode = axis == 0 ? _horizontalFit : _verticalFit;
        if (mode == FitMode.Unconstrained) return -1;
        var wanted = LayoutSize.Of(SourceRectTransform, axis);
        var measured = mode == FitMode.MinSize ? wanted.Min : wanted.Preferred;
        return axis == 0
            ? _horizontalRange.Clamp(CalculatedHorizontalPadding + measured)
            : _verticalRange.Clamp(
                CalculatedVerticalPadding + measured + (_otherRect is null ? 0 : LayoutSize.Of(_otherRect, axis).Preferred));
    }

    public LayoutSize GetLayoutSize(int axis) => new(-1, GetPreferredSizeForAxis(axis), -1);

    public override void MarkForRebuild()
    {
        base.MarkForRebuild();
        if (_sourceRect is not null) Layout.Mark(_sourceRect);
    }

    public override void ForceRebuild()
    {
        ExecuteForceRebuild();
        GetParentResizable()?.ExecuteForceRebuild();
        base.ForceRebuild();
    }

    public override void ExecuteForceRebuild()
    {
        if (_sourceRect is not null) Layout.Rebuild(_sourceRect);
        Refresh();
        base.ExecuteForceRebuild();
    }

    private void HandleSelfFittingAlongAxis(int axis)
    {
        if (GetOwnSize(axis) is >= 0 and var size) Rectangle.SetSize(axis, size);
    }

    /// <summary>
    /// What a row or column hears from this rectangle. The content may lie around the rectangle, too, and ask in turn.
    /// </summary>
    private float GetPreferredSizeForAxis(int axis)
    {
        if (_sourceRect is null || _sourceRect == Rectangle || _isCalculatingLayout) return -1;
        _isCalculatingLayout = true;
        try
        {
            return GetOwnSize(axis);
        }
        finally
        {
            _isCalculatingLayout = false;
        }
    }

    private void Change(ref FitMode field, FitMode value)
    {
        if (field == value) return;
        field = value;
        if (IsRunning) MarkForRebuild();
    }
}
