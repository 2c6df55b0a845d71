/*
 * Plays the consent flow against a test host: which questions a player sees, how they can be
 * closed, and which signals reach the outside services. The class stands in for the listener and
 * the forms, so what the game asks and reports ends up in the trace. A test plugs it in through
 * OutsideServices.Current before it starts a flow; without that the game's own form window
 * answers. Flows are started but not awaited, because they move on while the test steps the game.
 * The disk outlives a host, so a test can end the game and open it again with what was saved.
 */
using System.Globalization;
using Farmstead.Consent;
using Farmstead.Life;
using Farmstead.Outside;
using Farmstead.Saving;
using Farmstead.Settings;
using Farmstead.Ui;

namespace Farmstead.Features.Tests.Consent;

/// <summary>
/// The tests work on static state such as OutsideServices.Current and UserConsentManager.Instance.
/// xUnit does not run tests of one collection side by side, so two games do not get in each other's
/// way.
/// </summary>
[Collection(RunningGame.Name)]
public sealed class ConsentTests : IDisposable, IConsentListener, IConsentForms
{
    private readonly MemoryDisk _disk = new();
    private TestHost _game;
    /// <summary>
    /// What the forms answer when asked for news: done, failed or never done, as the test chooses.
    /// </summary>
    private Task _update = Task.CompletedTask;
    /// <summary>
    /// How many more calls SetConsent turns down before it accepts one.
    /// </summary>
    private int _refusals;

    /// <summary>
    /// Field initializers run before this body, so Open already finds the disk.
    /// </summary>
    public ConsentTests() => _game = Open();

    public ConsentStatus Status { get; private set; }

    public ConsentStatus PrivacyOptions => Status;

    public string Purposes { get; private set; } = "";

    /// <summary>
    /// Windows and signals in the order they came, in one list; readers tell them apart by the
    /// words "terms" and "form".
    /// </summary>
    private List<string> Trace { get; } = [];

    public void Dispose() => _game.Dispose();

    /// <summary>Nobody needs a form where the law wants none; a failure of outside services costs the player no more than a moment.</summary>
    [Theory]
    [InlineData("", "", -1, "answers", "terms", "none")]
    [InlineData("us", "", -1, "answers", "terms", "all")]
    [InlineData("de", "", -1, "answers", "terms form", "all but adverts")]
    [InlineData("de", "1.0", -1, "answers", "form", "all but adverts")]
    [InlineData("de", "1.0", 29, "answers", "", "all but adverts")]
    [InlineData("de", "1.0", 31, "answers", "form", "all but adverts")]
    [InlineData("us", "0.9", 29, "answers", "terms", "all but adverts")]
    [InlineData("de", "1.0", -1, "refuses", "", "")]
    [InlineData("de", "1.0", -1, "never answers", "", "")]
    [InlineData("us", "1.0", -1, "answers", "", "all")]
    public void EverybodySeesWhatTheyHaveToAnswer(string region, string agreed, int daysSinceForm, string forms, string windows, string signals)
    {
        OutsideServices.Current.ConsentForms = this;
        OutsideServices.Current.ConsentListener = this;
        Preferences.Set(RegionCode.PrefKey, region);
        // The region counts as asked today, so the flow uses the one set here. After the clock
        // moves on below, the date has to be written again for the same reason.
        Preferences.Set(RegionCode.DateKey, Clock.Now.ToString("yyyy-MM-dd", CultureInfo.InvariantCulture));
        if (agreed.Length > 0) new UserConsentContext().SaveTermsPrivacyVersion(agreed);
        if (daysSinceForm >= 0)
        {
            // The form was answered at the present time, and the clock then moves: 29 days later
            // the answer still holds, 31 days later the form comes again.
            new UserConsentContext().SetCmpAnswered();
            Purposes = "1110000000";
            _game.Time.Advance(TimeSpan.FromDays(daysSinceForm));
            Preferences.Set(RegionCode.DateKey, Clock.Now.ToString("yyyy-MM-dd", CultureInfo.InvariantCulture));
        }
        if (forms == "refuses") _update = Task.FromException(new IOException("refused"));
        // Nobody completes this signal, so the flow has to give up waiting by itself.
        if (forms == "never answers") _update = new Signal<bool>().Task;

        var flow = UserConsentManager.Instance.StartFlow();
        // The bound turns a flow that hangs into a failed assertion instead of an endless test.
        for (var i = 0; i < 200 && !flow.IsCompleted; i++)
        {
            _game.Step();
            if (Find<GDPRWindowController>() is not { IsActive: true } window) continue;
            Trace.Add("terms");
            window.Object.Find("accept")!.Get<Button>()!.Click();
            // Gives the accepted window time to go; if it were still active in the next round,
            // "terms" would be noted twice.
            _game.Step(5);
        }
        Assert.True(flow.IsCompletedSuccessfully);
        Assert.Equal(windows, string.Join(' ', Trace.Where(step => step is "terms" or "form")));
        // Earlier signals may differ; what counts is the last one told. If none came, the row
        // expects an empty text.
        Assert.Equal(signals, Trace.LastOrDefault(step => step is not ("terms" or "form")) ?? "");
    }

