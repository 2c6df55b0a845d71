using Farmstead.Audio;
using Farmstead.Core;
using Farmstead.Levels;
using Farmstead.Services;

namespace Farmstead.Cafe;

/// <summary>Lets a sound be one of many that are heard while the café works.</summary>
public sealed class WorkSoundExt : AudioSystemUnitExt
{
    /// <summary>Seconds until the sound of work may be heard again.</summary>
    [Authored] public float Rest { get; private set; }

    internal double NextTime { get; set; }
}

/// <summary>
/// The café at work: a bell here, a step there. So much happens at once that only one thing is heard every few seconds, and
/// only what the player sees.
/// </summary>
public sealed class WorkSounds : Singleton<WorkSounds>
{
    private static readonly MinMaxFloat _pause = new(1, 3);

    private double _nextTime;

    /// <summary>Tells that something happens at a place of the level that could be heard.</summary>
    /// <returns>Whether it is heard.</returns>
    public bool Hear(AudioSystemUnit? unit, Vector3 place)
    {
        if (unit is null || Clock.Time < _nextTime || !LevelScreen.IsInView(place)) return false;
        if (unit.TryGetExt<WorkSoundExt>(out var ext))
        {
            if (Clock.Time < ext.NextTime) return false;
            ext.NextTime = Clock.Time + ext.Rest;
        }
        _nextTime = Clock.Time + _pause.RandomValue;
        AudioUtils.Play(unit);
        return true;
    }
}
