/*
 * Checks how the game deals with an outside mediation service for adverts: one answer per advert,
 * a service that never starts, the reasons reported when an advert is missing, and the revenue
 * passed on to attribution. Start puts a hand-driven service and matching settings in place before
 * the game begins. A test then asks the manager for an advert and plays the service's part through
 * Tell and Pay, whose events lead back into the manager. What comes out is read from callbacks,
 * from events caught by EventEar, or from the attribution double.
 */
using Farmstead.Core;
using Farmstead.Offers;
using Farmstead.Outside;
using Farmstead.Services;
using Farmstead.Ui;

namespace Farmstead.Game.Tests.Offers;

/// <summary>Adverts of networks: what a mediation service tells, and what the game makes of it.</summary>
[Collection(RunningGame.Name)]
public sealed class MediationTests
{
    private static AdvertisementManager Adverts => AdvertisementManager.Instance;

    [Theory]
    [InlineData(AdType.Rewarded, "Displayed Clicked RewardReceived Hidden", true, "clicked")]
    [InlineData(AdType.Rewarded, "Displayed Hidden", false, "canceled")]
    [InlineData(AdType.Rewarded, "DisplayFailed", false, "canceled")]
    [InlineData(AdType.Interstitial, "Displayed Clicked Hidden", true, "watched")]
    [InlineData(AdType.Interstitial, "DisplayFailed", false, "canceled")]
    public void EachAdvertIsAnsweredOnce(AdType type, string news, bool expected, string result)
    {
        var service = new Mediation { SecondsToStart = 1 };
        using var game = Start(service);
        var heard = new List<object>();
        // The ear is opened after the start and keeps one kind of event, so other statistics do
        // not disturb the count.
        EventEar.Open((name, parameters) => { if (name == "video_ads_watch") heard.Add(parameters["result"]); });
        var answers = new List<bool>();
        Adverts.AddAdLocker(0);
        game.Host.Step(1);
        if (type == AdType.Rewarded) Adverts.ShowVideo(answers.Add, "shop");
        else Adverts.ShowInterstitial("shop", answers.Add);
        // The request reaches the service with the unit from the settings and the given placement.
        // The screens are blocked until the service tells that the advert is over or failed.
        Assert.Equal(($"{type} unit shop", true), (service.Shown, ScreensManager.Instance.IsUiBlocked));
        // The news of one advert comes in several words, yet there must be one answer and one
        // event. A rewarded advert counts through RewardReceived, so the row without it is
        // "canceled"; a click turns its result into "clicked", but leaves an interstitial at
        // "watched".
        foreach (var word in news.Split(' ')) service.Tell(type, Enum.Parse<MediationNews>(word));
        Assert.False(ScreensManager.Instance.IsUiBlocked);
        Assert.Equal([expected], answers);
        Assert.Equal([result], heard);
    }

    [Fact]
    public void AServiceThatNeverStartsDoesNotKeepAnybodyFromPlaying()
    {
        // SecondsToStart is left out, so Initialized is never raised. The start of the game has to
        // get through all the same, and no video may be offered.
        using var game = Start(new Mediation());
        Assert.False(Adverts.IsVideoAdAvailable.Value);
    }

    [Fact]
    public void WhyAnAdvertIsMissingIsForgottenOnceOneHasCome()
    {
        var service = new Mediation { SecondsToStart = 0 };
        using var game = Start(service);
        // The stock is emptied only after the start, so the service itself is running and the
        // missing advert is the sole reason for the refusal.
        service.IsStocked = false;
        var heard = new List<object>();
        EventEar.Open((name, parameters) => { if (name == "video_ads_available") heard.Add(parameters["ad_error_code"]); });
        service.Tell(AdType.Rewarded, MediationNews.LoadFailed, new MediationError("NoFill", "", ""));
        Adverts.ShowVideo();
        // Stock and news have to go together: the manager hears of Loaded, and IsReady must agree
        // when it asks. The second event then carries "none" instead of the earlier code.
        service.IsStocked = true;
        service.Tell(AdType.Rewarded, MediationNews.Loaded);
        Adverts.ShowVideo();
        Assert.Equal(["NoFill", "none"], heard);
    }

    /// <summary>Twice there is no advert to watch, and then none that comes by itself.</summary>
    [Theory]
    [InlineData(null, 0)]
    [InlineData(true, 2)]
    [InlineData(false, 3)]
    public void AMissingAdvertCanBeReported(bool? onlyOnce, int reports)
    {
        var service = new Mediation { SecondsToStart = 0 };
        // With null the extension is not added at all, and no failure is reported, hence 0.
        using var game = Start(service, onlyOnce is { } once ? [new SendLoadFailEventAdConfigExt().With("shouldSendOnlyOnce", once)] : []);
        var heard = 0;
        EventEar.Open((name, _) => heard += name == "ad_load_failed" ? 1 : 0);
        // Two rewarded failures and one interstitial make 3 reports. With shouldSendOnlyOnce the
        // second rewarded one is left out while the interstitial still counts, so it is once per
        // type and not once in all: 2.
        foreach (var type in new[] { AdType.Rewarded, AdType.Rewarded, AdType.Interstitial })
            service.Tell(type, MediationNews.LoadFailed, new MediationError("NoFill", "", ""));
        Assert.Equal(reports, heard);
    }

