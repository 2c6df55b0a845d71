using Farmstead.Core;
using Farmstead.Saving;

namespace Farmstead.Economy;

/// <summary>What is saved of upgrades in all places together.</summary>
[SaveName("BoostersSaveData")]
public sealed class BoostersSaveData : StovanicSaveData
{
    /// <summary>
    /// Ids of the upgrades that were bought, in versions that kept them here. The farm's next level takes them over.
    /// </summary>
    [StovanicSave] public List<string> Purchased { get; set; } = [];

    /// <summary>
    /// When the adverts that pay for upgrades, in any place, are complete again; the smallest date while none is missing.
    /// </summary>
    [StovanicSave] public DateTime SpecialAdResetDate { get; set; }

    /// <summary>How many adverts can still pay for upgrades.</summary>
    [StovanicSave] public ChangeableValue<int> SpecialAdLeft { get; private set; } = new(0);
}
