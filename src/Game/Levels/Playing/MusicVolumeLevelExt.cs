using Farmstead.Audio;

namespace Farmstead.Levels;

/// <summary>Lets the music step back where something in the level is heard.</summary>
public sealed class MusicVolumeLevelExt : LocalLevelExt
{
    /// <summary>The name under which the level's own sounds turn the game's music down.</summary>
    [Authored] private string _key = "LevelSounds";

    /// <summary>The volume of the game's music by that of the level's quietest sound.</summary>
    [Authored] private Curve _gameMusicCurve = new(new CurveKey(0, 1), new CurveKey(1, 0));

    /// <summary>The level's own music, which plays from its start to its end.</summary>
    [Authored] private List<Sound3dSfxSource> _sounds = [];

    public override void StartLevel()
    {
        foreach (var sound in _sounds) sound.Play();
    }

    public override void PreFinishLevel()
    {
        foreach (var sound in _sounds) sound.Stop();
    }

    public override void Update()
    {
        if (LocalLevel.LevelMusic is not { } music) return;
        var quietest = 1f;
        var isHeard = false;
        foreach (var sound in _sounds)
        {
            if (!sound.IsPlaying) continue;
            isHeard = true;
            quietest = Math.Min(quietest, sound.Volume);
        }
        var volume = _gameMusicCurve.Evaluate(isHeard ? quietest : 0);
        music.Volumes.SetValue(_key, volume);
        LocalLevel.MusicInstead?.Volumes.SetValue(_key, volume);
    }
}
