using System.Collections;
using Farmstead.Core;
using Farmstead.Money;
using Farmstead.Rewards;
using Farmstead.Services;
using Farmstead.Ui;

namespace Farmstead.Levels;

/// <summary>What happens when a level begins for one certain reason, such as the start of the game.</summary>
[Authored]
public sealed class LevelLaunchInfo
{
    public StartLevelType Type { get; set; }

    /// <summary>Steps at the launch of a level that run before the player is greeted.</summary>
    public SequentialExecutorImpl? BeforeWelcomeSequence { get; set; }

    /// <summary>What the player is shown as soon as the level runs.</summary>
    public SequentialExecutorImpl Sequence { get; set; } = new ListSequentialExecutorImpl();
}

/// <summary>
/// The first step that the game takes with a new level: it greets the player, starts the level, and lets what has gathered
/// meanwhile follow. A launch that was broken off goes on where it was at the next start.
/// </summary>
public sealed class LevelLaunchController : LevelController, ISequentialExec
{
    /// <summary>
    /// Seconds in which a player sees the new place before its greeting covers it. The cover of the journey takes the first of
    /// them.
    /// </summary>
    private const float FirstLook = 3;

    /// <summary>Seconds within which packs of cards open that were among the gifts of a celebration.</summary>
    private const float PacksOpening = 0.6f;

    private static readonly ResourceChangeInfo LevelReward = ResourceChangeInfo.Free("", "level_reward");

    /// <summary>
    /// What happens when a level begins, for each reason why it does. The first entry also serves every reason that has none.
    /// </summary>
    [Authored(Needed = true)] private List<LevelLaunchInfo> _launchInfos = [];

    public event Action? OnLaunchStart;

    /// <summary>Whether the launch of the level is over, with all greetings and windows that belong to it.</summary>
    public bool IsComplete { get; private set; }

    /// <summary>Whether the player reads, or is about to read, what the level has earned while they were away.</summary>
    public bool IsOfflineShowed { get; private set; }

    /// <summary>Whether the player has come from another level.</summary>
    private bool HasTravelled => Main.Provider!.Save.CompletedLevelsCount.Value > 0;

    public IEnumerator ProcessRoutine()
    {
        OnLaunchStart?.Invoke();
        var tutorials = Main.LocalProvider?.TutorialController;
        var tutorialData = new LocalTutorialExtData(Main);
        tutorials?.PreInitializeTutorial(tutorialData);
        var (change, info) = (Main.SaveData.Manager, ChooseLaunchInfo());
        if (change.LevelChangeType != LocationChangeType.None) yield return Celebrate(change);
        if (info.BeforeWelcomeSequence?.ProcessRoutine() is { } before) yield return before;
        if (change.ChangeState.HasFlag(LocationChangeState.ShowWelcome) && HasTravelled) yield return Greet(change);
        change.ChangeState &= ~LocationChangeState.ShowWelcome;
        if (change.ChangeState.HasFlag(LocationChangeState.GetReward)) yield return ShowLevelReward(change);
        change.ChangeState &= ~LocationChangeState.GetReward;
        yield return StartLevel(change);
        IsOfflineShowed = Main.OfflineRewardEntity?.CanShowPopup == true;
        if (info.Sequence.ProcessRoutine() is { } sequence) yield return sequence;
        yield return LocalGameManager.Instance.GameSequential.ProcessProxy();
        IsOfflineShowed = false;
        // The camera moves first: a tutorial can only point at what is in view.
        yield return Main.LocalCameraController.FocusCameraRoutine();
        // A player who has left this level meanwhile gets the tutorials in the next one.
        if (Main.IsLevelFinished) yield break;
        tutorials?.InitializeTutorial(tutorialData);
        IsComplete = true;
    }

    private static IEnumerator WaitForFreeScreen()
    {
        while (ScreensManager.Instance.IsScreenCovered) yield return null;
    }

