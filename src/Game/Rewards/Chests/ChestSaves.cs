using Farmstead.Money;
using Farmstead.Saving;

namespace Farmstead.Rewards;

/// <summary>A chest that the player has and has not opened yet, and where it came from.</summary>
public readonly record struct ChestSaveInfo(string Id, string Placement, string PurchaseType, string Purpose)
{
    public ChestSaveInfo(LocalChestReward chest, ResourceChangeInfo changeInfo)
        : this(chest.Id, changeInfo.Placement, changeInfo.PurchaseType, changeInfo.Purpose) { }

    /// <summary>What lies in the chest; none until the player has seen it for the first time.</summary>
    public List<ChestThing>? Things { get; init; }
}

/// <summary>Something that lies in a closed chest.</summary>
public readonly record struct ChestThing(string Id, double Value);

/// <summary>What is saved of the player's chests.</summary>
[SaveName("ChestsHandlerSaveData")]
public sealed class ChestsHandlerSaveData : StovanicSaveData
{
    /// <summary>How many chests the player has opened so far.</summary>
    [StovanicSave] public int OpenedCount { get; set; }

    /// <summary>The chests that are still closed, in the order in which they came.</summary>
    [StovanicSave] public List<ChestSaveInfo> Purchased { get; private set; } = [];

    /// <summary>The closed chests that the content does not know at present, until it knows them again.</summary>
    [StovanicSave] public List<ChestSaveInfo> Unknown { get; private set; } = [];

    /// <summary>When there is a free chest again.</summary>
    [StovanicSave] public DateTime AdChestCooldownFinishDate { get; set; }

    /// <summary>How earlier versions kept the closed chests; read once.</summary>
    [StovanicSave] public List<string> PurchasedChests { get; private set; } = [];

    /// <summary>Where in the game the player got each of the closed chests, as far as earlier versions knew it.</summary>
    [StovanicSave] public List<string> PurchasedChestsPlacements { get; private set; } = [];

    /// <summary>
    /// Puts chests aside that are not in the game, since they would keep the others from being opened, and takes back those that
    /// are in it again.
    /// </summary>
    public void Sort(Predicate<ChestSaveInfo> isKnown)
    {
        var all = Purchased.Concat(Unknown).ToLookup(chest => isKnown(chest));
        (Purchased, Unknown) = ([.. all[true]], [.. all[false]]);
    }

    /// <summary>Takes over the closed chests that an earlier version has kept.</summary>
    public void TakeOverOldChests()
    {
        for (var i = 0; i < PurchasedChests.Count; i++)
            Purchased.Add(new ChestSaveInfo(
                PurchasedChests[i], PurchasedChestsPlacements.ElementAtOrDefault(i) ?? "level_reward", "untracked", ""));
        PurchasedChests.Clear();
        PurchasedChestsPlacements.Clear();
    }
}

/// <summary>One of the player's closed chests.</summary>
/// <param name="Index">The chest's place among the player's; below 0 there is none.</param>
public readonly record struct LocalChestInfo(
    int Index, LocalChestReward? Reward, string Placement, string PurchaseType, string Purpose)
{
    public static readonly LocalChestInfo Default = new(-1, null, "", "", "");

    public LocalChestInfo(int index, LocalChestReward reward, ChestSaveInfo saved)
        : this(index, reward, saved.Placement, saved.PurchaseType, saved.Purpose) { }
}
