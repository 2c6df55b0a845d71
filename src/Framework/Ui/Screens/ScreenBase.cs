namespace Farmstead.Ui;

/// <summary>A full screen; one is the current one.</summary>
public abstract class ScreenBase : CanvasVisualBase
{
    /// <summary>The depth that counts while only this screen is shown; with 0 the game goes on below it.</summary>
    [Authored] private int _desiredNestingIndex;

    public int DesiredNestingIndex => _desiredNestingIndex;
}
