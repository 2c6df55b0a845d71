namespace Farmstead.Outside;

/// <summary>Hands notifications to the device, and hears when the player comes in through one.</summary>
public interface INotificationRegistrar : IDisposable
{
    /// <summary>The game was opened from a notification: its category, and its data.</summary>
    event Action<string, string>? AppLaunchFromPushDetected;

    /// <summary>Raised when a notification arrives while the game is running: its category, and its data.</summary>
    event Action<string, string>? RuntimePushDetected;

    void Initialize();

    void RegisterNotification(NotificationInfo info, NotificationTimeInfo time);

    void ResetCategory(string categoryIdentifier);

    void OnApplicationFocused(bool hasFocus);

    void CheckAppLaunchFromPush();
}

/// <summary>The notifications of a machine that shows none.</summary>
public sealed class MockNotificationRegistrar : INotificationRegistrar
{
    public event Action<string, string>? AppLaunchFromPushDetected;

    public event Action<string, string>? RuntimePushDetected;

    public void Initialize()
    {
        AppLaunchFromPushDetected?.Invoke("", "");
        RuntimePushDetected?.Invoke("", "");
    }

    public void RegisterNotification(NotificationInfo info, NotificationTimeInfo time) =>
        Log.Error("NOTIFICATIONS WORK ONLY ON IOS AND ANDROID");

    public void ResetCategory(string categoryIdentifier) { }

    public void OnApplicationFocused(bool hasFocus) { }

    public void CheckAppLaunchFromPush() { }

    public void Dispose() { }
}
