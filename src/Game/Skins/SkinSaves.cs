using Farmstead.Core;
using Farmstead.Outside;
using Farmstead.Saving;

namespace Farmstead.Skins;

/// <summary>What is saved of one piece that the player has. There may be several alike.</summary>
public class SkinExtendData
{
    /// <summary>The piece's place among those alike; -1 for one that the player does not have.</summary>
    public int Index { get; set; }

    /// <summary>Whether the player has not looked at the piece yet.</summary>
    public ChangeableValue<bool> IsNewSkin { get; set; } = new();
}

/// <summary>The piece that is being earned step by step.</summary>
public sealed class ProgressHandlerSaveData
{
    /// <summary>The piece that is being collected; empty for none.</summary>
    public string LastProgressRewardId { get; set; } = "";

    /// <summary>How much of the piece is there, of 100.</summary>
    public ChangeableValue<int> CurrentProgress { get; set; } = new();
}

/// <summary>What the player has of one kind of clothing, and which of it is worn.</summary>
public abstract class SkinsResourcesSaveData<T> : StovanicSaveData where T : SkinExtendData, new()
{
    /// <summary>The player's pieces by the id of the skin, in the order of their indexes.</summary>
    [StovanicSave] public Dictionary<string, List<T>> PurchasedSkinsData { get; private set; } = [];

    [StovanicSave] public string UsedSkin { get; set; } = "";

    [StovanicSave] public int UsedSkinIndex { get; set; }

    [StovanicSave] public ProgressHandlerSaveData ProgressSave { get; private set; } = new();

    /// <summary>The pieces that earlier versions kept, under their own ids; read once.</summary>
    [StovanicSave] public List<string> PurchasedSkins { get; private set; } = [];

    /// <summary>Which of the earlier versions' pieces the player had yet to look at.</summary>
    [StovanicSave] public Dictionary<string, bool> IsNewSkins { get; private set; } = [];

    /// <summary>The first versions kept all kinds in one list, of which each takes what it knows.</summary>
    public override void SaveMigrate()
    {
        base.SaveMigrate();
        var saves = OutsideServices.Current.LegacySaves;
        PurchasedSkins = [.. saves.Load("_purchased_skins_key", ILegacySaves.CommonFile, new List<string>())];
        UsedSkin = saves.Load("_used_skins_key", ILegacySaves.CommonFile, "");
    }

    /// <summary>Takes over what an earlier version has kept.</summary>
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
}

/// <summary>A piece of Robin's clothing, which gets better with use.</summary>
public sealed class CharacterSkinExtendData : SkinExtendData
{
    public float Exp { get; set; }
}

/// <summary>A drawing; those alike are counted.</summary>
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

/// <summary>What the player has seen of the wardrobe and of each set.</summary>
[SaveName("KitsSaveData")]
public sealed class KitsSaveData : StovanicSaveData
{
    /// <summary>What is saved of each set, by its id.</summary>
    [StovanicSave] public Dictionary<string, KitSaveInfo> KitSaveInfos { get; private set; } = [];

    /// <summary>A piece has come since the player last left the wardrobe.</summary>
    [StovanicSave] public ChangeableValue<bool> HasNews { get; private set; } = new();
}

public sealed class KitSaveInfo
{
    /// <summary>Numbers of pieces of the set of which the player knows that they could wear so many.</summary>
    public List<int> AvailableNotifications { get; set; } = [];
}
