using Farmstead.Core;
using Farmstead.Rewards;

namespace Farmstead.Skins;

/// <summary>Which piece of clothing is worn when the worn one is gone.</summary>
public enum RemoveUsedSkinType
{
    /// <summary>Robin then wears the piece of clothing that everybody has.</summary>
    Default = 0,

    /// <summary>When a worn piece of clothing is gone, Robin wears the first of the pieces like it, if there are any.</summary>
    FirstSkin = 1,
    LastSkin = 2,
}

/// <summary>Everything of one kind that the player can wear. The game finds it by a part of its name.</summary>
public sealed class SkinsResourcesConfig : ConfigAsset, ISelfChecking
{
    /// <summary>The pieces of clothing that everybody has from the start. The first one is worn.</summary>
    [Authored] public List<RewardSO> DefaultSkins { get; private set; } = [];

    /// <summary>All pieces of this kind of clothing, in the order in which they are shown.</summary>
    [Authored(Needed = true)] public List<RewardSO> AvailableSkins { get; private set; } = [];

    /// <summary>
    /// What the debug menu calls the kind of clothing; left out, the name of the store that keeps such clothes.
    /// </summary>
    [Authored] public string MarketingName { get; private set; } = "";

    /// <summary>
    /// While all these conditions hold, Robin puts on a piece of clothing that the player gets for a place where he wears
    /// nothing of his own.
    /// </summary>
    [Authored] public List<CommonConditionBase> FillConditions { get; private set; } = [];

    [Authored] public RemoveUsedSkinType UsedRemoveType { get; private set; }

    /// <summary>What is special about the kind of clothing, such as a piece that is earned step by step.</summary>
    [Authored] public List<SkinHandlerConfigExt> ConfigExts { get; private set; } = [];

    public IEnumerable<string> FindMistakes()
    {
        foreach (var reward in AvailableSkins.Where(static r => r is not ISkinReward))
            yield return $"{reward.FileName} cannot be worn.";
        foreach (var other in AvailableSkins.OfType<IItemSkinReward>().Where(piece => piece.SkinType != Name))
            yield return $"{((RewardSO)other).FileName} has the \"skinType\" \"{other.SkinType}\" and stands among \"{Name}\".";
        if (DefaultSkins.Count == 0 && AvailableSkins.Exists(static piece => piece is IItemSkinReward))
            yield return "A kind of clothing needs \"defaultSkins\": what Robin wears before he has anything else.";
        foreach (var missing in DefaultSkins.Except(AvailableSkins))
            yield return $"{missing.FileName} is missing among the \"availableSkins\".";
        foreach (var same in AvailableSkins.GroupBy(static r => r.Id).Where(static g => g.Count() > 1))
            yield return $"{string.Join(" and ", same.Select(static r => r.FileName))} have the same id, \"{same.Key}\".";
    }
}
