using Farmstead.Core;
using Farmstead.Saving;
using Farmstead.Services;
using Farmstead.Ui;

namespace Farmstead.Life;

/// <summary>The restart in place: every service ends, and the loading scene starts them anew.</summary>
public sealed partial class GameManager
{
    /// <summary>Blocks saving and stops the game while it restarts.</summary>
    public const string RestartKey = "restart";

    private const int LoadingScene = 0;

    /// <summary>Saves, tears everything down and starts again, as after a change of account.</summary>
    /// <param name="beforeRestart">Runs when everything is saved; if it fails the game goes on as it was.</param>
    public static async Task TryRestartGame(Action? beforeRestart = null)
    {
        if (!IsCreated || IsRestart) return;
        IsRestart = true;
        SaveAndBlock(beforeRestart);
        TimeManager.Instance.SetZeroImmediate(RestartKey);
        EngineHost.Current.Tweens.KillAll();
        StopDelays();
        Announce(GameRestartState.Prepare);

        Scenes.Load(LoadingScene);
        // The new loading scene starts meanwhile, so that it can tell a restart from a start.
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

    /// <summary>Whoever had stopped the time is gone, and the next one must find the clock as at the first start.</summary>
    private static void RunClock()
    {
        Clock.Scale = FrameClock.DefaultScale;
        Clock.FixedDelta = FrameClock.DefaultFixedDelta;
        Clock.MaximumDelta = FrameClock.DefaultMaximumDelta;
    }
}
