/*
 * Drives the basic widgets as a player would, with a pointer from Hand and keys from the host's
 * input, and checks their values and the events they raise. Each test puts its widget on the
 * shared canvas, where Middle is the widget's centre, so offsets from Middle are distances on the
 * widget. Changes made by code are mixed in where they have to act differently from the pointer.
 */
using Farmstead.Ui;

namespace Farmstead.Framework.Tests.Ui;

[Collection(RunningGame.Name)]
public sealed class WidgetTests : IDisposable
{
    private static readonly Vector2 Middle = new(540, 960);

    private readonly TestHost _game = new();
    private readonly Hand _hand;
    private readonly SceneObject _canvas;

    public WidgetTests()
    {
        _hand = new Hand(_game);
        _canvas = Hand.MakeCanvas();
    }

    public void Dispose() => _game.Dispose();

    [Fact]
    public void AButtonAnswersWithinAFrame()
    {
        var button = Hand.MakeArea("button", _canvas, new Vector2(200, 100)).Add<Button>();
        (button.Rectangle.Pivot, button.Rectangle.AnchoredPosition) = (Vector2.One, new Vector2(100, 50));
        var before = FindMiddle();
        _hand.Press(Middle, 0.01);
        Assert.Equal(0.94f, button.Transform.Emphasis);
        Assert.Equal(0, Vector3.Distance(before, FindMiddle()), 0.01f);
        _hand.Release(Middle);
        _game.Step(5);
        // The pointer still rests on the button after the release, which keeps it larger than
        // usual until the pointer leaves.
        Assert.True(button.Transform.Emphasis > 1);
        _hand.MoveTo(default);
        _game.Step(5);
        Assert.Equal(1, button.Transform.Emphasis);

        _hand.Press(Middle);
        // No release follows once the focus is gone, so the button has to let go by itself.
        _game.Host.Application.SetFocus(false);
        _game.Step(5);
        Assert.True(button.Transform.Emphasis >= 1);

        Vector3 FindMiddle() => button.Rectangle.PointToWorld(new Vector3(button.Rectangle.Area.Center, 0));
    }

    [Fact]
    public void OnlyCodeClicksAButtonThatIsNotInteractable()
    {
        var button = Hand.MakeArea("button", _canvas, new Vector2(200, 100)).Add<Button>();
        var group = _canvas.Add<CanvasGroup>();
        var clicks = 0;
        // The first handler throws: the second must still be called, and the error is recorded
        // instead of ending the click.
        button.Clicked += () => throw new InvalidOperationException("dropped the eggs");
        button.Clicked += Count;

        _hand.Click(Middle);
        Assert.Single(_game.TakeErrors());
        Assert.Equal(1, clicks);

        group.Interactable = false;
        _hand.Click(Middle);
        // The group is opened again so that only the button's own flag can hold back the next
        // click.
        group.Interactable = true;
        button.Interactable = false;
        _hand.Click(Middle);
        Assert.Equal(1, clicks);
        button.Click();
        Assert.Equal(2, clicks);
        button.Clicked -= Count;
        button.Click();
        Assert.Equal(2, clicks);
        // The throwing handler is still attached, so the clicks from code have recorded errors
        // again; they are expected and taken away here.
        _game.TakeErrors();

        void Count() => clicks++;
    }

    [Fact]
    public void ButtonsThatComeLaterCanOnlyBePressedOnceTheyAreSeen()
    {
        var group = _canvas.Add<CanvasGroup>();
        var late = _canvas.Add<DelayedShowUiElement>().With("delayToShowButton", 0.5f).With("durationToShowButton", 1f).With("canvasGroup", group);
        late.Show();
        // The looks are taken at once, after 0.4 and after 2.4 seconds. The first two fall before
        // the delay of 0.5 ends; by the third, delay and fade together, 1.5 seconds, are over.
        Assert.Equal([(0, false), (0, false), (1, true)], Watch());
        // Whoever changes their mind on the way gets all of it.
        late.HideElement(0, 1);
        late.ShowElement(0, 1);
        _game.Step(5);
        // The show is only half-way here. The new hide completes it first, so the group stays full
        // and usable through the delay and then goes.
        late.HideElement(0.5f, 1);
        Assert.Equal([(1, true), (1, true), (0, false)], Watch());

        List<(float, bool)> Watch()
        {
            List<(float, bool)> seen = [Look()];
            foreach (var frames in (int[])[4, 20])
            {
                _game.Step(frames);
                seen.Add(Look());
            }
            return seen;
        }

        (float, bool) Look() => (MathF.Round(group.Alpha, 1), group.Interactable);
    }

