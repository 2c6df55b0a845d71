using System.Collections;
using Farmstead.Configs;
using Farmstead.Core;
using Farmstead.Money;
using Farmstead.Rewards;
using Farmstead.Services;
using Farmstead.Ui;

namespace Farmstead.Levels;

/// <summary>What happens at the launch of a level that is made for one reason.</summary>
[Authored]
public sealed class LevelLaunchInfo
{
    public StartLevelType Type { get; set; }

    /// <summary>Before the player is greeted.</summary>
    public SequentialExecutorImpl? BeforeWelcomeSequence { get; set; }

    /// <summary>When the level runs.</summary>
    public SequentialExecutorImpl Sequence { get; set; } = new ListSequentialExecutorImpl();
}

/// <summary>
/// The first step that the game takes with a new level: it greets the player, starts the level, and lets what has gathered
/// meanwhile follow. A launch that was broken off goes on where it was at the next start.
/// </summary>
public sealed class LevelLaunchController : LevelController, ISequentialExec
{
    private static readonly ResourceChangeInfo LevelReward = new("", "level_reward", "free");

    /// <summary>The first one also serves every reason that none is for.</summary>
    [Authored] private List<LevelLaunchInfo> _launchInfos = [];

    public event Action? OnLaunchStart;

    /// <summary>The whole launch is over.</summary>
    public bool IsComplete { get; private set; }

    /// <summary>The player reads what the level has earned, or is about to.</summary>
    public bool IsOfflineShowed { get; private set; }

    public IEnumerator ProcessRoutine()
    {
        OnLaunchStart?.Invoke();
        var tutorials = Main.LocalProvider?.TutorialController;
        var tutorialData = new LocalTutorialExtData(Main);
        tutorials?.PreInitializeTutorial(tutorialData);

        var change = Main.SaveData.Manager;
        var info = ChooseLaunchInfo();
        if (change.LevelChangeType != LocationChangeType.None && ShowCelebration() is { } celebration) yield return celebration;
        if (change.ChangeState.HasFlag(LocationChangeState.GetReward)) yield return ShowLevelReward(change);
        change.ChangeState &= ~LocationChangeState.GetReward;
        if (info.BeforeWelcomeSequence?.ProcessRoutine() is { } before) yield return before;
        if (change.ChangeState.HasFlag(LocationChangeState.ShowWelcome) && Main.Provider!.Save.CompletedLevelsCount.Value > 0
            && LocationTransferManager.ShowWelcome(Main, change.LevelChangeType) is { } welcome) yield return welcome;
        change.ChangeState &= ~LocationChangeState.ShowWelcome;

        Main.Provider!.StartLevel();
        (change.LevelChangeType, change.ChangeState) = (LocationChangeType.None, LocationChangeState.None);
        Main.IsWelcome.Value = false;
        IsOfflineShowed = Main.OfflineRewardEntity?.CanShowPopup == true;
        if (info.Sequence.ProcessRoutine() is { } sequence) yield return sequence;
        yield return LocalGameManager.Instance.GameSequential.ProcessProxy();

        IsOfflineShowed = false;
        // A tutorial points at what is to be seen: the view has to be there first.
        yield return Main.LocalCameraController.FocusCameraRoutine();
        // Whoever has set out meanwhile is taught in the next level.
        if (Main.IsLevelFinished) yield break;
        tutorials?.InitializeTutorial(tutorialData);
        IsComplete = true;
    }

    /// <summary>None when there is nothing to celebrate. Whoever leaves before the gifts are opened is invited again.</summary>
    private WaitForComplete? ShowCelebration()
    {
        var save = Main.Provider!.Save;
        if (save.IsCelebrated || Main.LocationInfo?.LocationImpl is not LocalLocationInfoImpl { CelebrationGifts: { Count: > 0 } gifts })
            return null;
        var end = new WaitForComplete();
        var popup = ScreensManager.Instance.ShowPopup<CelebrationPopup>(new CelebrationPopupShowInfo
        {
            Gifts = gifts.ConvertAll(static gift => new CommonRewardEntity(gift)),
            Callback = () =>
            {
                save.IsCelebrated = true;
                end.Complete();
            },
        });
        return popup is null ? null : end;
    }

    /// <summary>
    /// The player gets what the level before this one has promised for going on, and what is left over from there. Whoever leaves
    /// before taking it is asked again.
    /// </summary>
    private IEnumerator ShowLevelReward(LocalLevelsManagerSave change)
    {
        var (previous, _) = Main.Provider!.Config.LevelInfoByNumber(Main.LevelInfo!.Number - 1);
        if (previous?.GetInfoImpl<LocalLevelInfoImpl>() is not { NewLocationRewards: { Count: > 0 } promised }) yield break;
        var rewards = new CommonRewardsList(promised);
        var all = GameConfigsProvider.Instance.GetConfig<AllRewardsContainer>();
        foreach (var (id, amount) in change.LeftGifts)
            if (all?.RewardById(id) is { } gift) rewards.MergeReward(new CommonRewardEntity(gift, amount));
        var givers = Main.Exts.Exts.OfType<ILevelRewardExt>().ToArray();
        foreach (var giver in givers) giver.FillRewards(rewards);
        var taken = new WaitForComplete();
        ScreensManager.Instance.ShowPopup<ListTovraRewardPopup>(new ListTovraRewardPopupShowInfo
        {
            Rewards = rewards.Rewards,
            RewardChangeInfo = LevelReward,
            FullCoroutine = taken,
            StartCollectCallback = () =>
            {
                change.ChangeState &= ~LocationChangeState.GetReward;
                change.LeftGifts.Clear();
                foreach (var giver in givers) giver.RewardsCollected();
            },
        });
        yield return taken;
    }

    private LevelLaunchInfo ChooseLaunchInfo()
    {
        var type = (Main.Provider?.CurrentCreateLevelInfo as LocalCreateLevelInfo)?.StartLevelType ?? StartLevelType.None;
        return _launchInfos.Find(info => info.Type == type) ?? _launchInfos.FirstOrDefault() ?? new LevelLaunchInfo();
    }
}
