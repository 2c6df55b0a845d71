namespace Farmstead.Life;

/// <summary>The restart announcement: it exists before any service, since each subscribes to it when it is made.</summary>
public sealed partial class GameManager
{
    private static readonly PerHost<RestartAnnouncement> Announcement = new();

    /// <summary>Carries the phases of a restart to everybody who subscribed before the phase began, in that order.</summary>
    public static event Action<GameRestartState>? OnGameRestart
    {
        add => Announcement.Value.Subscribers += value;
        remove => Announcement.Value.Subscribers -= value;
    }

    /// <summary>True from the beginning to the end of a restart in place.</summary>
    public static bool IsRestart
    {
        get => Announcement.Value.IsRestart;
        private set => Announcement.Value.IsRestart = value;
    }

    /// <summary>One service that cannot let go does not leave the game half torn down.</summary>
    private static void Announce(GameRestartState phase) =>
        Listeners.Tell(Announcement.Value.Subscribers, phase, $"The restart's phase {phase}");

    private sealed class RestartAnnouncement
    {
        public Action<GameRestartState>? Subscribers { get; set; }

        public bool IsRestart { get; set; }
    }
}
