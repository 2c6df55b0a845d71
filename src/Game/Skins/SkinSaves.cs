using Farmstead.Core;
using Farmstead.Outside;
using Farmstead.Saving;

namespace Farmstead.Skins;

/// <summary>What is saved of one piece of clothing that the player has. There may be several alike.</summary>
public class SkinExtendData
{
    /// <summary>Which of several pieces alike this is; -1 for one that the player does not have.</summary>
    public int Index { get; set; }

    /// <summary>Whether the player has not looked at it yet.</summary>
    public ChangeableValue<bool> IsNewSkin { get; set; } = new();
}

/// <summary>What is saved of the piece of clothing that is being earned step by step.</summary>
public sealed class ProgressHandlerSaveData
{
    /// <summary>The id of the piece that is being earned; empty for none.</summary>
    public string LastProgressRewardId { get; set; } = "";

    /// <summary>How much of the piece is earned, in percent.</summary>
    public ChangeableValue<int> CurrentProgress { get; set; } = new();
}

/// <summary>What the player has of one kind of clothing, and which of it is worn.</summary>
public abstract class SkinsResourcesSaveData<T> : StovanicSaveData where T : SkinExtendData, new()
{
    /// <summary>The player's clothes by the id of the skin, in the order of their indexes.</summary>
    [StovanicSave] public Dictionary<string, List<T>> PurchasedSkinsData { get; private set; } = [];

    /// <summary>Clothes that the content does not know at present, until it knows them again.</summary>
    [StovanicSave] public Dictionary<string, List<T>> UnknownSkinsData { get; private set; } = [];

    [StovanicSave] public string UsedSkin { get; set; } = "";

    [StovanicSave] public int UsedSkinIndex { get; set; }

    [StovanicSave] public ProgressHandlerSaveData ProgressSave { get; private set; } = new();

    /// <summary>What earlier versions kept, under their own ids; read once.</summary>
    [StovanicSave] public List<string> PurchasedSkins { get; private set; } = [];

    /// <summary>Which of these clothes the player had yet to look at.</summary>
    [StovanicSave] public Dictionary<string, bool> IsNewSkins { get; private set; } = [];

    /// <summary>The first versions kept all kinds in one list, of which each kind takes what it knows.</summary>
    public override void SaveMigrate()
    {
        var saves = OutsideServices.Current.LegacySaves;
        PurchasedSkins = [.. saves.Load("_purchased_skins_key", ILegacySaves.CommonFile, new List<string>())];
        UsedSkin = saves.Load("_used_skins_key", ILegacySaves.CommonFile, "");
    }

    /// <summary>
    /// Puts clothes aside that are not in the game, since nobody can wear them, and takes back those that are in it again.
    /// </summary>
    public void Sort(Predicate<string> isKnown)
    {
        Move(PurchasedSkinsData, UnknownSkinsData, id => !isKnown(id));
        Move(UnknownSkinsData, PurchasedSkinsData, isKnown);
    }

    /// <summary>Takes over the clothes that an earlier version has kept.</summary>
    /// <param name="ids">Today's id for each id of an earlier version.</param>
    public void TakeOverOldSkins(IReadOnlyDictionary<string, string> ids)
    {
        foreach (var old in PurchasedSkins)
            if (ids.TryGetValue(old, out var id) && !PurchasedSkinsData.ContainsKey(id))
                PurchasedSkinsData[id] = [new T { IsNewSkin = new ChangeableValue<bool>(IsNewSkins.GetValueOrDefault(old)) }];
        PurchasedSkins.Clear();
        IsNewSkins.Clear();
        UsedSkin = ids.GetValueOrDefault(UsedSkin, UsedSkin);
    }

    private static void Move(Dictionary<string, List<T>> from, Dictionary<string, List<T>> to, Predicate<string> isMeant)
    {
        foreach (var (id, pieces) in from.ToArray())
            if (isMeant(id) && to.TryAdd(id, pieces)) from.Remove(id);
    }
}

/// <summary>What is saved of a piece of Robin's clothing, which gets better with use.</summary>
public sealed class CharacterSkinExtendData : SkinExtendData
{
    public float Exp { get; set; }
}

/// <summary>What is saved of a drawing for clothes; those alike are counted.</summary>
public sealed class BlueprintExtendData : SkinExtendData
{
    public int Count { get; set; } = 1;
}

public abstract class CharacterSkinsSaveData : SkinsResourcesSaveData<CharacterSkinExtendData>;

[SaveName("HeadSkinSaveData")]
public sealed class HeadSkinSaveData : CharacterSkinsSaveData;

[SaveName("BodySkinSaveData")]
public sealed class BodySkinSaveData : CharacterSkinsSaveData;

[SaveName("AccessorySkinSaveData")]
public sealed class AccessorySkinSaveData : CharacterSkinsSaveData;

[SaveName("ToolSkinSaveData")]
public sealed class ToolSkinSaveData : CharacterSkinsSaveData;

[SaveName("BlueprintSaveData")]
public sealed class BlueprintSaveData : SkinsResourcesSaveData<BlueprintExtendData>;

/// <summary>What the player has seen of the wardrobe and of each set of clothes.</summary>
[SaveName("KitsSaveData")]
public sealed class KitsSaveData : StovanicSaveData
{
    /// <summary>What the player has seen of each set of clothes, by the ids of the sets.</summary>
    [StovanicSave] public Dictionary<string, KitSaveInfo> KitSaveInfos { get; private set; } = [];

    /// <summary>Whether a piece of clothing has come since the player last left the wardrobe.</summary>
    [StovanicSave] public ChangeableValue<bool> HasNews { get; private set; } = new();
}

public sealed class KitSaveInfo
{
    /// <summary>
    /// How many pieces of the set the player could wear each time that they were told so: the same number is no news again.
    /// </summary>
    public List<int> AvailableNotifications { get; set; } = [];
}
