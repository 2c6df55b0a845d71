using Farmstead.Core;
using Farmstead.Money;
using Farmstead.Outside;
using Farmstead.Rewards;
using Farmstead.Ui;
using Keys = Farmstead.Outside.AnalyticsKeys.Calendar;

namespace Farmstead.DailyRewards;

/// <summary>The chests below the calendar: each collected day brings the next one nearer.</summary>
public sealed class DailyRewardBarController : DailyRewardControllerBase
{
    private readonly List<DailyRewardBarEntity> _entities = [];

    /// <summary>The chest that stands in an open window.</summary>
    private DailyRewardBarEntity? _shownChest;

    public DailyRewardBarController(DailyRewardsManager manager) : base(manager)
    {
        // The game may have been closed before the next round of chests began. Saved chests that this version does not have never open.
        if (Manager.SaveData.BarInfos.Take(Manager.Config.BarRewards.Count).All(static chest => chest.State == DailyRewardState.Completed))
            Manager.ClearBarData();
        CreateEntities();
        this.Follow(Manager.SaveData.BarCounter, RefreshCounter);
    }

    /// <summary>How many collected days the next chest wants.</summary>
    public int TargetIndex { get; private set; }

    public int MaxTarget => Manager.Config.MaxBarTarget;

    /// <summary>The collected days in this round, as far as the bar reaches.</summary>
    public ChangeableValue<int> CurrentIndex { get; } = new();

    /// <summary>The chests below the calendar, in their order.</summary>
    public IReadOnlyList<DailyRewardBarEntity> Entities => _entities;

    public override bool HasNotification =>
        _entities.Exists(static chest => chest.State.Value == DailyRewardState.ReadyToCollect);

    /// <summary>
    /// The chests below the calendar that are ready once some more of its days have been collected. The one that the player is just
    /// opening is not among them.
    /// </summary>
    public IEnumerable<DailyRewardBarEntity> FindReached(int moreDays) => _entities.Where(chest => chest != _shownChest
        && chest.State.Value != DailyRewardState.Completed && chest.Target <= Manager.SaveData.BarCounter.Value + moreDays);

    /// <summary>Gives the player what lies in a chest below the calendar, without showing how it opens.</summary>
    public void TakeUnseen(DailyRewardBarEntity chest, ResourceChangeInfo change)
    {
        chest.Rewards.CollectAll(change);
        Finish(chest);
    }

    private void CreateEntities()
    {
        foreach (var chest in _entities) chest.Dispose();
        _entities.Clear();
        var infos = Manager.Config.BarRewards;
        for (var i = 0; i < infos.Count; i++)
        {
            var chest = new DailyRewardBarEntity(infos[i], Manager.SaveData.BarInfos[i]);
            chest.OnOpen += ShowChest;
            _entities.Add(chest);
        }
        RefreshTarget();
        RaiseCreated();
    }

    private void RefreshCounter(int counter)
    {
        foreach (var chest in _entities.TakeWhile(chest => chest.Target <= counter))
            if (chest.State.Value == DailyRewardState.Locked) chest.SetState(DailyRewardState.ReadyToCollect);
        // The next chest's target is set before listeners hear of the new number of days.
        RefreshTarget(Math.Clamp(counter, 0, MaxTarget));
        RaiseStateRefreshed();
        CurrentIndex.Value = Math.Clamp(counter, 0, MaxTarget);
    }

    private void RefreshTarget() => RefreshTarget(CurrentIndex.Value);

    private void RefreshTarget(int current) =>
        TargetIndex = (_entities.Find(chest => chest.Target > current) ?? _entities.LastOrDefault())?.Target ?? TargetIndex;

    /// <summary>
    /// The chest stays ready until the player has what lies in it: whoever leaves the game before finds it again.
    /// </summary>
    private void ShowChest(DailyRewardBarEntity chest)
    {
        if (chest.State.Value != DailyRewardState.ReadyToCollect) return;
        var popup = ScreensManager.Instance.ShowPopup<ChestTovraRewardPopup>(new ChestTovraRewardPopupShowInfo
        {
            // The popup gets the chest's rewards as they are written: it multiplies them by the farm's income itself.
            Rewards = [.. chest.Rewards.Entities.Select(static entry => entry.SourceReward)],
            ChestPrefab = chest.Info.UiChestPrefab.GetLoadedAssetAs<RewardChestUiController>()!,
            RewardChangeInfo = ResourceChangeInfo.Free("", AnalyticsKeys.Placements.DailyRewardsBar),
            StartCollectCallback = () => Finish(chest),
        });
        // Set only now: the window of an earlier chest, which clears it, may have been disappearing until then.
        _shownChest = chest;
        popup?.OnHide += () => _shownChest = null;
    }

    private void Finish(DailyRewardBarEntity chest)
    {
        AnalyticsManager.SendWhenActiveEvent(
            Keys.BarCollectEventName,
            new Dictionary<string, object>
            {
                [Keys.RewardParameter] = ResourceUtils.AnalyticsText(chest.Rewards.Rewards, "/"),
                [Keys.DayParameter] = chest.Target,
            });
        chest.Complete();
        if (_entities.TrueForAll(static other => other.State.Value == DailyRewardState.Completed))
        {
            Manager.ClearBarData();
            CreateEntities();
            RefreshCounter(Manager.SaveData.BarCounter.Value);
        }
        RaiseStateRefreshed();
    }
}
