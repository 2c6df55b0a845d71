using Farmstead.Audio;

namespace Farmstead.Core;

/// <summary>
/// The mark at the end of a film that the game plays with its figures. A film that is started behind its end mark tells of the
/// end, too.
/// </summary>
public sealed class TimelineEndMarker : TimelineMarker
{
    public override bool IsToldLate => true;
}

/// <summary>Tells its listeners when the film on the same object has reached its end mark.</summary>
public sealed class TimelineEndReceiver : Component, ITimelineReceiver
{
    public event Action? OnTimelineEnd;

    public void OnNotify(TimelineMarker marker)
    {
        if (marker is TimelineEndMarker) OnTimelineEnd?.Invoke();
    }
}

public static class TimelineUtils
{
    /// <param name="isActive">True silences the film's sounds, those that are heard already, too.</param>
    public static void SwitchMuting(TimelinePlayer playableDirector, bool isActive)
    {
        foreach (var sound in playableDirector.Sounds) sound.IsMuted = isActive;
    }

    /// <summary>Lets a film be heard as long as the player hears a group of sounds.</summary>
    public static void SwitchEnablingLikeAudio(TimelinePlayer playableDirector, MixerGroup audioGroup) =>
        SwitchMuting(playableDirector, !AudioSystemManager.Instance.Groups[audioGroup].IsAudioEnabled);
}
