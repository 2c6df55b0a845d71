using Farmstead.Configs;
using Farmstead.Core;
using Farmstead.Outside;
using Farmstead.Saving;
using Farmstead.Services;
using Farmstead.Ui;

namespace Farmstead.Life;

/// <summary>A request to delete everything that is known of the player.</summary>
public sealed class DeletePlayerDataSetup
{
    /// <summary>The popup when the player's data is deleted; may be missing.</summary>
    public ResourceAssetLink? FinalPopup { get; init; }

    /// <summary>Called with whether the player's account is gone. If so, the game must end.</summary>
    public Action<bool>? Callback { get; init; }
}

/// <summary>Restarts the game in place, deletes what the player has, and ends the program.</summary>
public sealed class GameManager : Singleton<GameManager>
{
    /// <summary>The key that blocks interface and saving while the player's data is deleted.</summary>
    public const string DeleteAccountKey = "delete_account";

    /// <summary>The key that blocks saving and stops the game while it restarts.</summary>
    public const string RestartKey = "restart";

    private const int LoadingScene = 0;
    private static readonly PerHost<RestartAnnouncement> Announcement = new();

    /// <summary>
    /// Tells each phase of a restart of the game to everybody who subscribed before the phase began, in that order.
    /// </summary>
    public static event Action<GameRestartState>? OnGameRestart
    {
        add => Announcement.Value.Subscribers += value;
        remove => Announcement.Value.Subscribers -= value;
    }

    /// <summary>Whether the game restarts in place, from the beginning of that to its end.</summary>
    public static bool IsRestart
    {
        get => Announcement.Value.IsRestart;
        private set => Announcement.Value.IsRestart = value;
    }

    /// <summary>Whether the game is on the way from its loading scene to the farm.</summary>
    public static bool IsStarting
    {
        get => Announcement.Value.IsStarting;
        set => Announcement.Value.IsStarting = value;
    }

    /// <summary>The settings for how the program runs.</summary>
    public CommonGameConfig? GameSetupConfig { get; private set; }

    /// <summary>
    /// Saves, tears everything down and starts again, as after a change of account. A game that still starts does so first.
    /// </summary>
    /// <param name="beforeRestart">Called when everything is saved; if it fails the game goes on as it was.</param>
    public static async Task TryRestartGame(Action? beforeRestart = null)
    {
        while (IsStarting && !IsRestart) await Clock.NextFrame();
        if (!IsCreated || IsRestart) return;
        IsRestart = true;
        SaveAndBlock(beforeRestart);
        TimeManager.Instance.SetZeroImmediate(RestartKey);
        EngineHost.Current.Tweens.KillAll();
        StopDelays();
        Announce(GameRestartState.Prepare);

        Scenes.Load(LoadingScene);
        // During this frame the new loading scene starts, so that it can tell a restart of the game from a first start.
        await Clock.NextFrame();

        StopDelays();
        Announce(GameRestartState.Disposing);
        Announce(GameRestartState.Clear);
        Announcement.Value.Subscribers = null;
        ButtonPointerListener.GameRestart();
        CustomStandaloneInputModule.GameRestart();
        EngineHost.Current.Tweens.KillAll();
        RunClock();
        IsRestart = false;
    }

    public override void Initialize() => GameSetupConfig = GameConfigsProvider.Instance.GetConfig<CommonGameConfig>();

    public void QuitGame() => Application.AskToQuit();

    /// <summary>
    /// Deletes the player's account with everything in it. What lies on this machine goes last, when the account is gone: a
    /// deletion that fails costs the player nothing.
    /// </summary>
    public async Task DeletePlayerData(DeletePlayerDataSetup setup)
    {
        ScreensManager.Instance.BlockUi(DeleteAccountKey);
        var isSuccess = await TryDelete();
        // The farm has no records any more, so it must not go on behind the farewell.
        if (isSuccess) TimeManager.Instance.SetZeroImmediate(DeleteAccountKey);
        ScreensManager.Instance.UnBlockUi(DeleteAccountKey);
        if (isSuccess && setup.FinalPopup is { IsEmpty: false } link
            && ScreensManager.Instance.ShowPopup<PopupBase>(link) is { } farewell)
            await farewell.UntilHidden();
        setup.Callback?.Invoke(isSuccess);
    }

    /// <summary>
    /// Announces a phase of the game's restart to whoever listens: a service that fails does not leave the game half torn down.
    /// </summary>
    private static void Announce(GameRestartState phase) =>
        Listeners.Tell(Announcement.Value.Subscribers, phase, $"The restart's phase {phase}");

    private static async Task<bool> TryDelete()
    {
        var save = StovanicSave.Instance;
        save.IsSaveAvailable.SetValue(DeleteAccountKey, false);
        try
        {
            await OutsideServices.Current.ForgetElsewhere();
            await save.ClearRemoteData();
            await AuthService.Instance.DeleteAccount();
            await OutsideServices.Current.Events.Forget();
            await save.ClearAllData();
            Disk.Delete(SecretPreferences.KeyFile);
            Log.Forget();
            return true;
        }
        catch (Exception exception)
        {
            Log.Error($"Delete account failed. {exception.Message}");
            save.IsSaveAvailable.SetValue(DeleteAccountKey, true);
            return false;
        }
    }

    private static void SaveAndBlock(Action? beforeRestart)
    {
        var save = StovanicSave.Instance;
        save.SaveAll(SaveType.FileSystem);
        save.IsSaveAvailable.SetValue(RestartKey, false);
        try
        {
            beforeRestart?.Invoke();
        }
        catch
        {
            save.IsSaveAvailable.SetValue(RestartKey, true);
            IsRestart = false;
            throw;
        }
    }

    private static void StopDelays()
    {
        if (DelayManager.IsCreated) DelayManager.Instance.StopRoutines();
    }

    /// <summary>
    /// After a restart, lets the game's clock run as at the first start, since those who had stopped the time are gone.
    /// </summary>
    private static void RunClock()
    {
        Clock.Scale = FrameClock.DefaultScale;
        Clock.FixedDelta = FrameClock.DefaultFixedDelta;
        Clock.MaximumDelta = FrameClock.DefaultMaximumDelta;
    }

    private sealed class RestartAnnouncement
    {
        public Action<GameRestartState>? Subscribers { get; set; }

        public bool IsRestart { get; set; }

        public bool IsStarting { get; set; }
    }
}
