using Farmstead.Core;

namespace Farmstead.Levels;

/// <summary>A part of the level that it takes through its life and refreshes in every frame.</summary>
public interface IAutoLevelComponent : IFollower
{
    /// <summary>Called in every frame from the start of the level, with the frame's game seconds.</summary>
    void Refresh(float deltaTime);

    void Create(Level level);

    void FinishSetup();

    void PreInitialize();

    void Initialize();

    void Dispose();

    void StartLevel();

    void FinishLevel();

    /// <summary>
    /// Keeps where people stand and what guests have ordered. The level calls neither this nor its counterpart: it always
    /// begins with new guests.
    /// </summary>
    void TrySave();

    void TryLoadSave();
}
