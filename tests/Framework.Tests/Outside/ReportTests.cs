/*
 * Checks what becomes of reports: events, purchases and advert revenue that go to the analytics
 * services, the event diary on the disk, the log, and attribution data. The analytics tests put
 * recording services into OutsideServices.Current and compare a trace. The diary tests report
 * events, call SendBuffered, step a frame and then read the file through Lines. The host writes to
 * the same MemoryDisk that the tests read and whose free space they set.
 */
using System.Globalization;
using System.Text;
using System.Text.Json;
using Farmstead.Outside;
using Serilog;
using Serilog.Core;
using Serilog.Events;
using Log = Farmstead.Engine.Log;

namespace Farmstead.Framework.Tests.Outside;

[Collection(RunningGame.Name)]
public sealed class ReportTests : IDisposable
{
    private readonly MemoryDisk _disk = new();
    private readonly TestHost _game;
    private readonly List<string> _trace = [];

    public ReportTests() => _game = new TestHost(disk: _disk);

    /// <summary>
    /// A missing file counts as no lines, and the line end after the last event makes no extra one.
    /// </summary>
    private string[] Lines => Encoding.UTF8.GetString(_disk.Read(EventFile.Name) ?? []).Split('\n', StringSplitOptions.RemoveEmptyEntries);

    public void Dispose() => _game.Dispose();

    [Fact]
    public void EveryReportReachesThoseWhomItConcerns()
    {
        // No manager exists yet, so these events have to wait and are delivered in their order
        // once Instance creates it.
        AnalyticsManager.SendWhenActiveEvent("early", [], AnalyticsType.CustomEvents, forceSend: true);
        AnalyticsManager.SendWhenActiveEvent("later", [], AnalyticsType.CustomEvents, forceSend: true);
        AnalyticsType[] types = [AnalyticsType.Appmetrica, AnalyticsType.Appsflyer, AnalyticsType.Facebook];
        // The host's own services are removed, so that the recording ones are the only receivers.
        OutsideServices.Current.Analytics.Clear();
        foreach (var type in types) OutsideServices.Current.Analytics.Add(new Service(type, _trace));
        var manager = AnalyticsManager.Instance;
        // The numbers are the values of AnalyticsType: 2 is Appmetrica, 8 Appsflyer and 16
        // Facebook. Custom events go to the first two, and although both events ask for forced
        // sending, each service is told to send once, after the events.
        Assert.Equal(["2 early", "8 early", "2 later", "8 later", "2 sends", "8 sends", "16 sends"], _trace);

        _trace.Clear();
        var common = new Common();
        manager.RegisterGlobalExt(common);
        manager.SendEvent("stall");
        manager.SendEvent("stall", new() { ["name"] = "milk" }, AnalyticsType.Facebook);
        // With no service named, advert revenue goes to Appsflyer alone, as the single "8 earns
        // 0.5" shows.
        manager.SendAdRevenue(new AnalyticsAdRevenueInfo { Value = 0.5 });
        // From here on the common parameters are gone, so payment_succeed, the event that goes
        // along with the purchase, carries no uid.
        manager.UnRegisterGlobalExt(common);
        manager.SendPurchase(new AnalyticsPurchaseInfo { ProductId = "gems" }, AnalyticsType.Appmetrica);
        Assert.Equal(
            ["2 stall uid", "8 stall uid", "16 stall name uid", "8 earns 0.5", "2 sells gems", "2 payment_succeed inapp_id price currency inapp_type placement"],
            _trace);
    }

    [Fact]
    public void TheDiaryKeepsTheNewestFiveMegabytes()
    {
        var events = OutsideServices.Current.Events;
        var longText = new string('x', 200_000);
        // Fifty events of over 200,000 bytes come to more than ten million bytes, about twice what
        // the diary may hold.
        for (var i = 0; i < 50; i++)
        {
            events.Report("guest", new Dictionary<string, object> { ["number"] = i, ["paid"] = 1.5, ["words"] = longText });
            _game.Step();
            // The size is looked at after each frame, because the file must not outgrow its limit
            // even for a while before it is cut.
            Assert.InRange(_disk.Read(EventFile.Name)?.Length ?? 0, 0, EventFile.MostBytes);
        }
        events.SendBuffered();
        _game.Step();
        var numbers = Lines.Select(static line => JsonDocument.Parse(line).RootElement.GetProperty("number").GetInt32()).ToArray();
        // The numbers must run without a gap up to 49, so what is dropped is the oldest part and
        // nothing from the middle.
        Assert.Equal(Enumerable.Range(numbers[0], 50 - numbers[0]), numbers);
        // Fewer than 50 shows that something was dropped, and at least 15 that a cut does not
        // throw away too much at once.
        Assert.InRange(numbers.Length, 15, 49);

        events.Report("guest", new Dictionary<string, object>());
        events.Forget();
        // One event was waiting when Forget came and this one follows it; neither may bring the
        // file back.
        events.Report("guest", new Dictionary<string, object>());
        events.SendBuffered();
        _game.Step();
        Assert.Null(_disk.Read(EventFile.Name));
    }