    [Fact]
    public void ASliderFollowsThePointer()
    {
        var track = Hand.MakeArea("track", _canvas, new Vector2(400, 40));
        var slider = track.Add<Slider>();
        var values = new List<float>();
        slider.Changed += values.Add;
        _hand.Press(Middle + new Vector2(-100, 0));
        _hand.MoveTo(Middle + new Vector2(-98, 0));
        _hand.MoveTo(Middle + new Vector2(900, 300));
        _hand.Release(Middle);
        slider.Value = 0.5f;
        slider.Value = 0.1f;
        // The track is 400 wide, so 100 left of its middle is 100/400, or 0.25, and 98 left is
        // 0.255. Far outside the track the value stops at 1.
        Assert.Equal([0.25f, 0.255f, 1, 0.5f, 0.1f], values.Select(value => MathF.Round(value, 4)));
    }

    [Fact]
    public void AScrollbarIsTakenWhereItIsGripped()
    {
        var track = Hand.MakeArea("track", _canvas, new Vector2(40, 400));
        var bar = track.Add<Scrollbar>();
        // The handle is 200 of the 400 high, which leaves 200 to travel: moving the pointer by 100
        // changes the value by 0.5.
        bar.Size = 0.5f;
        // The handle covers the lower half: gripped at its lower quarter, it moves along with the pointer.
        _hand.Press(Middle + new Vector2(0, -150));
        Assert.Equal(0, bar.Value);
        _hand.MoveTo(Middle + new Vector2(0, -50));
        Assert.Equal(0.5f, bar.Value, 3);
        _hand.Release(Middle);
        // A press beside the handle lets its middle jump there.
        _hand.Click(Middle + new Vector2(0, -190));
        // The handle's middle cannot reach -190, because its lower edge stops at the end of the
        // track, which is value 0.
        Assert.Equal(0, bar.Value);
    }

    [Fact]
    public void AToggleReportsRealChangesOnly()
    {
        var toggle = Hand.MakeArea("toggle", _canvas, new Vector2(100, 60)).Add<Toggle>();
        var values = new List<bool>();
        toggle.Changed += values.Add;
        _hand.Click(Middle);
        // The click has already turned it on, so this sets nothing new and is not reported.
        toggle.IsOn = true;
        toggle.IsOn = false;
        Assert.Equal([true, false], values);
    }

    [Fact]
    public void AFieldTakesWhatIsTypedWhileItIsSelected()
    {
        var field = Hand.MakeArea("field", _canvas, new Vector2(400, 80)).Add<InputField>();
        var reports = new List<string>();
        field.Changed += reports.Add;
        field.Finished += text => reports.Add($"done: {text}");
        var input = _game.Host.Input;
        field.Longest = 5;
        Type("x");
        _hand.Click(Middle);
        Assert.True(input.WantsText);
        Type("Ana");
        Tap(Key.Left);
        Type("n");
        Tap(Key.Erase);
        Tap(Key.Home);
        Type("Jo");
        Type("!");
        Tap(Key.Submit);
        Type("x");
        // The "x" typed before the click and after the submit is missing, as the field was not
        // selected. Left puts the caret before the last "a", so "n" gives "Anna" and Erase takes
        // it out again. "JoAna" fills all five places, so "!" changes nothing and is not reported.
        Assert.Equal(["Ana", "Anna", "Ana", "JoAna", "done: JoAna"], reports);
        Assert.False(input.WantsText);

        void Type(string text)
        {
            input.Type(text);
            _game.Step();
        }

        // Down and up arrive before the same step, and the key must still count.
        void Tap(Key key)
        {
            input.Press(key, true);
            input.Press(key, false);
            _game.Step();
        }
    }
}
