using Farmstead.Core;
using Farmstead.Money;

namespace Farmstead.LadderRewards;

/// <summary>The ladders of rewards, which take turns.</summary>
public sealed class ManagerConfig : ConfigAsset
{
    /// <summary>All ladders, in the order of their turns.</summary>
    [Authored(Needed = true)] public List<EntityConfig> Entities { get; private set; } = [];

    /// <summary>The first ladder comes when all of these conditions hold.</summary>
    [Authored] public List<CommonConditionBase> Conditions { get; private set; } = [];
}

/// <summary>A ladder: gifts that the player gets one after the other, some for nothing, some for a price.</summary>
public sealed class EntityConfig : ConfigAsset, ISelfChecking
{
    /// <summary>Names the ladder in saves.</summary>
    [Authored, Guid] public string Id { get; private set; } = "";

    [Authored] public string AnalyticsName { get; private set; } = "";

    /// <summary>The least income that counts for its coins, which grow with the income.</summary>
    [Authored] public float DefaultIncome { get; private set; } = 2;

    [Authored] public Sprite ButtonIcon { get; private set; } = null!;

    /// <summary>For how long the ladder can be climbed.</summary>
    [Authored(Needed = true)] public TimeInfo ActiveDuration { get; private set; }

    /// <summary>How long the ladder rests afterwards.</summary>
    [Authored] public TimeInfo LockedDuration { get; private set; }

    /// <summary>The steps, from below.</summary>
    [Authored(Needed = true)] public List<MultiStateRewardInfo> Infos { get; private set; } = [];

    /// <summary>A window with as many steps.</summary>
    [Authored, ResourceLink(typeof(LadderRewardsPopup))] public ResourceAssetLink Popup { get; private set; } = new();

    public IEnumerable<string> FindMistakes()
    {
        if (!Popup.IsEmpty && Popup.GetLoadedAssetAs<LadderRewardsPopup>() is { } window && window.StepsCount != Infos.Count)
            yield return $"The ladder has {Infos.Count} steps, but {Popup.Name} shows {window.StepsCount}.";
    }
}
