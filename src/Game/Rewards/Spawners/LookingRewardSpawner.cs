using Farmstead.Ui;

namespace Farmstead.Rewards;

/// <summary>A spawner of views that knows how rewards look in its place of the interface.</summary>
public abstract class LookingRewardSpawner : RewardSpawner, ISelfChecking
{
    /// <summary>The place whose look the reward has: one of RewardUiElementTag.</summary>
    [Authored(Words = typeof(RewardUiElementTag))] public string Tag { get; set; } = "";

    /// <summary>How rewards look in this place of the interface, where that differs from their usual look.</summary>
    [Authored] public RewardUiInfo OverrideInfo { get; private set; } = new();

    /// <summary>
    /// The name under which the changed looks of the rewards are kept: it must differ from that of other places.
    /// </summary>
    [Authored] public string InfoId { get; private set; } = "";

    /// <summary>
    /// Special looks for single rewards. A reward that has one does not take the special look for all rewards.
    /// </summary>
    [Authored] public List<OverrideRewardInfo> OverrideByReward { get; private set; } = [];

    public override void ApplyInfoTag(string tag)
    {
        Tag = tag;
        base.ApplyInfoTag(tag);
    }

    /// <summary>Looks without a name of their own would be those of another place, whichever the player sees first.</summary>
    public IEnumerable<string> FindMistakes()
    {
        if (OverrideInfo.Selection != RewardUiInfoSelection.None && InfoId.Length == 0)
            yield return "The look of its own in \"overrideInfo\" needs an \"infoId\".";
        if (OverrideByReward.Exists(static own => own.OverrideInfo.Selection != RewardUiInfoSelection.None && own.InfoId.Length == 0))
            yield return "Each look in \"overrideByReward\" needs an \"infoId\".";
    }

    protected RewardUiInfo LookOf(CommonRewardEntity reward) =>
        ResourceUtils.GetUiInfo(reward.Reward, Tag, OverrideInfo, InfoId, OverrideByReward);
}

/// <summary>Gives certain rewards, which it lists, a look of their own in one part of the interface.</summary>
[Authored]
public sealed class OverrideRewardInfo
{
    public RewardUiInfo OverrideInfo { get; set; } = new();

    /// <summary>The name under which the rewards keep the special looks that they get here.</summary>
    public string InfoId { get; set; } = "";

    public RewardsContainerExt RewardContainer { get; set; } = new ListAllRewardsContainerExt();
}

/// <summary>Shows a single reward in a view that the window has from the start, instead of making a new one.</summary>
public sealed class SpecificRewardSpawner : LookingRewardSpawner
{
    [Authored] private RewardView _rewardView = null!;

    private bool _isShown;

    public override IEnumerable<RewardView> RewardsUis => _isShown ? [_rewardView] : [];

    public override RewardView Spawn(CommonRewardEntity reward, ICanvasVisual visual)
    {
        _rewardView.Initialize(reward, visual, LookOf(reward));
        _isShown = true;
        return _rewardView;
    }

    /// <summary>Shows the first of the rewards in the view; there is no room for more.</summary>
    public override void Spawn(IReadOnlyList<CommonRewardEntity> rewards, ICanvasVisual visual)
    {
        if (rewards.Count > 0) Spawn(rewards[0], visual);
    }

    public override void DeSpawn(RewardView element)
    {
        if (!_isShown || element != _rewardView) return;
        _rewardView.Dispose();
        _isShown = false;
    }
}
