/*
 * Opens the settings popup in a running game, works it by clicks and typing, and compares what the
 * managers, the save data and the texts say afterwards. The constructor makes a TestHost and a
 * Hand for each test, and Dispose closes the game again. Click does most of the work: it walks
 * from the popup's object down a path of names, clicks what it finds and lets the game run on, so
 * that the next line reads a settled state. The game is reached through static instances, which is
 * why the class belongs to the RunningGame collection.
 */
using Farmstead.Audio;
using Farmstead.Money;
using Farmstead.Outside;
using Farmstead.Services;
using Farmstead.Settings;
using Farmstead.Start;
using Farmstead.Ui;

namespace Farmstead.Game.Tests.Settings;

/// <summary>The game's own windows under a player's hand.</summary>
[Collection(RunningGame.Name)]
public sealed class SettingsWindowTests : IDisposable
{
    private readonly TestHost _game = new(TestHost.GameContent);
    private readonly Hand _hand;

    public SettingsWindowTests()
    {
        GuidsFile.Write(_game.Host.Disk, _game.Host.Content);
        _hand = new Hand(_game, bringsEvents: false);
    }

    public void Dispose() => _game.Dispose();

    [Fact]
    public void APlayerChoosesTheLanguageAndSwitchesVibrationAndMusic()
    {
        // The phone has to be there before the popup is shown, for without haptics the Vibration
        // row is not active.
        OutsideServices.Current.Haptics = new Phone();
        _ = LocalMusicManager.Instance;
        var settings = ScreensManager.Instance.ShowPopup<CommonSettingsPopup>()!;
        _game.Step(6);
        Assert.Equal("Settings", TitleOf(settings));
        _ = ConfigCacheManager.Instance;
        var heard = new List<string>();
        // The handlers are added once the settings popup is open, so what its opening played is
        // not in the list. The single PopupIn comes after the third tap, when the languages are
        // opened.
        foreach (var group in AudioSystemManager.Instance.Groups.Values) group.OnPlayEvent += source => heard.Add(source.Unit!.Name);
        Click(settings, "Vibration", "switch");
        Assert.True(TapticManager.Instance.StateValue);
        Click(settings, "Music", "switch");
        // One press on Music silences one of the two channels and leaves the other at full volume.
        Assert.Equal([0, 1], AudioSystemManager.Instance.Entities.Select(channel => channel.Volume.Value));

        Click(settings, "language", "name");
        var languages = ScreensManager.Instance.GetScreen<LanguagesPopup>()!;
        var spanish = languages.Object.GetBelow<LanguageUiElement>().Single(element => element.Language == "es");
        Assert.False(spanish.IsCurrent);
        _hand.Click(spanish.Object);
        Assert.Equal((true, "es"), (spanish.IsCurrent, Texts.Language));
        Click(languages, "close");
        // The title holds a key that is looked up anew each time, so the same popup reads
        // "Settings" before and "Ajustes" after the change.
        Assert.Equal("Ajustes", TitleOf(settings));
        Assert.Equal(-3, MusicFade, 0.01f);
        Click(settings, "close");
        Assert.Equal(0, ScreensManager.Instance.ShowedPopupsCount);
        Assert.Equal(0, MusicFade, 0.01f);
        Assert.Equal(["Tap", "Tap", "Tap", "PopupIn", "Tap", "Tap"], heard);
    }

    /// <summary>What is typed after the name that everybody has at first, and what the player is called and reads then.</summary>
    [Theory]
    [InlineData("son Rose ", "Robinson Rose")]
    [InlineData("", "Robin")]
    public void PlayersSayWhatTheyAreCalled(string typed, string expected)
    {
        var settings = ScreensManager.Instance.ShowPopup<CommonSettingsPopup>()!;
        _game.Step(6);
        var field = settings.Object.GetBelow<InputField>().Single();
        Click(settings, "name");
        // Typing adds to the name that is there: "Robin" and "son Rose " give "Robinson Rose",
        // without the space at the end. Typing nothing would leave "Robin" untouched, so the empty
        // case clears the field instead.
        if (typed.Length > 0) _game.Host.Input.Type(typed);
        else field.Value = "";
        _game.Step();
        Input.EventSystem!.Select(null);
        Assert.Equal(expected, field.Value);
        Click(settings, "close");
        Assert.Equal(expected, StatisticsManager.Instance.SaveData.PlayerName.Value);
        // Others call the player so, too.
        Assert.Contains(expected, Texts.Get("rating_clothes"), StringComparison.Ordinal);
    }

    [Fact]
    public void ANameOfWhichTextsKeepNothingGivesWayToTheUsualOne()
    {
        // The name goes straight into the save data, past the input field, and UseName then makes
        // the name for the texts from it.
        StatisticsManager.Instance.SaveData.PlayerName.Value = "<> {}";
        StatisticsManager.Instance.UseName();
        Assert.Equal("Robin", Texts.Player);
    }

    /// <summary>A controller that can vibrate may be plugged in at any time, and a ticket come; what it did stays.</summary>
    [Fact]
    public void ASwitchIsThereOnceThereIsSomethingToSwitch()
    {
        Assert.Equal(["Sound", "Music"], FindRows());
        AdSkipHandler.Instance.AddResource(1, MoneyGame.Change);
        // The ticket is taken away again, so the row shows that there has been one, not that there
        // is one now.
        AdSkipHandler.Instance.RemoveResource(1, MoneyGame.Change);
        Assert.Equal(["Sound", "Music", "Tickets"], FindRows());
        OutsideServices.Current.Haptics = new Phone();
        Assert.Equal(["Sound", "Music", "Vibration", "Tickets"], FindRows());

        IEnumerable<string> FindRows()
        {
            var settings = ScreensManager.Instance.ShowPopup<CommonSettingsPopup>()!;
            _game.Step(6);
            // The names are copied into an array before the popup closes; a lazy query would look
            // at the rows only afterwards.
            string[] rows = [.. settings.Object.Find("rows")!.Children.Where(static row => row.Active).Select(static row => row.Name)];
            Click(settings, "close");
            return rows;
        }
    }

    /// <summary>
    /// NaN stands for a missing mixer or value, so that the checks for 0 fail then instead of
    /// passing by chance.
    /// </summary>
    private static float MusicFade => AudioSystemManager.Instance.Mixer!.TryGet("MusicFade", out var decibels) ? decibels : float.NaN;

    private static string TitleOf(PopupBase popup) => Texts.Get(popup.Object.Find("title")!.Get<Text>()!.Value);

    private void Click(PopupBase popup, params string[] way)
    {
        // With "language" and "name" this finds "language" below the popup and then "name" below
        // that.
        _hand.Click(way.Aggregate(popup.Object, (from, name) => from.Find(name)!));
        _game.Step(6);
    }

    private sealed class Phone : IHaptics
    {
        public bool IsPresent => true;

        public void Play(ImpactFeedback impact, float strength) { }
    }
}
