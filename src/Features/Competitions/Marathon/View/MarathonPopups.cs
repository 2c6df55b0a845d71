using Farmstead.Core;
using Farmstead.Money;
using Farmstead.Rewards;
using Farmstead.Tasks;
using Farmstead.Ui;

namespace Farmstead.Competitions;

/// <summary>Tells what can be won in the marathon and when it comes; while it is there, also the way to it.</summary>
public sealed class EntityPopup : PopupBase
{
    [Authored] private RewardSpawner _rewardsSpawner = new RewardViewSpawnInfo();
    [Authored] private TextUniversal _timerText = null!;
    [Authored] private TimeVisualizeInfo _timerInfo = new();
    /// <summary>What is shown while the player can go to the marathon.</summary>
    [Authored] private SwitchableUiElementBase _activeSwitcher = null!;

    /// <summary>What is shown when there is nothing left to win at the marathon.</summary>
    [Authored] private SwitchableUiElementBase? _wonSwitcher;

    /// <summary>Leads to the marathon.</summary>
    [Authored] public Button JoinButton { get; private set; } = null!;

    protected override void ShowImpl()
    {
        var manager = MissionsMarathonManager.Instance;
        if (manager.Entity.Value is not { } marathon) return;
        marathon.TasksController.ChooseRewards();
        var left = marathon.TasksController.RemainingRewards;
        _rewardsSpawner.Spawn(left, this);
        _wonSwitcher?.SwitchActivity(left.Count == 0);
        this.Follow(marathon.Timer, time => _timerText.SetTime(time, _timerInfo));
        this.Follow(marathon.State, ShowState);
        // The popup speaks of this marathon, so it closes when the next one comes.
        this.Hear(manager.Entity, ClosePopup);
        this.Hear(JoinButton, Join);
    }

    protected override void HideFinishImpl() => _rewardsSpawner.DeSpawn();

    private void ShowState(MarathonEntityState state)
    {
        // The popup about the marathon makes room for the rewards, which are handed over as soon as no window is open.
        if (state == MarathonEntityState.ReadyToCollect) ClosePopup();
        else _activeSwitcher.SwitchActivity(state == MarathonEntityState.Active);
    }

    private void Join()
    {
        ClosePopup();
        MissionsMarathonManager.Instance.GoToLevel();
    }
}

/// <summary>Tells how a marathon works.</summary>
public sealed class TasksInfoPopup : PopupBase;

/// <summary>Shows the tasks of the marathon, and what can still be won.</summary>
public sealed class TasksPopup : PopupBase
{
    [Authored] private TaskRows _rows = new();
    [Authored] private TasksProgress _progress = new();
    [Authored] private RewardSpawner _rewardsSpawner = new RewardViewSpawnInfo();

    [Authored] private Button _infoButton = null!;

    [Authored] private Button _takeAllButton = null!;

    /// <summary>What is shown while gifts of more than one of the marathon's tasks wait.</summary>
    [Authored] private SwitchableUiElementBase _takeAllSwitcher = null!;

    /// <summary>What is shown when there is nothing left to win at the marathon.</summary>
    [Authored] private SwitchableUiElementBase? _wonSwitcher;

    /// <summary>Plays at the moment in which the marathon's last gift is taken.</summary>
    [Authored] private DynamicShowHideUiElementsSequence _wonAnimation = new();

    public override void Create()
    {
        base.Create();
        _wonAnimation.Create();
    }

    protected override void ShowImpl()
    {
        this.Hear(_infoButton, static () => ScreensManager.Instance.ShowPopup<TasksInfoPopup>());
        if (MissionsMarathonManager.Instance.Entity.Value is not { } marathon) return;
        var tasks = marathon.TasksController;
        tasks.ShowTasks();
        tasks.ChooseRewards();
        _rows.Show(
            tasks.CurrentMissions, this, ResourceChangeInfo.Free(Placement, MissionsUiElement.CollectPurpose));
        _progress.Follow(this, marathon);
        foreach (var task in tasks.CurrentMissions)
        {
            task.OnCollectedEvent += CountGift;
            this.AtEnd(() => task.OnCollectedEvent -= CountGift);
            this.Hear(task.State, RefreshTakeAll);
        }
        this.Hear(_takeAllButton, _rows.CollectAll);
        RefreshTakeAll();
        ShowRewards();
    }

    protected override void HideFinishImpl()
    {
        _rows.Clear();
        _rewardsSpawner.DeSpawn();
        _wonAnimation.Close();
    }

    private void RefreshTakeAll() => _takeAllSwitcher.SwitchActivity(
        MissionsMarathonManager.Instance.Entity.Value!.TasksController.CurrentMissions.Count(
            static task => task.TaskState == TaskState.ReadyToCollect) > 1);

    private void CountGift()
    {
        if (ShowRewards() == 0) _wonAnimation.ShowSilent();
    }

    /// <summary>Shows the marathon's rewards that can still be won, and answers how many kinds are left.</summary>
    private int ShowRewards()
    {
        var left = MissionsMarathonManager.Instance.Entity.Value!.TasksController.RemainingRewards;
        _rewardsSpawner.DeSpawn();
        _rewardsSpawner.Spawn(left, this);
        _wonSwitcher?.SwitchActivity(left.Count == 0);
        return left.Count;
    }
}
