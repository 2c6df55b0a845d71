using Farmstead.Audio;
using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.Levels;

/// <summary>A window's own music, behind which that of the level steps back.</summary>
public sealed class WindowMusic : Component, IScreenComponent
{
    private const string Volume = "Window";

    [Authored] private AudioSystemUnit _music = null!;

    /// <summary>Seconds in which the window's music fades.</summary>
    [Authored] private float _fadeDuration = 0.8f;

    public ICanvasVisual VisualRoot { get; set; } = null!;

    public void Show()
    {
        var level = LevelsManager.Instance.GetCurrentLevel<Level>()?.LevelMusic;
        if (level?.Volumes.TryGetValue(Volume, out _) == false) level.Volumes.SetValue(Volume, 1);
        level?.ApplyVolume(new ApplyVolumeInfo(Volume, 0, _fadeDuration));
        AudioSystemManager.Instance.PlayExisted(_music);
        this.AtEnd(() =>
        {
            AudioUtils.Stop(_music);
            level?.ApplyVolume(new ApplyVolumeInfo(Volume, 1, _fadeDuration));
        });
    }
}
