namespace Farmstead.Skins;

/// <summary>One place of Robin's figure, and what is worn there.</summary>
/// <param name="Key">The kind of clothing.</param>
public readonly record struct SkinSlot(string Key, LocalCharacterSkinExt? SkinReward)
{
    public IItemSkinReward? ItemSkinReward => SkinReward?.LocalReward;

    public CharacterSkinInfo? SkinInfo => ItemSkinReward?.CharacterSkinInfo;

    /// <summary>The level of the piece of clothing that is worn in this place of the figure, counted from 0.</summary>
    public int Level => SkinReward is null ? 0 : SkinReward.LocalReward.Level(SkinReward.Skin);

    /// <summary>How much the worn piece of clothing adds to the income, by its rarity and level.</summary>
    public float Income => SkinReward?.Income ?? 0;
}
