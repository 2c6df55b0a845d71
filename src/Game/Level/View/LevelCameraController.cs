using Farmstead.Ui;

namespace Farmstead.Levels;

/// <summary>Lets the player move the view up and down by dragging the screen over the level.</summary>
public sealed class LevelCameraController : LevelController
{
    /// <summary>Plays at the end of the launch and shows the player where to begin.</summary>
    [Authored] private DynamicUiElementsSequence? _focusSequence;

    /// <summary>Off, the view stays where it is.</summary>
    public bool CanDragCamera { get; set; } = true;

    public CameraController CameraController { get; private set; } = null!;

    protected override void PreInitializeImpl()
    {
        base.PreInitializeImpl();
        CameraController = Main.CameraController!;
        _focusSequence?.Create();
    }
}