    [Fact]
    public void TheFirstStartWaitsForTheAnswerAndNoLaterOneAsks()
    {
        // Closing the game is no consent.
        for (var start = 0; start < 2; start++)
        {
            _game.Host.Scenes.Load(0);
            _game.Step(30);
            // While the question is open, neither the accounts nor the save may have been created.
            Assert.Equal((true, false, false), (Find<GDPRWindowController>() is not null, AuthService.IsCreated, StovanicSave.IsCreated));
            _game.Host.Application.Quit();
            _game.Dispose();
            _game = Open();
            Assert.False(new UserConsentContext().GdprConsent);
        }
        _game.Host.Scenes.Load(0);
        _game.Step(30);
        var hand = new Hand(_game, bringsEvents: false);
        hand.Click(Find<GDPRWindowController>()!.Object.Find("terms")!);
        _game.Step(10);
        Assert.NotEmpty(Find<GDPRWindowController>()!.Object.GetBelow<DocumentPage>());
        // The first press closes the document, a later one asks for another to leave, where it can be read.
        foreach (var isAsked in new[] { false, true })
        {
            _game.Step(20);
            _game.Host.Input.Press(Key.Back, true);
            _game.Step(5);
            _game.Host.Input.Press(Key.Back, false);
            _game.Step(5);
            Assert.Equal((isAsked, false), (ScreensManager.Instance.IsPopupShowed<ToastPopup>(), _game.Host.Application.QuitWasAsked));
        }
        Assert.True(ScreensManager.Instance.GetScreen<ToastPopup>()!.SortingOrder > Find<GDPRWindowController>()!.SortingOrder);
        hand.Click(Find<GDPRWindowController>()!.Object.Find("accept")!);
        _game.Step(30);
        Assert.True(new UserConsentContext().GdprConsent);
        Assert.Equal("none", MainGameBehaviour.Instance.UserId);
        _game.Dispose();
        _game = Open();
        _game.Host.Scenes.Load(0);
        _game.Step(30);
        // Nobody pressed anything in this start, so the save can exist only because the earlier
        // answer was read from the disk.
        Assert.True(StovanicSave.IsCreated);
    }

    /// <summary>The first question of all cannot be closed for the player; one that the settings ask again can.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void OnlyWhatTheSettingsOpenedIsClosedForThePlayer(bool fromSettings)
    {
        var asking = UserConsentManager.Instance.ShowGdprWindow(fromSettings);
        _game.Step();
        Assert.Equal(fromSettings, UserConsentManager.Instance.CloseGdprWindow());
        _game.Step(10);
        // After the settings' window is closed there is nothing left to close; the first question
        // still refuses. Both give false, but only the former ends the waiting task.
        Assert.Equal((fromSettings, false), (asking.IsCompleted, UserConsentManager.Instance.CloseGdprWindow()));
    }

