using Farmstead.Core;
using Farmstead.Saving;

namespace Farmstead.Cafe;

/// <summary>What is saved of the animals for the whole game, and not for one level.</summary>
[SaveName("AnimalsSaveData")]
public sealed class AnimalsSaveData : StovanicSaveData
{
    /// <summary>What is saved of each animal for the whole game, by the animals' names.</summary>
    [StovanicSave] public Dictionary<string, AnimalSaveData> Animals { get; private set; } = [];

    public AnimalSaveData GetSaveData(Animal animal) => Animals.ExtractValue(animal.AnalyticsName);
}

public sealed class AnimalSaveData
{
    /// <summary>When the player was last good to the animal.</summary>
    public DateTime LastActivatedDate { get; set; }
}

/// <summary>What a level keeps of its animals.</summary>
public sealed class LevelAnimalsSaveData
{
    /// <summary>What the level keeps of each animal, by the animals' names.</summary>
    public Dictionary<string, LevelAnimalSaveData> Animals { get; set; } = [];

    public LevelAnimalSaveData GetSaveData(Animal animal) => Animals.ExtractValue(animal.AnalyticsName);
}

public sealed class LevelAnimalSaveData
{
    public int CollectCount { get; set; }
}
