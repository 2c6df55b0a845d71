using Farmstead.Core;
using Farmstead.Services;

namespace Farmstead.Audio;

/// <summary>
/// Lets the clips of a sound take turns, each once before any comes again, and some only at their time of the day.
/// </summary>
public sealed class AudioProgrammeExt : AudioSystemUnitExt
{
    /// <summary>
    /// The hours of the player's clock from which and until which a clip is played. A clip that is not named fits all day.
    /// </summary>
    [Authored] private Dictionary<SoundClip, DayHours> _hours = [];

    private readonly List<SoundClip> _heard = [];

    /// <summary>Chooses the clip of a sound that is played next.</summary>
    internal SoundClip Choose(IReadOnlyList<SoundClip> clips)
    {
        var fitting = clips.Where(FitsNow).ToList();
        if (fitting.Count == 0) fitting = [.. clips];
        var last = _heard.LastOrDefault();
        if (fitting.TrueForAll(_heard.Contains)) _heard.RemoveAll(fitting.Contains);
        var fresh = fitting.Where(clip => !_heard.Contains(clip) && (clip != last || fitting.Count == 1)).ToList();
        var next = fresh.GetRandomElement()!;
        _heard.Add(next);
        return next;
    }

    private bool FitsNow(SoundClip clip)
    {
        if (!_hours.TryGetValue(clip, out var hours)) return true;
        var hour = CommonDateManager.Instance.LocalNow.Hour;
        return hours.From <= hours.Until ? hour >= hours.From && hour < hours.Until : hour >= hours.From || hour < hours.Until;
    }
}

/// <summary>Hours of a day from 0 to 24, which may go on past midnight.</summary>
[Authored]
public readonly record struct DayHours([property: Authored(Most = 24)] int From, [property: Authored(Most = 24)] int Until);
