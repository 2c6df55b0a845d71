/*
 * Plays random input against the running game and checks after each round that it has come to
 * rest. A round does 40 random things, restores the size of the window and the language, lets the
 * game step on and closes what is open; then the settings must open with their English title.
 * Places, pauses and actions come from one seeded source, so the order of the draws decides what a
 * seed does. What was done is noted in _done, and a failed check prints the end of that list.
 */
using Farmstead.Levels;
using Farmstead.Money;
using Farmstead.Settings;
using Farmstead.Ui;

namespace Farmstead.Game.Tests;

/// <summary>
/// Somebody with much money and no patience: clicks, double clicks, drags and two fingers on whatever is there, also while it
/// comes and goes, with the back key, other languages and other sizes of the window in between.
/// </summary>
[Collection(RunningGame.Name)]
public sealed class ImpatientHandTests : IDisposable
{
    private readonly StartedGame _game = new();
    private readonly Hand _hand;
    private readonly List<string> _done = [];
    /// <summary>
    /// The test replaces it with one made from its seed. A choice drawn from elsewhere would keep a
    /// seed from repeating its run.
    /// </summary>
    private Random _chance = new(0);

    public ImpatientHandTests()
    {
        _hand = _game.Hand;
        LevelCurrencyHandler.Instance.SetResource(1e6, ResourceChangeInfo.EmptyCollect);
    }

    private static ScreensManager Screens => ScreensManager.Instance;

    /// <summary>Whether a window is open; short notices come and go by themselves.</summary>
    private static bool HasWindow => Screens.AllVisualsIEnumeratorFromTop().Any(static visual => visual is PopupBase and not ToastPopup);

    private static bool IsUnfolded => Screens.CurrentScreen.Value is LevelScreen screen && screen.Object.GetBelow<FoldedButtons>().Exists(static buttons => buttons.IsUnfolded);

    private InputState Input => _game.Host.Host.Input;

    public void Dispose() => _game.Dispose();

    [Theory]
    [InlineData(101)]
    [InlineData(106)]
    [InlineData(125)]
    public void NothingStaysOpenBlockedOrInAnotherLanguage(int seed)
    {
        _chance = new Random(seed);
        for (var round = 0; round < 5; round++)
        {
            for (var i = 0; i < 40; i++) DoSomething();
            // The actions may have left another size and another language, which would change what
            // the check below sees.
            _game.Host.Host.Screen.Fit(new Vector2(1080, 1920));
            _game.Host.Host.Texts.Language = "en";
            // An advert takes its time, and so does the way to the next level.
            for (var i = 0; i < 300 && (i < 50 || Screens.IsUiBlocked); i++) _game.Host.Step();
            CloseAll();
            Assert.True(!HasWindow && Screens is { IsUiBlocked: false, NestingIndex.Value: 0 }, Describe());

            _hand.Click(Assert.IsType<LevelScreen>(Screens.CurrentScreen.Value).Object.Find("settings")!);
            _game.Host.Step(5);
            Assert.True(Screens.IsPopupShowed<CommonSettingsPopup>(), Describe());
            Assert.Equal("Settings", Screens.GetScreen<CommonSettingsPopup>()!.Object.Find("title")!.Get<TextUniversal>()!.Text);
            CloseAll();
        }
    }

    private void DoSomething()
    {
        // Both places are drawn before the action is chosen, even if it uses one or none; drawing
        // fewer would change what a seed does.
        var (place, other) = (FindPlace(), FindPlace());
        var what = _chance.Next(10);
        _done.Add($"{what} {place} {other}");
        switch (what)
        {
            // Of the ten numbers 0 to 3 are a click, 4 a double click, 5 two fingers, 6 a drag, 7
            // the back key, 8 a new size of the window and 9 a language.
            case < 4:
                Click(place, _chance.Next(20));
                break;
            case 4:
                Click(place, _chance.Next(4));
                Click(place, _chance.Next(4));
                break;
            case 5:
                // The pauses are 0 to 2 frames long, and the first finger is lifted while the
                // second is still down.
                Input.Touch(1, place, down: true);
                Step(_chance.Next(3));
                Input.Touch(2, other, down: true);
                Step(_chance.Next(3));
                Input.Touch(1, place, down: false);
                Input.Touch(2, other, down: false);
                Step(2);
                break;
            case 6:
                _hand.Press(place, 0.02);
                for (var i = 1; i <= 5; i++) _hand.MoveTo(Vector2.Lerp(place, other, i / 5f), 0.02);
                _hand.Release(other, 0.02);
                break;
            case 7:
                PressBack();
                break;
            case 8:
                _game.Host.Host.Screen.Fit(new Vector2(_chance.Next(400, 1400), _chance.Next(700, 2000)));
                break;
            default:
                _game.Host.Host.Texts.Language = _chance.Next(2) == 0 ? "en" : "es";
                break;
        }
        Step(1);
    }

    /// <summary>Finds a place to press: mostly a button that is seen.</summary>
    private Vector2 FindPlace()
    {
        // Next(4) > 0 holds for 1, 2 and 3, so a button is taken three times in four; without
        // buttons the point lies anywhere on the screen.
        var buttons = Screens.AllVisualsIEnumeratorFromTop().SelectMany(visual => visual.Object.GetBelow<Button>()).ToList();
        return buttons.Count > 0 && _chance.Next(4) > 0
            ? Hand.MiddleOf(buttons[_chance.Next(buttons.Count)].Object)
            : new Vector2(_chance.NextSingle(), _chance.NextSingle()) * Screen.Size;
    }

    private void Click(Vector2 place, int pause)
    {
        _hand.Press(place, 0.02);
        _hand.Release(place, 0.02);
        Step(pause);
    }

    private void Step(int frames) => _game.Host.Step(frames, 0.02);

    private void PressBack()
    {
        Input.Press(Key.Back, true);
        Step(1);
        Input.Press(Key.Back, false);
    }

    private void CloseAll()
    {
        // Buttons that are unfolded fold first.
        for (var i = 0; i < 10 && (HasWindow || IsUnfolded); i++)
        {
            // Each press gets 40 frames to take effect. After ten tries the loop gives up, and a
            // window that will not close fails the check in the test.
            PressBack();
            _game.Host.Step(40);
        }
    }

    private string Describe() =>
        $"{string.Join(' ', Screens.AllVisualsIEnumeratorFromTop().Select(visual => visual.Name))} after\n{string.Join('\n', _done.TakeLast(40))}";
}
