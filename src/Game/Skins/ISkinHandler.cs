using System.Diagnostics.CodeAnalysis;
using Farmstead.Core;
using Farmstead.Money;
using Farmstead.Rewards;

namespace Farmstead.Skins;

/// <summary>A store of what the player has of one kind of clothing, of which exactly one piece is worn.</summary>
public interface ISkinHandler : IHandler
{
    event Action<SkinRewardEntity>? OnDisuseSkin;

    event Action<SkinRewardEntity>? OnChangeUsedSkin;

    event Action<SkinRewardEntity>? OnAddNewSkin;

    event Action<SkinRewardEntity>? OnRemoveSkin;

    /// <summary>Raised when a piece became new, or the player has looked at one.</summary>
    event Action? OnChangeAnyNew;

    SkinsResourcesConfig Config { get; }

    string SkinType { get; }

    /// <summary>What the debug menu calls this kind of clothing.</summary>
    string MarketingName { get; }

    /// <summary>What is worn; nothing only when the kind has nothing to wear.</summary>
    SkinRewardEntity? UsedSkinEntity { get; }

    SkinRewardEntity? DefaultSkinEntity { get; }

    /// <summary>The clothes that can be had, in the order in which they are shown.</summary>
    IReadOnlyDictionary<string, ISkinReward> AvailableSkinsRewards { get; }

    /// <summary>What the player has just now, by the id of the skin. Later changes do not reach this list.</summary>
    IReadOnlyDictionary<string, List<SkinRewardEntity>> PurchasedSkinEntities { get; }

    /// <summary>The pieces with one id that the player has just now. Later changes do not reach the list.</summary>
    IReadOnlyList<SkinRewardEntity> PiecesOf(string id);

    /// <summary>The clothes that could still be collected, in the order in which they are shown.</summary>
    IReadOnlyList<RewardSO> NotPurchasedSkins { get; }

    /// <summary>Whether there is a piece that the player has not looked at.</summary>
    bool HasAnyNewSkin { get; }

    /// <summary>What is saved of the piece that is being earned step by step.</summary>
    ProgressHandlerSaveData ProgressSaveData { get; }

    ExtController<SkinHandlerExt> Exts { get; }

    void AddSkin(SkinRewardEntity entity, ResourceChangeInfo changeInfo);

    void RemoveSkin(SkinRewardEntity entity, ResourceChangeInfo changeInfo);

    bool HasResource(SkinRewardEntity entity);

    /// <summary>Whether the player has at least one piece of this clothing.</summary>
    bool HasResource(ISkinReward reward);

    /// <summary>Lets Robin wear a piece that the player has.</summary>
    void Use(string skinId, int index);

    /// <summary>Lets Robin wear what everybody has.</summary>
    void UseDefault();

    bool IsNewSkin(string skinId, int index);

    /// <summary>Says whether the player has yet to look at a piece.</summary>
    void SetNew(string skinId, int index, bool value);

    /// <summary>Gives one of every piece that the player does not have, for trying out.</summary>
    void UnlockAll();

    /// <summary>Gives one more of every piece, for trying out.</summary>
    void AddAll();

    /// <summary>Leaves the player with what everybody has, for trying out.</summary>
    void ReturnSkinsToDefault();

    /// <summary>
    /// The player's piece with an id and an index; where the player has none such, the one that they could get. None for an
    /// unknown id.
    /// </summary>
    SkinRewardEntity? GetEntityForId(string id, int index);

    bool TryGetEntityForId(string id, [NotNullWhen(true)] out SkinRewardEntity? entity) => TryGetEntityForId(id, 0, out entity);

    bool TryGetEntityForId(string id, int index, [NotNullWhen(true)] out SkinRewardEntity? entity) =>
        (entity = GetEntityForId(id, index)) is not null;
}
