using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.Levels;

/// <summary>A straight line from one place of a map to another. It is drawn upright.</summary>
public sealed class MapUiJoint : Component
{
    /// <summary>On for a piece of the map's road along which the player has come.</summary>
    [Authored] private SwitchableUiElementBase? _switchable;

    public Vector2 StartPosition { get; private set; }

    public Vector2 EndPosition { get; private set; }

    public Vector2 TargetSize { get; private set; }

    public void Setup(bool isEnabled, Vector2 start, Vector2 end)
    {
        (StartPosition, EndPosition) = (start, end);
        TargetSize = new Vector2(Rectangle.Size.X, Vector2.Distance(start, end));
        _switchable?.SwitchActivity(isEnabled);
        ComponentUtils.RotateDirection(Rectangle, start, end);
        Rectangle.AnchoredPosition = start;
        Rectangle.SetSize(TargetSize);
    }
}