    private IEnumerator Celebrate(LocalLevelsManagerSave change)
    {
        if (ShowCelebration(change) is not { } celebration) yield break;
        yield return celebration;
        // What follows would be silent: the level itself begins after the greeting.
        Main.PlayMusic();
        // The greeting waits until the player has seen the cards that came among the gifts.
        yield return Wait.RealSeconds(PacksOpening);
        yield return WaitForFreeScreen();
    }

    private IEnumerator Greet(LocalLevelsManagerSave change)
    {
        // The greeting would be silent: the level itself begins after it.
        Main.PlayMusic();
        ScreensManager.Instance.BlockUiFor(nameof(FirstLook), FirstLook);
        yield return Wait.RealSeconds(FirstLook);
        var welcome = LocationTransferManager.ShowWelcome(Main, change.LevelChangeType, FindPromise(change));
        if (welcome is not null) yield return welcome;
    }

    private IEnumerator StartLevel(LocalLevelsManagerSave change)
    {
        var isArrival = change.LevelChangeType != LocationChangeType.None && HasTravelled;
        Main.Provider!.StartLevel();
        (change.LevelChangeType, change.ChangeState) = (LocationChangeType.None, LocationChangeState.None);
        Main.IsWelcome.Value = false;
        if (!isArrival) yield break;
        // What waits does not cover the cards that came among the gifts. They open at the end of this frame.
        yield return null;
        yield return WaitForFreeScreen();
    }

    /// <summary>What the level before this one has promised; none where that was given already.</summary>
    private LevelPromise? FindPromise(LocalLevelsManagerSave change) =>
        change.ChangeState.HasFlag(LocationChangeState.GetReward) ? new LevelPromise(Main, change) : null;

    /// <summary>
    /// Celebrates the player's arrival with the gifts of the location; none when there is nothing to celebrate. Whoever leaves
    /// before they are opened is invited again. What the level before this one has promised lies among them.
    /// </summary>
    private WaitForComplete? ShowCelebration(LocalLevelsManagerSave change)
    {
        var save = Main.Provider!.Save;
        if (Main.LocationInfo?.LocationImpl is not LocalLocationInfoImpl location) return null;
        var isFeast = Main.Provider.Config.IsRoundStart;
        var gifts = isFeast ? location.FeastGifts : location.CelebrationGifts;
        if (gifts.Count == 0 || (isFeast ? save.HasFeasted : save.IsCelebrated)) return null;

        var end = new WaitForComplete();
        var promise = FindPromise(change);
        var all = new CommonRewardsList(gifts);
        foreach (var reward in promise?.Rewards ?? []) all.MergeReward(reward);
        var info = new CelebrationPopupShowInfo
        {
            Gifts = [.. all.Rewards],
            Callback = () =>
            {
                if (isFeast) save.HasFeasted = true;
                else save.IsCelebrated = true;
                promise?.Keep();
                end.Complete();
            },
        };
        CelebrationPopup? popup = isFeast
            ? ScreensManager.Instance.ShowPopup<FeastPopup>(info) : ScreensManager.Instance.ShowPopup<CelebrationPopup>(info);
        return popup is null ? null : end;
    }

    /// <summary>
    /// Hands over the promised reward where no greeting has done so. A player who leaves before taking it is asked again.
    /// </summary>
    private IEnumerator ShowLevelReward(LocalLevelsManagerSave change)
    {
        var promise = new LevelPromise(Main, change);
        if (promise.Rewards.Count == 0) yield break;
        var taken = new WaitForComplete();
        ScreensManager.Instance.ShowPopup<ListTovraRewardPopup>(new ListTovraRewardPopupShowInfo
        {
            Rewards = promise.Rewards,
            IsArrival = true,
            RewardChangeInfo = LevelReward,
            FullCoroutine = taken,
            StartCollectCallback = promise.Keep,
        });
        yield return taken;
    }

    private LevelLaunchInfo ChooseLaunchInfo()
    {
        var type = (Main.Provider?.CurrentCreateLevelInfo as LocalCreateLevelInfo)?.StartLevelType ?? StartLevelType.None;
        return _launchInfos.Find(info => info.Type == type) ?? _launchInfos.FirstOrDefault() ?? new LevelLaunchInfo();
    }
}
