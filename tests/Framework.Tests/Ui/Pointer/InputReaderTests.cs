/*
 * Checks how touches become drags, presses and movements of on-screen controls. Touch feeds one
 * finger event to the host and steps one frame; the listener on the area then raises the events
 * "touched" and "left", and a reader made by MakeReader listens for these two names. The tests
 * look either at what the reader tells or at what follows it: switched groups, a fading picture or
 * a stick. The names in the constructor and in MakeReader must stay the same, or no reader hears a
 * finger.
 */
using Farmstead.Core;
using Farmstead.Life;
using Farmstead.Ui;

namespace Farmstead.Framework.Tests.Ui;

/// <summary>Fingers on an area that reports its presses.</summary>
[Collection(RunningGame.Name)]
public sealed class InputReaderTests : IDisposable
{
    private static readonly Vector2 Start = new(500, 900);

    private readonly TestHost _game = new();
    private readonly SceneObject _area;
    private readonly List<string> _trace = [];

    public InputReaderTests()
    {
        // The object itself is not kept; only what its constructor does to the game matters here.
        _ = new Hand(_game);
        _area = Hand.MakeArea("area", Hand.MakeCanvas(), new Vector2(1080, 1920));
        _area.Add<ButtonPointerListener>().With("downKey", "touched").With("upKey", "left");
    }

    public void Dispose() => _game.Dispose();

    [Fact]
    public void ADragIsToldInEvenSteps()
    {
        NewInputInfo last = default;
        var reader = MakeReader();
        reader.OnDrag += info => last = info;
        reader.Initialize();
        Touch(1, Start, down: true);
        Touch(1, Start + new Vector2(30, 40), down: true);
        // 30 and 40 are the sides of a right triangle with 50 as its long side, so the direction
        // is 30 / 50 and 40 / 50.
        Assert.Equal((new Vector2(30, 40), new Vector2(0.6f, 0.8f), 50), (last.FullOffset, last.Direction, last.Magnitude));
        // A frame of a tenth of a second is long enough to tell all that is left of the way: 15 /
        // 16 of 30 and 40, which is 28.125 and 37.5.
        _game.Step(1, 0.1);
        // A sixteenth of the way was made up for in the frame before.
        Assert.Equal(new Vector2(30, 40) * 15 / 16, last.RealDelta);
    }

    /// <summary>Fingers that come and go, and what is told of them.</summary>
    [Theory]
    [InlineData(true, "+1 +2 -2 -1", "down 501, up")]
    [InlineData(false, "+1 +2 -2 -1", "down 501, up")]
    [InlineData(false, "+1 +2 -1 -2", "down 501, up, down 502, up")]
    [InlineData(true, "+1 hidden shown -1", "down 501, up, down 501, up")]
    [InlineData(true, "+1 hidden -1 shown +2", "down 501, up, down 502")]
    public void OneFingerCounts(bool useOnlyOneTap, string fingers, string expected)
    {
        // With one tap only, a second finger is passed over. Without that, it still says nothing
        // while the first is down, but takes over when the first leaves first, which gives "up,
        // down 502".
        var reader = MakeReader().With("useOnlyOneTap", useOnlyOneTap);
        reader.OnPointerDownEvent += position => _trace.Add($"down {position.X}");
        reader.OnPointerUpEvent += () => _trace.Add("up");
        reader.Initialize();
        foreach (var step in fingers.Split(' '))
        {
            // Disposing under a held finger tells "up" at once, and initializing again while it is
            // still down tells a new "down". If the finger was lifted in between, nothing is told
            // until another one comes.
            if (step == "hidden") reader.Dispose();
            else if (step == "shown") reader.Initialize();
            else Touch(step[1] - '0', Start + new Vector2(step[1] - '0', 0), step[0] == '+');
        }
        Assert.Equal(expected, string.Join(", ", _trace));
    }

    /// <summary>
    /// The four looks come before the touch, one frame after it, three frames after the lift and
    /// five frames after it. The delay holds back only the return: the touch switches off at once,
    /// and with a delay of 0 the group is not back by the last look.
    /// </summary>
    [Theory]
    [InlineData(0, false, "on off off off")]
    [InlineData(0.3f, false, "on off off on")]
    [InlineData(0.3f, true, "on off off on")]
    public void SomethingMakesRoomForAFinger(float delay, bool isOneWayOfSeveral, string expected)
    {
        var (shown, switcher) = (_area.Add<CanvasGroup>(), _area.Add<SwitchableUiCanvasGroupElement>());
        InputFollower follower = isOneWayOfSeveral
            ? _area.Add<ComplexSwitchableByInputUiElement>().With("delayToChange", delay).With("inverse", true)
                .With("impl", new SwitcherComplexSwitchableByInputImpl().With("switchable", switcher))
            : _area.Add<SwitchableByInputUiElement>().With("delayToShow", delay).With("switcher", switcher);
        follower.With("inputReader", MakeReader()).With("shouldShowOnDefault", true).Show();
        var seen = new List<string> { Look() };
        Touch(1, Start, down: true);
        seen.Add(Look());
        Touch(1, Start, down: false);
        _game.Step(2);
        seen.Add(Look());
        _game.Step(2);
        seen.Add(Look());
        Assert.Equal(expected, string.Join(' ', seen));

        string Look() => shown.Alpha == 1 ? "on" : "off";
    }

