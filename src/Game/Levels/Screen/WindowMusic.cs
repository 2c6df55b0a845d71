using Farmstead.Audio;
using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.Levels;

/// <summary>
/// A window's own music, behind which all music of the level steps back. It goes on in the next window that has the same.
/// </summary>
public sealed class WindowMusic : Component, IScreenComponent
{
    /// <summary>The name of the volume that only the music of windows has.</summary>
    private const string Volume = "Window";

    /// <summary>The volume of the level's music while windows with other music are open.</summary>
    private const string LevelVolume = "BehindWindow";

    /// <summary>Seconds for which the music of a closed window goes on, soon unheard: another window may take it over.</summary>
    private const float Patience = 30;

    /// <summary>The music of all windows that are open.</summary>
    private static readonly PerHost<List<WindowMusic>> Open = new();

    [Authored] private AudioSystemUnit _music = null!;

    /// <summary>Seconds in which it fades.</summary>
    [Authored] private float _fadeDuration = 0.8f;

    internal static bool IsAnyOpen => Open.Value.Exists(static window => window.Exists());

    public ICanvasVisual VisualRoot { get; set; } = null!;

    public void Show()
    {
        Open.Value.Add(this);
        // The level may play the same already, as during a festival: that neither begins nor ends with the window.
        if (!AudioSystemManager.Instance.TryGetExisted(_music, out var music) || IsOfWindow(music))
            Fade(AudioSystemManager.Instance.PlayExisted(_music), Volume, 1);
        FadeLevel();
        this.AtEnd(() =>
        {
            // A window that was destroyed while it was open has never closed.
            Open.Value.RemoveAll(window => window == this || !window.Exists());
            if (!IsOpen(_music)) Leave();
            FadeLevel();
        });
    }

    /// <summary>Leaves a window's music to a level that has the same: otherwise it would end soon after the window.</summary>
    public static void LeaveToLevel(AudioSystemSource music)
    {
        if (IsOfWindow(music)) music.ApplyVolume(new ApplyVolumeInfo(Volume, 1, 0.8f, Callback: () => music.Volumes.RemoveValue(Volume)));
    }

    private static bool IsOpen(AudioSystemUnit? music) => Open.Value.Exists(window => window._music == music);

    private static bool IsOfWindow(AudioSystemSource music) => music.Volumes.TryGetValue(Volume, out _);

    /// <summary>
    /// Lets the level be heard only where no window has other music. Besides its own tune it may play that of a festival.
    /// </summary>
    private void FadeLevel()
    {
        if (Level.Current?.LevelMusic is not { } level) return;
        foreach (var music in level.Group.Sources)
            if (!music.IsFree && !IsOfWindow(music)) Fade(music, LevelVolume, Open.Value.Count == 0 || IsOpen(music.Unit) ? 1 : 0);
    }

    private void Fade(AudioSystemSource? music, string key, float volume)
    {
        if (music?.Volumes.TryGetValue(key, out _) == false) music.Volumes.SetValue(key, 1);
        music?.ApplyVolume(new ApplyVolumeInfo(key, volume, _fadeDuration));
    }

    private void Leave()
    {
        if (!AudioSystemManager.Instance.TryGetExisted(_music, out var music) || !IsOfWindow(music)) return;
        var fall = new Curve(new CurveKey(0, 0), new CurveKey(_music.StopDuration / Patience, 1), new CurveKey(1, 1));
        music.ApplyVolume(new ApplyVolumeInfo(Volume, 0, Patience, fall, () => AudioUtils.Stop(music)));
    }
}

/// <summary>Holds while a window with music of its own is open.</summary>
public sealed class WindowMusicCondition : OneCommonConditionBase
{
    public override IConditionController ConditionController => ScreensManager.Instance.PopupsListener;

    protected override bool IsSuccessImpl => WindowMusic.IsAnyOpen;
}
