namespace Farmstead.Outside;

/// <summary>Lets the game remind the player from outside. Exists only where a scene holds it.</summary>
public sealed class NotificationManager : Component
{
    private static readonly PerHost<First> Kept = new();

    [Authored] private NotificationDataProvider _dataProvider = new();

    private INotificationRegistrar? _notificationRegistrar;

    /// <summary>The game was opened from a notification: its category, and its data.</summary>
    public event Action<string, string>? AppLaunchFromPushDetected;

    /// <summary>Raised when a notification arrives while the game is running: its category, and its data.</summary>
    public event Action<string, string>? RuntimePushDetected;

    /// <summary>The notification manager that the game uses: the first one that was made.</summary>
    public static NotificationManager? I => Kept.Value.Manager;

    public void RegisterNotification(string categoryIdentifier, NotificationTimeInfo time) =>
        _notificationRegistrar?.RegisterNotification(_dataProvider.GetNotificationInfo(categoryIdentifier), time);

    public void ClearPushCategoryData(string categoryIdentifier) => _notificationRegistrar?.ResetCategory(categoryIdentifier);

    public void CheckAppLaunchFromPush() => _notificationRegistrar?.CheckAppLaunchFromPush();

    protected override void OnCreated()
    {
        if (!I.Exists()) Kept.Value.Manager = this;
        _dataProvider.Initialize();
        _notificationRegistrar = OutsideServices.Current.MakeNotificationRegistrar();
        _notificationRegistrar.AppLaunchFromPushDetected += OnAppLaunchFromPush;
        _notificationRegistrar.RuntimePushDetected += OnRuntimePush;
        _notificationRegistrar.Initialize();
        Application.FocusChanged += OnFocusChanged;
    }

    protected override void OnDestroyed()
    {
        Application.FocusChanged -= OnFocusChanged;
        if (_notificationRegistrar is null) return;
        _notificationRegistrar.AppLaunchFromPushDetected -= OnAppLaunchFromPush;
        _notificationRegistrar.RuntimePushDetected -= OnRuntimePush;
        _notificationRegistrar.Dispose();
    }

    private void OnFocusChanged(bool hasFocus) => _notificationRegistrar?.OnApplicationFocused(hasFocus);

    private void OnAppLaunchFromPush(string categoryIdentifier, string data) =>
        AppLaunchFromPushDetected?.Invoke(categoryIdentifier, data);

    private void OnRuntimePush(string categoryIdentifier, string data) => RuntimePushDetected?.Invoke(categoryIdentifier, data);

    private sealed class First
    {
        public NotificationManager? Manager { get; set; }
    }
}
