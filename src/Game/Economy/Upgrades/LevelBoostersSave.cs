namespace Farmstead.Economy;

/// <summary>What a level remembers of its upgrades.</summary>
public sealed class LevelBoostersSave
{
    /// <summary>Ids of the upgrades that were bought, in that order.</summary>
    public List<string> Purchased { get; set; } = [];

    /// <summary>Goes on from what an earlier version has remembered, which forgets it.</summary>
    public void Migrate(BoostersSaveData old) => (Purchased, old.Purchased) = (old.Purchased, []);
}
