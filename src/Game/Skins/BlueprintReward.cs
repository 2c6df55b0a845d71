using Farmstead.Rewards;

namespace Farmstead.Skins;

/// <summary>A blueprint that turns some pieces of clothing into a better one. The player can have several alike.</summary>
public sealed class BlueprintReward : LocalSkinReward<BlueprintHandler, BlueprintSkinInfo, BlueprintExtendData>
{
    public override BlueprintHandler Handler => BlueprintHandler.Instance;

    public override ItemRarityConfig RarityConfig => TypedSkinInfo.Rarity;

    /// <summary>The drawing lies among the pieces of the kind of clothing that it makes.</summary>
    public override string SkinType => TypedSkinInfo.ResultReward.RewardType;

    /// <summary>Whether the player can get this drawing for clothes: always, since one more is of use.</summary>
    public override bool CanCollect => true;

    protected override string ExpSettingsInfoTag => ItemRarityInfoTag.Blueprint;

    public override float CurrentExp(SkinRewardEntity entity) => ((IExpReward)this).MaxExp;

    public override IEnumerable<string> FindMistakes()
    {
        foreach (var mistake in base.FindMistakes()) yield return mistake;
        if (TypedSkinInfo.ResultReward is not IItemSkinReward) yield return "The \"resultReward\" has to be a piece of clothing.";
        if (TypedSkinInfo.MergeRewards.Exists(static piece => piece is not IItemSkinReward))
            yield return "The \"mergeRewards\" have to be pieces of clothing.";
        // If a piece of clothing were listed twice in a drawing, one copy of it would count for both.
        if (TypedSkinInfo.MergeRewards.Distinct().Count() < TypedSkinInfo.MergeRewards.Count)
            yield return "The \"mergeRewards\" have to be different pieces.";
        if (TypedSkinInfo.MergeRewards.Contains(TypedSkinInfo.ResultReward)) yield return "A drawing cannot use up what it makes.";
    }

    public override IEnumerable<string> FindMistakes(IReadOnlyList<ConfigAsset> all)
    {
        foreach (var mistake in base.FindMistakes(all)) yield return mistake;
        var everybodys = all.OfType<SkinsResourcesConfig>().SelectMany(static store => store.DefaultSkins);
        foreach (var piece in TypedSkinInfo.MergeRewards.Intersect(everybodys))
            yield return $"{piece.FileName} cannot be used up: everybody has it for good.";
        foreach (var other in all.OfType<BlueprintReward>().TakeWhile(other => other != this))
            foreach (var piece in TypedSkinInfo.MergeRewards.Intersect(other.TypedSkinInfo.MergeRewards))
                yield return $"{piece.FileName} is used up by {other.FileName}, too: the player would lose one of the two.";
    }
}

/// <summary>Which pieces of clothing a blueprint uses up, and which piece it makes of them.</summary>
public sealed class BlueprintSkinInfo : Cafe.SkinInfo
{
    /// <summary>The pieces of clothing that are used up when a better one is made by this blueprint.</summary>
    [Authored(Needed = true)] public List<RewardSO> MergeRewards { get; private set; } = [];

    /// <summary>The piece of clothing that the player gets for those which this drawing uses up.</summary>
    [Authored] public RewardSO ResultReward { get; private set; } = null!;

    public ISkinReward ResultSkinReward => (ISkinReward)ResultReward;

    public ItemRarityConfig Rarity => ((ILocalSkinReward)ResultReward).RarityConfig;
}
