using Farmstead.Core;
using Farmstead.Money;
using Farmstead.Rewards;

namespace Farmstead.Skins;

/// <summary>A piece that is used up for a new one.</summary>
/// <param name="Data">
/// The piece that would go; where the player has none to spare, the one that is in the way or missing.
/// </param>
public readonly record struct MergeElementInfo(ISkinReward Reward, SkinRewardEntity Data);

/// <summary>Knows whether a drawing for clothes can be used just now, and uses it.</summary>
public sealed class BlueprintSkinExt : SkinEntityExt
{
    public event Action? OnRefreshMergeInfo;

    public ChangeableValue<bool> CanCreate { get; } = new();

    /// <summary>Whether the drawing would also bring a piece that the player does not have yet.</summary>
    public bool CanCreateNew => CanCreate.Value && !Info.ResultSkinReward.SkinHandler.HasResource(Info.ResultSkinReward);

    /// <summary>What would be used up, in the drawing's order.</summary>
    public IReadOnlyList<MergeElementInfo> MergeInfos { get; private set; } = [];

    public BlueprintExtendData BlueprintSave => (BlueprintExtendData)Skin.SaveData;

    /// <summary>How many of the drawing the player has: none also when the last one was used.</summary>
    public int Count => BlueprintSave is { Index: >= 0 } save ? save.Count : 0;

    /// <summary>The piece that comes of it.</summary>
    public ISkinReward Result => Info.ResultSkinReward;

    private BlueprintSkinInfo Info => (BlueprintSkinInfo)Skin.Reward.SkinInfo;

    private IEnumerable<ISkinReward> MergeRewards => Info.MergeRewards.OfType<ISkinReward>();

    /// <summary>Makes the piece and takes away what this uses up. None while something is missing.</summary>
    public SkinRewardEntity? Merge(ResourceChangeInfo changeInfo)
    {
        if (!CanCreate.Value) return null;
        // Noted first: each of the following steps may change the choice.
        var usedUp = MergeInfos;
        var made = Info.ResultSkinReward.LockedData;
        made.Collect(changeInfo);
        Skin.UnCollect(changeInfo);
        foreach (var piece in usedUp) piece.Data.UnCollect(changeInfo);
        return made;
    }

    /// <summary>
    /// What the drawing still takes, if that is one piece and the player would get something new for it that is no worse than
    /// what Robin wears.
    /// </summary>
    public NearlyWhole? FindNearlyWhole()
    {
        if (Count == 0 || Result.SkinHandler.HasResource(Result)
            || !LocalSkinsHandler.Instance.KitsController.IsWorthHaving((IItemSkinReward)Result)) return null;
        var missing = MergeRewards.Where(static piece => !piece.SkinHandler.HasResource(piece)).Take(2).ToList();
        return missing is [RewardSO last] && SkinUtils.IsMissing(last)
            ? new NearlyWhole(new CommonRewardEntity(last, 1), Info.MergeRewards.Count - 1, Info.MergeRewards.Count) : null;
    }

    internal void RefreshCanCreate()
    {
        MergeInfos = [.. MergeRewards.Select(static reward => new MergeElementInfo(reward, FindSpare(reward)))];
        CanCreate.Value = Count > 0
            && MergeInfos.All(static piece => piece.Data.CurrentSkinState.Value == SkinState.Unlocked);
        OnRefreshMergeInfo?.Invoke();
    }

    protected override void InitializeImpl()
    {
        foreach (var store in MergeRewards.Select(static reward => reward.SkinHandler).Distinct())
        {
            store.OnAddNewSkin += OnStoreChanged;
            store.OnRemoveSkin += OnStoreChanged;
            store.OnChangeUsedSkin += OnStoreChanged;
            this.AtEnd(() =>
            {
                store.OnAddNewSkin -= OnStoreChanged;
                store.OnRemoveSkin -= OnStoreChanged;
                store.OnChangeUsedSkin -= OnStoreChanged;
            });
        }
        this.Follow(Skin.CurrentSkinState, RefreshCanCreate);
    }

    /// <summary>Of several pieces alike, the one for which the player has done least.</summary>
    private static SkinRewardEntity FindSpare(ISkinReward reward) =>
        reward.SkinHandler.PiecesOf(reward.Id).Where(static piece => !piece.IsUsed)
            .MinBy(static piece => ((IExpReward)piece.Reward).CurrentExp(piece)) ?? reward.SkinEntity(0);

    private void OnStoreChanged(SkinRewardEntity entity) => RefreshCanCreate();
}