    /// <summary>The player's farm has to fit on the disk as well.</summary>
    [Fact]
    public void TheDiaryLeavesTheLastRoomOnTheDisk()
    {
        var events = OutsideServices.Current.Events;
        foreach (var isNearlyFull in new[] { false, true, false })
        {
            _disk.FreeBytes = isNearlyFull ? 4_000_000 : 40_000_000;
            events.Report("guest", new Dictionary<string, object>());
            events.SendBuffered();
            _game.Step();
            // When the disk is nearly full, the line already written goes as well. The third round
            // finds one line and not two, so the event reported meanwhile is not made up for.
            Assert.Equal(isNearlyFull ? 0 : 1, Lines.Length);
        }
    }

    /// <summary>A crash report tells what was paid.</summary>
    [Fact]
    public void TheLogTellsOfPurchasesAndAdverts()
    {
        var log = new LogLines();
        // The sink takes debug messages too, so the test does not depend on the level at which
        // purchases are logged.
        Log.WriteTo(new LoggerConfiguration().MinimumLevel.Debug().WriteTo.Sink(log).CreateLogger());
        var manager = AnalyticsManager.Instance;
        manager.SendPurchase(new AnalyticsPurchaseInfo { ProductId = "gems", Quantity = 2.5, Payload = "sale" });
        manager.SendAdRevenue(new AnalyticsAdRevenueInfo { AdUnitIdentifier = "wheel", Value = 0.5, MediationNetworkType = MediationNetworkType.ApplovinMax });
        // Log is used by everybody in the process, so it is turned away from this sink before the
        // lines are examined.
        Log.WriteTo(Logger.None);
        Assert.Contains(log.Lines, static line => line.Contains("Purchase gems", StringComparison.Ordinal) && line.Contains("quantity = 2.5, payload = sale", StringComparison.Ordinal));
        Assert.Contains(log.Lines, static line => line.Contains("Advert wheel", StringComparison.Ordinal) && line.Contains("value = 0.5", StringComparison.Ordinal) && line.Contains("ApplovinMax", StringComparison.Ordinal));
    }

    [Fact]
    public void WhoeverWantsToKnowHearsHowThePlayerFoundTheGame()
    {
        var provider = AppsflyerProvider.Instance;
        object? campaign = null;
        provider.OnConversionDataFetch += data => campaign = data["campaign"];
        // The handler is attached by now; Find then gives the campaign by hand, and the provider
        // has to pass it on.
        provider.InitializeProvider();
        ((NoAttribution)OutsideServices.Current.Attribution).Find(new Dictionary<string, object> { ["campaign"] = "harvest" });
        Assert.Equal("harvest", campaign);
    }

    [Fact]
    public void AnEventIsALineOfItsOwn()
    {
        var events = OutsideServices.Current.Events;
        var parameters = new Dictionary<string, object> { ["station"] = "milk", ["level"] = 3, ["isFirst"] = true };
        events.Report("upgrade", parameters);
        events.SendBuffered();
        _game.Step();
        // Only the end is compared, so whatever the diary puts before the event's name is left
        // open. Parameters keep the order in which they were added, and numbers and booleans stand
        // without quotes.
        Assert.EndsWith("\"event\":\"upgrade\",\"station\":\"milk\",\"level\":3,\"isFirst\":true}", Lines[0], StringComparison.Ordinal);
    }

    private sealed class LogLines : ILogEventSink
    {
        public List<string> Lines { get; } = [];

        /// <summary>
        /// The invariant culture keeps the decimal point, so a search for "value = 0.5" works
        /// whatever the language of the machine.
        /// </summary>
        public void Emit(LogEvent logEvent) => Lines.Add(logEvent.RenderMessage(CultureInfo.InvariantCulture));
    }

    private sealed class Common : IAnalyticsGlobalExt
    {
        /// <summary>
        /// Writes into the dictionary it is given, which is how uid joins the event's own
        /// parameters, as in "16 stall name uid".
        /// </summary>
        public void FillGlobalParameters(Dictionary<string, object> source) => source["uid"] = "somebody";
    }

    /// <summary>
    /// Each entry starts with the number of the service's type, so one trace shows who got what and
    /// in which order.
    /// </summary>
    private sealed class Service(AnalyticsType type, List<string> trace) : IAnalyticsImplementation
    {
        public AnalyticsType Type => type;

        /// <summary>
        /// Only the names of the parameters are noted, not their values.
        /// </summary>
        public void SendEvent(string eventName, IReadOnlyDictionary<string, object> parameters) =>
            trace.Add(string.Join(' ', [$"{(int)type} {eventName}", .. parameters.Keys]));

        public void ForceSendAll() => trace.Add($"{(int)type} sends");

        public void SendPurchase(AnalyticsPurchaseInfo info) => trace.Add($"{(int)type} sells {info.ProductId}");

        public void SendAdRevenue(AnalyticsAdRevenueInfo info) => trace.Add(FormattableString.Invariant($"{(int)type} earns {info.Value}"));
    }
}
