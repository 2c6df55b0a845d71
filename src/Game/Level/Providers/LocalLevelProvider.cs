/*
 * Holds the current level under its own type from set-up to disposal, and hands it the save that
 * came with the creation request.
 */
namespace Farmstead.Levels;

/// <summary>Runs the farm's levels.</summary>
public sealed class LocalLevelProvider : LevelProvider
{
    /// <summary>The current level.</summary>
    public Level? Level { get; private set; }

    protected override void SetupLevelImpl()
    {
        base.SetupLevelImpl();
        Level = GetCurrentLevel<Level>();
        // A request of another type leaves `SaveData` as it was.
        if (Level is not null && CurrentCreateLevelInfo is LocalCreateLevelInfo request) Level.SaveData = request.SaveData;
    }

    protected override void DisposeCurrentLevelImpl()
    {
        base.DisposeCurrentLevelImpl();
        Level = null;
    }
}
