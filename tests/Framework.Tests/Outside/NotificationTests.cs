/*
 * Follows calls and events between NotificationManager and a registrar that plays the device, and
 * checks which manager is in charge when there are several. Device and event handlers write into
 * one trace, so the final comparison covers the order across both directions.
 * MakeNotificationRegistrar has to be set before a manager is made.
 */
using Farmstead.Outside;

namespace Farmstead.Framework.Tests.Outside;

[Collection(RunningGame.Name)]
public sealed class NotificationTests : IDisposable
{
    private readonly TestHost _game = new();
    private readonly List<string> _trace = [];

    public void Dispose() => _game.Dispose();

    [Fact]
    public void TheFirstManagerStandsBetweenTheGameAndTheDevice()
    {
        var device = new Device(_trace);
        OutsideServices.Current.MakeNotificationRegistrar = () => device;
        var first = MakeManager();
        first.AppLaunchFromPushDetected += (category, data) => _trace.Add($"opened by {category} {data}");
        first.RuntimePushDetected += (category, data) => _trace.Add($"arrived {category} {data}");
        device.Send("eggs", "3");
        var time = new NotificationTimeInfo(Clock.UtcNow, 0, TimeSpan.FromDays(1));
        first.RegisterNotification("eggs", time);
        // The provider knows no category "hay", so the device gets it with an empty title.
        first.RegisterNotification("hay", time);
        first.ClearPushCategoryData("eggs");
        first.CheckAppLaunchFromPush();
        Application.SetFocus(false);

        // Later managers get a registrar that leaves no trace, so each further entry would have to
        // come from the first one's device.
        OutsideServices.Current.MakeNotificationRegistrar = static () => new MockNotificationRegistrar();
        var second = MakeManager();
        Assert.Same(first, NotificationManager.I);
        // Destroying the manager disposes its device and cuts the link both ways: the event and
        // the focus change that follow must not appear in the trace.
        first.Object.DestroyNow();
        device.Send("eggs", "4");
        Application.SetFocus(true);
        Assert.Same(MakeManager(), NotificationManager.I);
        second.RegisterNotification("eggs", time);

        Assert.Equal(
            ["ready", "opened by eggs 3", "arrived eggs 3", "Fresh eggs x1", " x1", "reset eggs", "check", "focus False", "disposed"], _trace);
        Assert.Equal(["NOTIFICATIONS WORK ONLY ON IOS AND ANDROID"], _game.TakeErrors());
    }

    private static NotificationManager MakeManager()
    {
        var eggs = new NotificationData().With("categoryIdentifier", "eggs").With("title", "Fresh eggs");
        // The holder stays inactive until the provider is set, so the manager does not start
        // without its data.
        var holder = new SceneObject("notifications") { Active = false };
        var manager = holder.Add<NotificationManager>()
            .With("dataProvider", new NotificationDataProvider().With("localCategories", new List<NotificationData> { eggs }));
        holder.Active = true;
        return manager;
    }

    /// <summary>
    /// Shares the list of the test instead of keeping its own, which is what puts calls and events
    /// in one order.
    /// </summary>
    private sealed class Device(List<string> trace) : INotificationRegistrar
    {
        public event Action<string, string>? AppLaunchFromPushDetected;

        public event Action<string, string>? RuntimePushDetected;

        public void Send(string category, string data)
        {
            AppLaunchFromPushDetected?.Invoke(category, data);
            RuntimePushDetected?.Invoke(category, data);
        }

        public void Initialize() => trace.Add("ready");

        public void RegisterNotification(NotificationInfo info, NotificationTimeInfo time) => trace.Add($"{info.Title} x{time.TimesToShowCount}");

        public void ResetCategory(string categoryIdentifier) => trace.Add($"reset {categoryIdentifier}");

        public void OnApplicationFocused(bool hasFocus) => trace.Add($"focus {hasFocus}");

        public void CheckAppLaunchFromPush() => trace.Add("check");

        public void Dispose() => trace.Add("disposed");
    }
}
