using Farmstead.Core;
using Farmstead.Saving;

namespace Farmstead.Skins;

/// <summary>Whether the player has something to wear.</summary>
public enum SkinState
{
    Locked = 0,

    /// <summary>The player has it and wears something else.</summary>
    Unlocked = 1,
    Used = 2,
}

/// <summary>One piece that the player has. There may be several alike.</summary>
public class SkinExtendData
{
    /// <summary>Its place among those alike; -1 for one that the player does not have.</summary>
    public int Index { get; set; }

    /// <summary>The player has not looked at it yet.</summary>
    public ChangeableValue<bool> IsNewSkin { get; set; } = new();
}

/// <summary>What the player has of one kind of clothing, and which of it is worn.</summary>
public abstract class SkinsResourcesSaveData<T> : StovanicSaveData where T : SkinExtendData
{
    /// <summary>By the id of the skin, the pieces in the order of their indexes.</summary>
    [StovanicSave] public Dictionary<string, List<T>> PurchasedSkinsData { get; private set; } = [];

    [StovanicSave] public string UsedSkin { get; set; } = "";

    [StovanicSave] public int UsedSkinIndex { get; set; }
}

/// <summary>A piece of Robin's clothing, which gets better with use.</summary>
public sealed class CharacterSkinExtendData : SkinExtendData
{
    public float Exp { get; set; }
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
