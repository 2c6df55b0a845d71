namespace Farmstead.Ui;

/// <summary>A window that fills the screen; one of these is the current one.</summary>
public abstract class ScreenBase : CanvasVisualBase
{
    /// <summary>
    /// How many windows deep the player counts as being while only this screen is shown; with 0 the game goes on below it.
    /// </summary>
    [Authored(Signed = true)] public int DesiredNestingIndex { get; private set; }
}
