using Farmstead.Cafe;
using Farmstead.Money;
using Farmstead.Rewards;

namespace Farmstead.Skins;

/// <summary>A piece of clothing, as it is given to the player.</summary>
public interface ISkinReward
{
    /// <summary>The kind of clothing, as its store calls it.</summary>
    string SkinType { get; }

    string Id { get; }

    /// <summary>The id in the saves of earlier versions.</summary>
    string OldSkinId { get; }

    string AnalyticsName { get; }

    string AnalyticsRarity { get; }

    string FileName { get; }

    /// <summary>The name, as the player reads it.</summary>
    string ValueText { get; }

    string RewardType { get; }

    /// <summary>The rarity, as the player reads it.</summary>
    string SkinRarity { get; }

    /// <summary>The price where it is for sale.</summary>
    CommonSpendInfo PurchaseSpendInfo { get; }

    /// <summary>How good the piece of clothing is: the better of two has more.</summary>
    float RewardWeight { get; }

    /// <summary>Whether everybody has the piece from the start.</summary>
    bool IsDefault { get; set; }

    Sprite? Sprite { get; }

    /// <summary>The picture while the player does not have it.</summary>
    Sprite? InactiveSprite { get; }

    SkinInfo SkinInfo { get; }

    ISkinHandler SkinHandler { get; }

    IReadOnlyList<SkinConfigExt> SkinConfigExts { get; }

    /// <summary>The name of the look in which the wardrobe offers it to players without it; empty where it does not.</summary>
    string OfferTag => SkinConfigExts.FirstOrDefault(static ext => ext.OfferTag.Length > 0)?.OfferTag ?? "";

    /// <summary>What the player could get next. Whoever gives the piece collects this one.</summary>
    SkinRewardEntity LockedData => SkinEntity(-1);

    /// <summary>How the piece of clothing looks in some place of the interface.</summary>
    RewardUiInfo UiInfo(string? tag);

    /// <summary>The view that shows it in some place of the interface; see <see cref="SkinUiInfoTag"/>.</summary>
    SkinUiInfo SkinUiInfo(string tag);

    /// <summary>The player's piece with an index, or the one that they do not have yet.</summary>
    SkinRewardEntity SkinEntity(int index);

    /// <summary>The name in the statistics, with what makes it different from others alike.</summary>
    string ExtendAnalyticsName(SkinRewardEntity entity);
}

/// <summary>A piece of clothing that gets better with experience.</summary>
public interface IExpReward
{
    /// <summary>How the piece gets better; none for one that always stays as it is.</summary>
    CommonProgressionConfig? ExpSettings { get; }

    /// <summary>The highest level of the piece, counted from 0.</summary>
    int MaxLevel => Progression?.MaxLevel ?? 0;

    /// <summary>The experience from which on it gets no better.</summary>
    float MaxExp => MathF.Round(Progression?.MaxValue ?? 0);

    /// <summary>The experience at which a level begins; that of the first level is there from the beginning.</summary>
    float ExpOfLevel(int level) => MathF.Round(Progression?.ValueForLevel(level) ?? 0);

    private CommonProgressionSetup? Progression => ExpSettings?.DummyProgression;

    /// <summary>The experience that a piece has, and gives to another piece that it is used up for.</summary>
    float CurrentExp(SkinRewardEntity entity);

    /// <summary>The level of the player's piece, counted from 0.</summary>
    int Level(SkinRewardEntity entity) => GetLevelSkin(CurrentExp(entity));

    int GetLevelSkin(float exp) => Progression?.LevelForValue(exp) ?? 0;

    bool IsMaxLevel(SkinRewardEntity entity) => CurrentExp(entity) >= MaxExp;
}

/// <summary>What Robin's clothes are made of: a piece, or the drawing for one.</summary>
public interface ILocalSkinReward : ISkinReward, IExpReward
{
    ItemRarityConfig RarityConfig { get; }
}

/// <summary>A piece of Robin's clothing.</summary>
public interface IItemSkinReward : ILocalSkinReward
{
    /// <summary>The part of the figure on which it is worn.</summary>
    string SkinKey => SkinType;

    /// <summary>The part of the figure that bears its object.</summary>
    SkinType AttachedSkinType { get; }

    /// <summary>Whether the piece of clothing cannot be found, only made from a drawing.</summary>
    bool IsSchemeReward { get; set; }

    CharacterSkinInfo CharacterSkinInfo { get; }
}
