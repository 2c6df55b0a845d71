using Farmstead.Core;

namespace Farmstead.Economy;

/// <summary>What a level remembers of its upgrades.</summary>
public sealed class LevelBoostersSave
{
    /// <summary>Ids of what was bought, in that order.</summary>
    public List<string> Purchased { get; set; } = [];

    /// <summary>When the adverts that pay for upgrades are complete again; the smallest date while they are.</summary>
    public DateTime SpecialAdResetDate { get; set; }

    /// <summary>How many adverts can still pay for upgrades.</summary>
    public ChangeableValue<int> SpecialAdLeft { get; set; } = new(0);

    /// <summary>Goes on from what an earlier version has remembered, which forgets it.</summary>
    public void Migrate(BoostersSaveData old) => (Purchased, old.Purchased) = (old.Purchased, []);
}
