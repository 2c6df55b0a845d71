using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.Rewards;

/// <summary>A container that shows counters together: those that all screens share, or those that one of them adds.</summary>
public sealed class ResourceContainerView : Component
{
    /// <summary>Extensions that say what a row of the player's money counters does with the rewards that it shows.</summary>
    [Authored] private List<ResourceContainerViewExt> _exts = [];

    private readonly List<CommonRewardEntity> _rewardsEntities = [];
    private ExtController<ResourceContainerViewExt>? _extController;

    public ExtController<ResourceContainerViewExt> Exts => _extController ?? CreateExts();

    /// <summary>
    /// The screen or popup that shows the row of money counters; known only while the row is initialised, as are its rewards.
    /// </summary>
    public ICanvasVisual VisualRoot { get; private set; } = null!;

    public IReadOnlyList<CommonRewardEntity> RewardsEntities => _rewardsEntities;

    public void Initialize(IEnumerable<RewardSO> rewards, ICanvasVisual visualRoot)
    {
        VisualRoot = visualRoot;
        foreach (var reward in rewards) _rewardsEntities.Add(new CommonRewardEntity(reward, 0));
        Exts.Initialize();
    }

    public void Dispose()
    {
        Exts.Dispose();
        _rewardsEntities.Clear();
    }

    private ExtController<ResourceContainerViewExt> CreateExts()
    {
        _extController = ExtController.Of<ResourceContainerViewExt, ResourceContainerView>(this);
        _extController.AddExts(_exts);
        _extController.Create();
        return _extController;
    }
}

/// <summary>Adds something to a group of counters for what the player owns.</summary>
public abstract class ResourceContainerViewExt : OwnedPart<ResourceContainerView>
{
    public ResourceContainerView ContainerView => Owner;
}

/// <summary>Knows the counters of the player's things that one part of the screen shows.</summary>
public interface IRewardsUiContainerView
{
    IEnumerable<RewardView> RewardsUi { get; }
}
