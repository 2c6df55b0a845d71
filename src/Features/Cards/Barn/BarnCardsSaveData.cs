using Farmstead.Core;
using Farmstead.Rewards;
using Farmstead.Saving;

namespace Farmstead.Cards;

/// <summary>What the player's barn holds, by the ids of the rewards and rounds.</summary>
[SaveName("BarnCards.BarnCardsSaveData")]
public sealed class BarnCardsSaveData : StovanicSaveData
{
    [StovanicSave] public Dictionary<string, BarnCardData> CardSaves { get; private set; } = [];

    [StovanicSave] public Dictionary<string, BarnBlueprintSave> BlueprintSaves { get; private set; } = [];

    [StovanicSave] public Dictionary<string, CycleRewardSaveData> CycleRewardSaves { get; private set; } = [];

    [StovanicSave] public UpgradableRewardSave UpgradableSave { get; private set; } = new();

    /// <summary>Whether the barn's first gift still waits.</summary>
    [StovanicSave] public bool IsFirstGiftLeft { get; set; } = true;

    /// <summary>The id of the card that the player found last; empty before the first.</summary>
    [StovanicSave] public string LastFound { get; set; } = "";
}

/// <summary>How far the player is with a card of the barn.</summary>
public sealed class BarnCardData
{
    public ChangeableValue<bool> IsPurchased { get; set; } = new();

    /// <summary>The number of copies that upgrades have put into the card.</summary>
    public ChangeableValue<float> CurrentExpValue { get; set; } = new();

    /// <summary>Copies of the barn card that the player has, and that wait to be used.</summary>
    public ChangeableValue<float> CollectedExpValue { get; set; } = new();

    /// <summary>Whether the player has the card and has not looked at it yet.</summary>
    public ChangeableValue<bool> IsNew { get; set; } = new();

    /// <summary>Whether the player has not seen yet that this copy of the card is the first one.</summary>
    public bool IsFirstDrop { get; set; } = true;
}

/// <summary>How many copies of a recipe there are.</summary>
public sealed class BarnBlueprintSave
{
    public ChangeableValue<int> Count { get; set; } = new();

    /// <summary>Whether the player has ever had this recipe, also when none is left.</summary>
    public ChangeableValue<bool> IsFound { get; set; } = new();

    /// <summary>Whether the player has not looked at the recipe yet.</summary>
    public ChangeableValue<bool> IsNew { get; set; } = new();
}

/// <summary>What is saved of how good packs of cards are.</summary>
public sealed class UpgradableRewardSave
{
    /// <summary>How many times the player has found cards or a recipe.</summary>
    public ChangeableValue<float> CurrentProgression { get; set; } = new();

    /// <summary>The number of the next present that the player gets in the barn for better packs of cards.</summary>
    public ChangeableValue<int> LastCollectedRewardLevel { get; set; } = new();
}
