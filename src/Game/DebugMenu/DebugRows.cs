namespace Farmstead.DebugMenu;

/// <summary>
/// What a feature adds to the debug menu. The class lies in the feature's folder, and the menu's file names it where its rows
/// should stand.
/// </summary>
public abstract class DebugRows
{
    /// <summary>Makes the feature's rows of the debug menu. Everything is started by now, except perhaps the level.</summary>
    public abstract IEnumerable<ElementBase> Create();
}
