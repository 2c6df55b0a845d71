using Farmstead.Cafe;
using Farmstead.Economy;
using Farmstead.Rewards;

namespace Farmstead.Skins;

/// <summary>Something to wear, as it is given to the player.</summary>
public interface ISkinReward
{
    /// <summary>The kind, as its store calls it.</summary>
    string SkinType { get; }

    string Id { get; }

    string AnalyticsName { get; }

    string AnalyticsRarity { get; }

    string FileName { get; }

    /// <summary>The better of two has more.</summary>
    float RewardWeight { get; }

    /// <summary>Everybody has it from the start.</summary>
    bool IsDefault { get; set; }

    SkinInfo SkinInfo { get; }

    ISkinHandler SkinHandler { get; }

    /// <summary>How it looks in some place of the interface.</summary>
    RewardUiInfo UiInfo(string? tag);

    /// <summary>The piece of an index that the player has, or the one that they do not have yet.</summary>
    SkinRewardEntity SkinEntity(int index);
}

/// <summary>A piece of Robin's clothing.</summary>
public interface IItemSkinReward : ISkinReward
{
    /// <summary>Where it is worn.</summary>
    string SkinKey => SkinType;

    /// <summary>The part of the figure that bears its object.</summary>
    SkinType AttachedSkinType { get; }

    CharacterSkinInfo CharacterSkinInfo { get; }

    /// <summary>From 0.</summary>
    int Level(SkinRewardEntity entity);
}

/// <summary>Keeps what the player has of one kind, of which exactly one piece is worn.</summary>
public interface ISkinHandler : IHandler
{
    event Action<SkinRewardEntity>? OnDisuseSkin;

    event Action<SkinRewardEntity>? OnChangeUsedSkin;

    event Action<SkinRewardEntity>? OnAddNewSkin;

    event Action<SkinRewardEntity>? OnRemoveSkin;

    string SkinType { get; }

    /// <summary>What is worn; none only when the kind has nothing to wear.</summary>
    SkinRewardEntity? UsedSkinEntity { get; }

    SkinRewardEntity? DefaultSkinEntity { get; }

    /// <summary>Everything of the kind, in the order in which it is shown.</summary>
    IReadOnlyDictionary<string, ISkinReward> AvailableSkinsRewards { get; }

    void AddSkin(SkinRewardEntity entity, ResourceChangeInfo changeInfo);

    void RemoveSkin(SkinRewardEntity entity, ResourceChangeInfo changeInfo);

    bool HasResource(ISkinReward reward);

    /// <summary>Wears a piece that the player has.</summary>
    void Use(string skinId, int index);

    SkinRewardEntity? GetEntityForId(string id, int index);
}
