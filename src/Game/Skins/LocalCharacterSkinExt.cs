using Farmstead.Core;

namespace Farmstead.Skins;

/// <summary>Gives a piece of Robin's clothing its experience, and hints for the player.</summary>
public sealed class LocalCharacterSkinExt : SkinEntityExt
{
    public IItemSkinReward LocalReward => (IItemSkinReward)Skin.Reward;

    public CharacterSkinExtendData LocalSave => (CharacterSkinExtendData)Skin.SaveData;

    /// <summary>How much the piece of clothing adds to the income, by its rarity and level.</summary>
    public float Income => LocalReward.RarityConfig.IncomeOf(LocalReward.Level(Skin));

    /// <summary>Whether the piece of clothing is better than the one that is worn.</summary>
    public ChangeableValue<bool> CanNotify { get; } = new();

    /// <summary>
    /// Whether the piece of clothing is worn, and can reach its next level by using up clothes that the player can do without.
    /// </summary>
    public ChangeableValue<bool> CanUpgrade { get; } = new();

    /// <summary>
    /// Whether the player can do without the piece of clothing once the others are used up: there is another one like it, or it
    /// is no good piece, and neither a set nor a drawing needs it, nor has the player earned or bought it.
    /// </summary>
    public bool IsSpare(IReadOnlyCollection<SkinRewardEntity> usedUp) =>
        LocalReward is
        {
            RarityConfig.CanBeAutoUpgrade: true, SkinConfigExts.Count: 0,
            CharacterSkinInfo: { Set: null, BlueprintReward: null, CanDropFromChest: true },
        }
        || Skin.Handler.PiecesOf(Skin.Id).Count(alike => !usedUp.Contains(alike)) > 1;

    /// <summary>
    /// Whether the piece of clothing came only once, as the gifts of the great feasts do, and would be gone for good. Those of a
    /// set bear a sign that warns the player.
    /// </summary>
    public bool IsIrreplaceable =>
        LocalReward is { SkinConfigExts.Count: 0, CharacterSkinInfo: { Set: null, CanDropFromChest: false } }
        && Skin.Handler.PiecesOf(Skin.Id).Count == 1;

    protected override void CreateImpl()
    {
        // A new piece of clothing has the experience of its first level: that much another piece gains when this one is used
        // up for it.
        if (LocalSave.Exp == 0) LocalSave.Exp = LocalReward.ExpOfLevel(0);
    }
}
