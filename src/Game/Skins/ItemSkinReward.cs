/*
 * Ties clothing to its rarity and its store. The generic base reads weight, texts and growth from
 * the one RarityConfig that a subclass supplies, while the experience itself stays in the save
 * data of each owned piece. ItemSkinReward takes the rarity from the piece's skin info, and the
 * sealed classes at the end only choose a store and a part of the figure.
 */
using Farmstead.Cafe;
using Farmstead.Money;

namespace Farmstead.Skins;

/// <summary>A piece of Robin's clothing, or the blueprint for one. How rare it is decides how it grows.</summary>
public abstract class LocalSkinReward<THandler, TInfo, TData> : SkinRewardSO<THandler, TData>, ILocalSkinReward
    where THandler : SkinsResourcesHandler<THandler, TData>, new()
    where TInfo : SkinInfo, new()
    where TData : SkinExtendData, new()
{
    [Authored] private TInfo _skinInfo = new();

    public override SkinInfo SkinInfo => _skinInfo;

    public TInfo TypedSkinInfo => _skinInfo;

    public abstract ItemRarityConfig RarityConfig { get; }

    /// <summary>
    /// Depends on rarity alone: two pieces of the same rarity weigh the same, whatever their
    /// levels.
    /// </summary>
    public override float RewardWeight => RarityConfig.Weight;

    public override string SkinRarity => RarityConfig.Text;

    public override string AnalyticsRarity => RarityConfig.AnalyticsName;

    /// <summary>
    /// Without settings under this tag the result is null, and IExpReward then puts the piece at
    /// level 0 with a MaxExp of 0.
    /// </summary>
    public CommonProgressionConfig? ExpSettings => RarityConfig.UiInfo(ExpSettingsInfoTag).ExpSettings;

    /// <summary>Names the look of a rarity that says how clothes of that rarity grow with experience.</summary>
    protected virtual string ExpSettingsInfoTag => ItemRarityInfoTag.Default;

    public abstract float CurrentExp(SkinRewardEntity entity);
}

/// <summary>A piece of Robin's clothing.</summary>
public abstract class ItemSkinReward<THandler>
    : LocalSkinReward<THandler, CharacterSkinInfo, CharacterSkinExtendData>, IItemSkinReward
    where THandler : CharacterSkinsHandler<THandler>, new()
{
    public CharacterSkinInfo CharacterSkinInfo => TypedSkinInfo;

    /// <summary>
    /// Everything the base class derives from the rarity throws here too when none is set.
    /// </summary>
    public override ItemRarityConfig RarityConfig => TypedSkinInfo.Rarity
        ?? throw new InvalidOperationException($"{FileName} needs an \"overrideRarity\", or a \"set\" that has a rarity.");

    public abstract SkinType AttachedSkinType { get; }

    protected override string[] Places =>
        [.. base.Places, SkinUiInfoTag.WornItem, SkinUiInfoTag.BlueprintPopup, SkinUiInfoTag.ItemMergePopup];

    public bool IsSchemeReward { get; set; }

    /// <summary>
    /// The cast requires an entity whose save data is of this clothing's type.
    /// LocalCharacterSkinExt raises an Exp of 0 to the start of the first level.
    /// </summary>
    public override float CurrentExp(SkinRewardEntity entity) => ((CharacterSkinExtendData)entity.SaveData).Exp;

    /// <summary>
    /// Levels count from 0, so a piece at level 0 ends in ":1". The cast is needed because Level is
    /// implemented only in the interface.
    /// </summary>
    public override string ExtendAnalyticsName(SkinRewardEntity entity) =>
        $"{AnalyticsName}:{((IExpReward)this).Level(entity) + 1}";

    public override IEnumerable<string> FindMistakes()
    {
        foreach (var mistake in base.FindMistakes()) yield return mistake;
        // Asks the skin info directly, since RarityConfig would throw instead of letting the
        // mistake be reported.
        if (TypedSkinInfo.Rarity is null)
            yield return "A piece of clothing needs an \"overrideRarity\", or a \"set\" that has a rarity.";
    }
}

public sealed class HeadSkinReward : ItemSkinReward<HeadSkinHandler>
{
    public override HeadSkinHandler Handler => HeadSkinHandler.Instance;

    /// <summary>
    /// Cafe must be named because a plain SkinType here means the inherited string property.
    /// </summary>
    public override SkinType AttachedSkinType => Cafe.SkinType.Head;
}

public sealed class BodySkinReward : ItemSkinReward<BodySkinHandler>
{
    public override BodySkinHandler Handler => BodySkinHandler.Instance;

    public override SkinType AttachedSkinType => Cafe.SkinType.Chest;
}

public sealed class AccessorySkinReward : ItemSkinReward<AccessorySkinHandler>
{
    public override AccessorySkinHandler Handler => AccessorySkinHandler.Instance;

    public override SkinType AttachedSkinType => Cafe.SkinType.Arms;
}

public sealed class ToolSkinReward : ItemSkinReward<ToolSkinHandler>
{
    public override ToolSkinHandler Handler => ToolSkinHandler.Instance;

    public override SkinType AttachedSkinType => Cafe.SkinType.Kit;
}
