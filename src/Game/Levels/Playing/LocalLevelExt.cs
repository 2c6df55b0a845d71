namespace Farmstead.Levels;

/// <summary>The base of what features add to the farm's levels.</summary>
public abstract class LocalLevelExt : CommonLevelExt
{
    public Level LocalLevel { get; private set; } = null!;

    /// <summary>Called when the player sets out for the next level. Changes that are made here are still saved.</summary>
    /// <param name="next">Takes along what the player has earned here and not taken.</param>
    public virtual void PrepareForTransfer(LocalLevelsManagerSave next) { }

    protected override void CreateImpl()
    {
        base.CreateImpl();
        LocalLevel = (Level as Level)!;
    }
}
