using Farmstead.Saving;

namespace Farmstead.Economy;

/// <summary>The upgrades of versions that kept them apart from their level. The farm's next level takes them over.</summary>
[SaveName("BoostersSaveData")]
public sealed class BoostersSaveData : StovanicSaveData
{
    /// <summary>Ids of what was bought, in that order.</summary>
    [StovanicSave] public List<string> Purchased { get; set; } = [];
}