    /// <summary>Whoever comes from the settings may only want to read; at the start of the game nobody goes on without an answer.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void EarlierAnswersStayForWhoeverOnlyLooks(bool fromSettings)
    {
        Preferences.Set("IABTCF_PurposeConsents", "1010000000");
        if (fromSettings) ScreensManager.Instance.ShowPopup<CommonSettingsPopup>();
        var asking = UserConsentManager.Instance.ShowCmpFromSettings();
        _game.Step(5);
        var window = Find<ConsentFormWindow>()!;
        // The switch is moved but not confirmed, so leaving with Back must keep the earlier
        // purposes.
        window.Object.GetBelow<ConsentPurposeRow>().First().Switch(false);
        _game.Host.Input.Press(Key.Back, true);
        _game.Step(10);
        Assert.Equal((fromSettings, "1010000000"), (asking.IsCompleted, UserConsentManager.Instance.Forms.Purposes));
    }

    /// <summary>A window can open below the question, such as that with the coins of a time away.</summary>
    [Fact]
    public void TheQuestionKeepsItsTitleWhenAWindowOpensBelow()
    {
        UserConsentManager.Instance.ShowCmpFromSettings().Forget();
        _game.Step(5);
        ScreensManager.Instance.ShowPopup<CommonSettingsPopup>();
        _game.Step(20);
        Assert.Equal(1, Find<ConsentFormWindow>()!.Object.GetBelow<TitleRibbon>().Single().Get<CanvasGroup>()!.Alpha);
    }

    /// <summary>An outside service that is not ready yet is told the newest answer as soon as it is.</summary>
    [Fact]
    public void AnswersReachAServiceThatStartsLate()
    {
        OutsideServices.Current.ConsentListener = this;
        // Three calls throw and the fourth is accepted, so the answer arrives only if the game
        // keeps trying while it is stepped.
        _refusals = 3;
        FirebaseConsentManager.SetConsentSignals(new ConsentSignals(true, true, true, true));
        FirebaseConsentManager.ApplyConsentFromCmp("0111");
        _game.Step(50);
        // One entry: the older "all" must not be delivered after the newer answer has replaced it.
        Assert.Equal(["none"], Trace);
    }

    void IConsentListener.SetConsent(ConsentSignals signals)
    {
        // The count is compared before it drops: 3, 2 and 1 throw, 0 passes, and so do the
        // negative values after it.
        if (_refusals-- > 0) throw new InvalidOperationException("not ready");
        Trace.Add(signals switch
        {
            (true, true, true, true) => "all",
            (true, true, true, false) => "all but adverts",
            (false, false, false, false) => "none",
            _ => signals.ToString(),
        });
    }

    Task IConsentForms.Update() => _update;

    Task IConsentForms.Load() => Task.CompletedTask;

    /// <summary>
    /// Answers at once without a window, as a player who agrees to the first three of ten purposes.
    /// </summary>
    Task IConsentForms.Show()
    {
        Trace.Add("form");
        (Status, Purposes) = (ConsentStatus.Obtained, "1110000000");
        return Task.CompletedTask;
    }

    void IConsentForms.Reset() => Status = ConsentStatus.Unknown;

    private TestHost Open()
    {
        var game = new TestHost(TestHost.GameContent, _disk);
        GuidsFile.Write(game.Host.Disk, game.Host.Content);
        return game;
    }

    /// <summary>
    /// Looks at the root objects of the loaded scenes, not below them, and gives null when none has
    /// a living T.
    /// </summary>
    private static T? Find<T>() where T : Component =>
        Scenes.Loaded.SelectMany(static scene => scene.Roots).Select(static root => root.Get<T>()).FirstOrDefault(static found => found.Exists());
}
