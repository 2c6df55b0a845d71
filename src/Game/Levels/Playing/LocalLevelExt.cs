namespace Farmstead.Levels;

/// <summary>The base of what features add to the farm's levels.</summary>
public abstract class LocalLevelExt : CommonLevelExt
{
    public Level LocalLevel => (Level as Level)!;

    /// <summary>Where something to press will lie at times: no stall may stand before it.</summary>
    public virtual IEnumerable<SceneObject> PlacesToPress => [];

    /// <summary>
    /// Gives the next level what the player has earned here and not taken. Also asked before the journey, to say what it brings.
    /// </summary>
    public virtual void LeaveGifts(LocalLevelsManagerSave next) { }

    /// <summary>Called when the player sets out for the next level. Changes that are made here are still saved.</summary>
    public virtual void PrepareForTransfer() { }
}