    /// <summary>A second finger comes while the picture fades back.</summary>
    [Fact]
    public void APictureFadesUnderAFingerFromWhereItIs()
    {
        var fade = new ImageColorComplexSwitchableByInputImpl().With("image", _area.Get<Image>()!).With("activeColor", Color.Black)
            .With("showDuration", 0.2f).With("hideDuration", 0.4f);
        _area.Add<ComplexSwitchableByInputUiElement>().With("inputReader", MakeReader()).With("impl", fade).With("delayToChange", 0.1f).Show();
        var seen = new List<float>();
        // Touch steps a frame of its own, so each entry lasts one frame more than it says.
        foreach (var (down, frames) in new[] { (true, 2), (false, 3), (true, 1), (true, 2) })
        {
            Touch(1, Start, down);
            _game.Step(frames);
            seen.Add(MathF.Round(_area.Get<Image>()!.Color.R, 2));
        }
        // 0.19 is a quarter of 0.75 rounded, so the second fade starts from the colour the picture
        // had reached. Starting from white again would give 0.25.
        Assert.Equal([0, 0.75f, 0.19f, 0], seen);
    }

    [Fact]
    public void WhatATouchChangesKnowsWhenItsScreenIsSeen()
    {
        var change = new Change();
        var follower = _area.Add<ComplexSwitchableByInputUiElement>().With("inputReader", MakeReader()).With("impl", change);
        follower.Show();
        Touch(1, Start, down: true);
        follower.Hide();
        // Show is followed by a first refresh for the state without a finger. Hiding under a held
        // finger tells only "hide", with no "off" before it.
        Assert.Equal("show, off, on, hide", string.Join(", ", change.Told));
    }

    /// <summary>The stick stands at 600, and the finger comes down at 500: where the stick is while it leans, and afterwards.</summary>
    [Theory]
    [InlineData("fixed", "600 -70 40 600")]
    [InlineData("floating", "500 30 40 500")]
    [InlineData("going home", "500 30 40 600")]
    public void AStickLeansTowardsTheFinger(string kind, string expected)
    {
        var ground = Hand.MakeArea("ground", _area, new Vector2(200));
        // This puts the ground at 540 + 60 = 600 across and 960 - 60 = 900 up, level with the
        // finger's start, so only the sideways lean differs between the kinds.
        ground.Rectangle!.AnchoredPosition = new Vector2(60, -60);
        var stick = new SceneObject("stick", ground);
        var element = ground.Add<CommonInputUiElementDrag>().With("stick", stick.Transform).With("backgroundImage", ground.Get<Image>());
        CommonInputUiControllerBase controller = kind switch
        {
            "fixed" => _area.Add<CommonInputUiControllerFixed>(),
            "floating" => _area.Add<CommonInputUiControllerFloating>(),
            _ => _area.Add<CommonInputUiControllerFloatingFixed>(),
        };
        controller.With("inputReader", MakeReader()).With("inputUiElement", element);
        controller.Create();
        controller.Show();
        Touch(1, Start, down: true);
        Touch(1, Start + new Vector2(30, 40), down: true);
        // The finger is now at 530, 940. From a ground that stayed at 600 that is -70 and 40; from
        // one that moved under the finger at 500 it is 30 and 40.
        var leaning = $"{ground.Transform.Position.X} {stick.Transform.LocalPosition.X:0} {stick.Transform.LocalPosition.Y:0}";
        Touch(1, Start, down: false);
        Assert.Equal(expected, $"{leaning} {ground.Transform.Position.X}");
        Assert.Equal(Vector3.Zero, stick.Transform.LocalPosition);
    }

    private CommonInputReader MakeReader() => _area.Add<CommonInputReader>()
        .With("downEventKey", "touched").With("upEventKey", "left").With("updateType", EngineUpdateType.Default);

    /// <summary>
    /// One frame for each event keeps a press and a lift from falling into the same frame.
    /// </summary>
    private void Touch(int finger, Vector2 place, bool down)
    {
        _game.Host.Input.Touch(finger, place, down);
        _game.Step();
    }

    private sealed class Change : ComplexSwitchableByInputImpl
    {
        public List<string> Told { get; } = [];

        public override void Show() => Told.Add("show");

        public override void Hide() => Told.Add("hide");

        protected override void Refresh(bool isActive, bool isAnimate) => Told.Add(isActive ? "on" : "off");
    }
}
