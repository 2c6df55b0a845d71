namespace Farmstead.Economy;

/// <summary>What a level remembers of its upgrades.</summary>
public sealed class LevelBoostersSave
{
    /// <summary>Ids of the upgrades that were bought, in that order.</summary>
    public List<string> Purchased { get; set; } = [];

    /// <summary>The part of the time in which work has waited of late, for each place where staff have some.</summary>
    public List<double> Waiting { get; set; } = [];

    /// <summary>Takes over the upgrades from the save of an earlier version, which forgets them.</summary>
    public void Migrate(BoostersSaveData old) => (Purchased, old.Purchased) = (old.Purchased, []);
}