    [Fact]
    public void WhatAnAdvertHasEarnedIsToldWithTheNameOfAMediation()
    {
        var (service, attribution) = (new Mediation { SecondsToStart = 0 }, new Attribution());
        using var game = Start(service);
        OutsideServices.Current.Attribution = attribution;
        // The amount of -1 is no earning and must not be passed on, so the list holds the 0.5
        // alone.
        foreach (var earned in new[] { -1, 0.5 }) service.Pay(new AnalyticsAdRevenueInfo { NetworkName = "harvest", Value = earned });
        Assert.Equal(["ad_revenue harvest 0.5 ApplovinMax"], attribution.Heard);
    }

    /// <summary>
    /// The callback sets the service and the settings before the game starts, as the manager takes
    /// them up from there. Both units are called "unit". Without conditions and with no time
    /// between interruptions, an interstitial is not held back by the game's own pacing.
    /// </summary>
    private static StartedGame Start(Mediation service, List<AdConfigExt>? exts = null) => new(() =>
    {
        OutsideServices.Current.AdMediation = service;
        var settings = new MediationSettings().With("interstitialAdUnitId", "unit").With("rewardedAdUnitId", "unit");
        Content.Load<AdvertisementManagerConfig>("Settings/Adverts/Config")!.With("settings", settings)
            .With("showInterstitialConditions", new List<CommonConditionBase>()).With("playTimeBetweenInterruptions", 0f).With("exts", exts ?? []);
    });

    /// <summary>
    /// A service that does nothing by itself once it has started: a test decides through Tell, Pay
    /// and IsStocked what happens. Calls that no test looks at are left empty.
    /// </summary>
    private sealed class Mediation : IAdMediation
    {
        public event Action? Initialized;

        public event Action<AdType, MediationNews, MediationError>? AdvertChanged;

        public event Action<AnalyticsAdRevenueInfo>? RevenuePaid;

        /// <summary>Seconds until the service has started. Left out, it never starts.</summary>
        public float? SecondsToStart { get; init; }

        /// <summary>
        /// This can be changed during a test, so that a running service has no advert to show.
        /// </summary>
        public bool IsStocked { get; set; } = true;

        public string Shown { get; private set; } = "";

        private bool IsStarted { get; set; }

        public void Tell(AdType type, MediationNews news, MediationError error = default) => AdvertChanged?.Invoke(type, news, error);

        public void Pay(AnalyticsAdRevenueInfo info) => RevenuePaid?.Invoke(info);

        /// <summary>
        /// The delay uses unscaled time, so a paused game does not hold it up. IsStarted is set
        /// before the event, because a listener may ask IsReady at once.
        /// </summary>
        public void Initialize()
        {
            if (SecondsToStart is { } seconds) DelayManager.Instance.ExecuteInTimeUnscaled(seconds, () =>
            {
                IsStarted = true;
                Initialized?.Invoke();
            });
        }

        /// <summary>
        /// Type and unit make no difference: all adverts are there, or none.
        /// </summary>
        public bool IsReady(AdType type, string unitId) => IsStarted && IsStocked;

        /// <summary>
        /// The request is only noted, and the last one replaces those before. No news follows until
        /// the test tells some.
        /// </summary>
        public void Show(AdType type, string unitId, string placement) => Shown = $"{type} {unitId} {placement}";

        public void SetHasUserConsent(bool hasConsent) { }

        public void SetUserId(string userId) { }

        public void ShowDebugger() { }

        public void Load(AdType type, string unitId) { }

        public void CreateBanner(string unitId, MediationBannerPosition position, Color background) { }

        public void SetBannerParameter(string unitId, string key, string value) { }

        public void ShowBanner(string unitId, string placement) { }

        public void HideBanner(string unitId) { }
    }
    /// <summary>
    /// Writes down what the game sends to attribution, one line per event, so that a test can
    /// compare the whole list.
    /// </summary>
    private sealed class Attribution : IAttributionService
    {
        /// <summary>
        /// The interface asks for this event, but it is never raised here, so subscribers are not
        /// kept.
        /// </summary>
        public event Action<string>? DeepLinkFound { add { } remove { } }

        public event Action<IReadOnlyDictionary<string, object>>? ConversionDataFound { add { } remove { } }

        public List<string> Heard { get; } = [];

        public void Start(string userId) { }

        /// <summary>
        /// The three values are looked up by key, so an event without one of them throws instead of
        /// leaving a gap in the line.
        /// </summary>
        public void SendEvent(string eventName, IReadOnlyDictionary<string, object> parameters) =>
            Heard.Add($"{eventName} {parameters["network"]} {parameters["revenue"]} {parameters["mediation"]}");
    }
}
