using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.Rewards;

// The same for those who keep their views themselves.
public static partial class ResourceUtils
{
    /// <summary>
    /// How a reward looks in a place that changes the looks: what is said for this reward wins over what is said for all, and that
    /// over the reward's own look there.
    /// </summary>
    public static RewardUiInfo GetUiInfo(
        RewardSO reward, string tag, RewardUiInfo? overrideInfo, string infoId, IReadOnlyList<OverrideRewardInfo> overrideByReward)
    {
        var own = overrideByReward.FirstOrDefault(o => o.RewardContainer.HasReward(reward.Id, out _));
        if (own?.OverrideInfo.Selection == RewardUiInfoSelection.None) own = null;
        if (own is null && overrideInfo is null or { Selection: RewardUiInfoSelection.None }) return reward.UiInfo(tag);

        var look = RewardUiInfoContainer.Instance.GetInfo(reward.Id, own?.InfoId ?? infoId, null);
        if (look.Selection != RewardUiInfoSelection.None) return look;
        look.SetupFromInfo(own?.OverrideInfo);
        look.SetupFromInfo(overrideInfo);
        look.SetupFromInfo(reward.UiInfo(tag));
        return look;
    }

    /// <summary>Adds a view for each reward that has a look there.</summary>
    public static void CreateUiElements(
        List<RewardView> list, IEnumerable<CommonRewardEntity> rewards, SceneObject root, string tag, ICanvasVisual visual,
        params IReadOnlyList<CustomResizableRect> sizeFitters)
    {
        foreach (var reward in rewards)
        {
            var info = reward.UiInfo(tag);
            if (info.UIElement is not { } template) continue;
            var view = PoolUtils.GetFromPool(template, root);
            view.Object.MoveToFront();
            view.Initialize(reward, visual, info);
            list.Add(view);
        }
        GuiUtils.ForceRefresh(sizeFitters);
    }

    /// <summary>Lets the rewards of the views fly, each from its own place.</summary>
    public static void TryPlayAnimation(
        IEnumerable<RewardView> list, RewardAnimationInfo animationInfo, Predicate<RewardView>? predicate = null,
        Func<CurrencyAnimationSpawnInfo>? spawnInfoCreator = null)
    {
        foreach (var view in list)
        {
            if (predicate?.Invoke(view) == false) continue;
            var spawnInfo = spawnInfoCreator?.Invoke() ?? CurrencyAnimationSpawnInfo.Default;
            spawnInfo.SpawnPosition = view.Transform.Position;
            view.RewardEntity.TryPlayAnimation(animationInfo, spawnInfo);
        }
    }

    public static void DisposeUiElements(List<RewardView> elements)
    {
        foreach (var view in elements)
        {
            view.Dispose();
            PoolUtils.ReturnObject(view);
        }
        elements.Clear();
    }
}
