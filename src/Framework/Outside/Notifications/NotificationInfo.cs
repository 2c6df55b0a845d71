namespace Farmstead.Outside;

/// <summary>The words and the look of a notification.</summary>
public sealed record NotificationInfo
{
    public string NotificationId { get; init; } = "";

    public string Title { get; init; } = "";

    public string Subtitle { get; init; } = "";

    public string Body { get; init; } = "";

    public string CategoryIdentifier { get; init; } = "";

    public string Data { get; init; } = "";

    public bool ShowBadge { get; init; }

    public string ChannelName { get; init; } = "";

    public string ChannelDescription { get; init; } = "";

    public string LargeIconId { get; init; } = "";

    public string SmallIconId { get; init; } = "";
}

/// <summary>The time at which a notification is shown, and how often.</summary>
public sealed record NotificationTimeInfo
{
    /// <param name="fireDate">When the notification is first shown, in universal time.</param>
    /// <param name="timesToShowCount">How often the notification is shown, at least once.</param>
    public NotificationTimeInfo(DateTime fireDate, int timesToShowCount, TimeSpan repeatInterval) =>
        (FireDate, TimesToShowCount, RepeatInterval) = (fireDate, Math.Max(timesToShowCount, 1), repeatInterval);

    public DateTime FireDate { get; }

    public TimeSpan RepeatInterval { get; }

    public int TimesToShowCount { get; }
}
