using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.Rewards;

/// <summary>Makes a view for each reward.</summary>
public sealed class RewardViewSpawnInfo : LookingRewardSpawner
{
    /// <summary>The object below which the views of the rewards appear.</summary>
    [Authored] public SceneObject Root { get; private set; } = null!;

    /// <summary>Rectangles that follow the size of the views of the rewards.</summary>
    [Authored] public List<CustomResizableRect> SizeFitters { get; private set; } = [];

    /// <summary>The order in which the rewards are shown; left out, they stand in the order in which they come.</summary>
    [Authored] private RewardSortContainer? _sorter;

    private readonly List<RewardView> _rewardsUis = [];

    public override IEnumerable<RewardView> RewardsUis => _rewardsUis;

    public override RewardView? Spawn(CommonRewardEntity reward, ICanvasVisual visual)
    {
        var info = LookOf(reward);
        if (info.UIElement is not { } template) return null;
        var view = PoolUtils.GetFromPool(template, Root);
        view.Object.MoveToFront();
        view.Initialize(reward, visual, info);
        _rewardsUis.Add(view);
        return view;
    }

    public override void DeSpawn(RewardView element)
    {
        if (!_rewardsUis.Remove(element)) return;
        element.Dispose();
        PoolUtils.ReturnObject(element);
    }

    public override void FinishSpawn()
    {
        _sorter?.Sort(_rewardsUis, withSiblingsChange: true);
        GuiUtils.ForceRefresh(SizeFitters);
    }
}
