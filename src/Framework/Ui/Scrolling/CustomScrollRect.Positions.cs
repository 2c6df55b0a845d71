namespace Farmstead.Ui;

// Positions as shares of what is hidden: 0 shows the left or lower end of the content, 1 the other one.
public sealed partial class CustomScrollRect
{
    public Vector2 NormalizedPosition
    {
        get
        {
            UpdateBounds();
            return new Vector2(GetNormalized(AxisX), GetNormalized(AxisY));
        }
        set
        {
            SetNormalizedPosition(value.X, AxisX);
            SetNormalizedPosition(value.Y, AxisY);
        }
    }

    public float HorizontalNormalizedPosition
    {
        get => NormalizedPosition.X;
        set => SetNormalizedPosition(value, AxisX);
    }

    public float VerticalNormalizedPosition
    {
        get => NormalizedPosition.Y;
        set => SetNormalizedPosition(value, AxisY);
    }

    public void SetHorizontalNormalizedPosition(float value) => SetNormalizedPosition(value, AxisX);

    public void SetVerticalNormalizedPosition(float value) => SetNormalizedPosition(value, AxisY);

    /// <summary>Jumps to a position and says so, for those who must tell a jump from a player's scrolling.</summary>
    public void ForceFocus(Vector2 position)
    {
        NormalizedPosition = position;
        OnForcePositionChangeEvent?.Invoke();
    }

    /// <summary>Where the content's local position lies along an axis, also beyond the ends; 0 when nothing is hidden.</summary>
    public float GetNormalizeFromLocal(float localPosition, int axis)
    {
        var hidden = _contentBounds.Size[axis] - ViewBounds.Size[axis];
        return IsApproximately(hidden, 0) ? 0 : (GetStart(axis) - localPosition) / hidden;
    }

    /// <summary>The local position that the content has at a normalised one.</summary>
    public float GetLocalFromNormalize(float normalized, int axis)
    {
        if (!(axis == AxisX ? _horizontal : _vertical)) return _content!.LocalPosition[axis];
        return GetStart(axis) - (_contentBounds.Size[axis] - ViewBounds.Size[axis]) * normalized;
    }

    /// <summary>The nearest x at which the content still fills the view.</summary>
    public float ClampLocalPosition(float localPosition)
    {
        var (content, view) = (_content!.Size.X, ViewRect.Size.X);
        if (content < view || IsApproximately(content, view)) return 0;
        return GetLocalFromNormalize(Math.Clamp(GetNormalizeFromLocal(localPosition, AxisX), 0, 1), AxisX);
    }

    private static bool IsApproximately(float a, float b) =>
        MathF.Abs(a - b) < MathF.Max(1e-6f * MathF.Max(MathF.Abs(a), MathF.Abs(b)), 8 * float.Epsilon);

    /// <summary>The local position that shows the left or lower end.</summary>
    private float GetStart(int axis) => ViewBounds.Min[axis] + _content!.LocalPosition[axis] - _contentBounds.Min[axis];

    private float GetNormalized(int axis)
    {
        var (min, size) = (_contentBounds.Min[axis], _contentBounds.Size[axis]);
        var hidden = size - ViewBounds.Size[axis];
        if (hidden <= 0) return ViewBounds.Min[axis] > min ? 1 : 0;
        return (ViewBounds.Min[axis] - min) / hidden;
    }

    private void SetNormalizedPosition(float value, int axis)
    {
        if (!_content.Exists()) return;
        EnsureLayoutHasRebuilt();
        UpdateBounds();
        var position = _content.LocalPosition;
        var target = GetLocalFromNormalize(value, axis);
        if (MathF.Abs(position[axis] - target) > Tolerance)
        {
            position[axis] = target;
            _content.LocalPosition = position;
            var velocity = Velocity;
            velocity[axis] = 0;
            Velocity = velocity;
            UpdateBounds();
        }
        OnPositionChangeEvent?.Invoke();
    }
}
