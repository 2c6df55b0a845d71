using Farmstead.Core;
using Farmstead.Saving;

namespace Farmstead.Economy;

/// <summary>The stations of versions that kept them apart from their level. The farm's next level takes them over.</summary>
[SaveName("StationsSaveData")]
public sealed class StationsSaveData : StovanicSaveData
{
    [StovanicSave] public Dictionary<int, StationSaveData> Stations { get; set; } = [];

    [StovanicSave] public ChangeableValue<float> FullProgression { get; private set; } = new();
}
