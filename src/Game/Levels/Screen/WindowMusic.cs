using Farmstead.Audio;
using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.Levels;

/// <summary>
/// A window's own music, behind which that of the level steps back. It goes on in the next window that has the same.
/// </summary>
public sealed class WindowMusic : Component, IScreenComponent
{
    private const string Volume = "Window";

    /// <summary>Seconds for which the music of a closed window goes on, soon unheard: another window may take it over.</summary>
    private const float Patience = 30;

    /// <summary>The music of all windows that are open.</summary>
    private static readonly PerHost<List<WindowMusic>> Open = new();

    [Authored] private AudioSystemUnit _music = null!;

    /// <summary>Seconds in which the window's music fades.</summary>
    [Authored] private float _fadeDuration = 0.8f;

    public ICanvasVisual VisualRoot { get; set; } = null!;

    public void Show()
    {
        var level = LevelsManager.Instance.GetCurrentLevel<Level>()?.LevelMusic;
        Open.Value.Add(this);
        Fade(level, 0);
        Fade(AudioSystemManager.Instance.PlayExisted(_music), 1);
        this.AtEnd(() =>
        {
            // A window that was destroyed while it was open has never closed.
            Open.Value.RemoveAll(window => window == this || !window.Exists());
            if (!Open.Value.Exists(other => other._music == _music)) Leave();
            if (Open.Value.Count == 0) Fade(level, 1);
        });
    }

    private void Fade(AudioSystemSource? music, float volume)
    {
        if (music?.Volumes.TryGetValue(Volume, out _) == false) music.Volumes.SetValue(Volume, 1);
        music?.ApplyVolume(new ApplyVolumeInfo(Volume, volume, _fadeDuration));
    }

    private void Leave()
    {
        if (!AudioSystemManager.Instance.TryGetExisted(_music, out var music)) return;
        var fall = new Curve(new CurveKey(0, 0), new CurveKey(_music.StopDuration / Patience, 1), new CurveKey(1, 1));
        music.ApplyVolume(new ApplyVolumeInfo(Volume, 0, Patience, fall, () => AudioUtils.Stop(music)));
    }
}
