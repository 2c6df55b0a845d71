namespace Farmstead.Outside;

/// <summary>One kind of notification.</summary>
public sealed class NotificationData : ConfigAsset
{
    [Authored] private string _notificationId = "";

    [Authored(Text = true)] private string _title = "";

    [Authored(Text = true)] private string _subtitle = "";

    [Authored(Text = true)] private string _body = "";

    /// <summary>The id by which the game registers and clears these notifications.</summary>
    [Authored] private string _categoryIdentifier = "";

    /// <summary>Comes back to the game when the player opens the notification.</summary>
    [Authored] private string _data = "";

    /// <summary>Whether the notification puts a mark on the game's icon.</summary>
    [Authored] private bool _showBadge;

    /// <summary>The name under which the device lets the player switch notifications of this kind off.</summary>
    [Authored(Text = true)] private string _channelName = "";

    [Authored(Text = true)] private string _channelDescription = "";

    [Authored] private string _largeIconId = "";

    [Authored] private string _smallIconId = "";

    public NotificationInfo GetInfo() => new()
    {
        NotificationId = _notificationId,
        Title = _title,
        Subtitle = _subtitle,
        Body = _body,
        CategoryIdentifier = _categoryIdentifier,
        Data = _data,
        ShowBadge = _showBadge,
        ChannelName = _channelName,
        ChannelDescription = _channelDescription,
        LargeIconId = _largeIconId,
        SmallIconId = _smallIconId,
    };
}

/// <summary>All kinds of notifications that the game can show.</summary>
[Authored]
public sealed class NotificationDataProvider
{
    [Authored] private List<NotificationData> _localCategories = [];

    private List<NotificationInfo> _localCategoriesInfo = [];

    public IReadOnlyList<NotificationInfo> LocalCategoriesInfo => _localCategoriesInfo;

    public void Initialize() => _localCategoriesInfo = _localCategories.ConvertAll(static category => category.GetInfo());

    /// <summary>The notification of a category; an empty one for an unknown category.</summary>
    public NotificationInfo GetNotificationInfo(string categoryIdentifier)
    {
        if (_localCategoriesInfo.Find(info => info.CategoryIdentifier == categoryIdentifier) is { } found) return found;
        Log.Warning($"Trying to find category: {categoryIdentifier} that doesn't exist in config");
        return new NotificationInfo();
    }
}
