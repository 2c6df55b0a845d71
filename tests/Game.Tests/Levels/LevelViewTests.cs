/*
 * Drives a started game with a simulated hand and checks what reaches the level: taps, holds,
 * hovering, the wheel and drags, and how the camera answers them and requests from code. The
 * constructor lets the game run 15 frames before it takes the hand and the level, so tests begin
 * with the view at rest. From there a test acts, steps some frames for the game to respond, and
 * compares tap counts or the camera's height. Pixels become world units through the camera size:
 * 960 pixels cover CameraSize units, so at size 4 one unit is 240 pixels.
 */
using Farmstead.Cameras;
using Farmstead.Economy;
using Farmstead.Levels;
using Farmstead.Offers;
using Farmstead.Ui;

namespace Farmstead.Game.Tests.Levels;

/// <summary>A player's hand on the farm, with the main screen over it.</summary>
[Collection(RunningGame.Name)]
public sealed class LevelViewTests : IDisposable
{
    private static readonly Vector2 Middle = new(540, 960);

    /// <summary>
    /// xUnit makes a new instance of the class for each test case, so each has its own game. The
    /// hand and the level belong to that game and are of no use after Dispose.
    /// </summary>
    private readonly StartedGame _game = new();
    private readonly Hand _hand;
    private readonly Level _level;

    public LevelViewTests()
    {
        // The view has come down to the café.
        _game.Host.Step(15);
        _hand = _game.Hand;
        _level = Player.Level;
    }

    public void Dispose() => _game.Dispose();

    [Fact]
    public void OnlyATapOnTheLevelItselfIsATap()
    {
        // Both targets lie at the same point of the view; the gate has the lower Z and so is the
        // one in front that takes the taps.
        var gate = MakeTarget("gate", depth: -1);
        MakeTarget("ground behind it", depth: 0);
        var holds = 0;
        _level.ClickListener.InputPointerHoldStart += _ => holds++;

        _hand.Click(Middle);
        Assert.Equal((1, 0), (gate.Taps, holds));

        // The level is held, and released where it was.
        _hand.Press(Middle);
        _game.Host.Step(6);
        _hand.Release(Middle);
        Assert.Equal((2, 1), (gate.Taps, holds));

        // The finger goes there and back again.
        _hand.Press(Middle);
        // Going 40 pixels away costs the tap even though the finger is released where it was
        // pressed. The hold still counts, so only the second number rises.
        _hand.MoveTo(Middle + new Vector2(0, 40));
        _hand.MoveTo(Middle);
        _hand.MoveTo(Middle);
        _hand.Release(Middle);
        Assert.Equal((2, 2), (gate.Taps, holds));

        // The drag begins on a button.
        _hand.Press(new Vector2(108, 110));
        _hand.Release(Middle);
        Assert.Equal((2, 2), (gate.Taps, holds));

        // The system takes the touch for a gesture of its own.
        var input = _game.Host.Host.Input;
        input.Touch(1, Middle, down: true);
        // The frame between lets the game take in the touch first, so that the cancel ends a press
        // already under way.
        _game.Host.Step();
        input.CancelTouch(1, Middle);
        _game.Host.Step();
        Assert.Equal((2, 2), (gate.Taps, holds));
    }

    [Fact]
    public void TheSecondPressOnAWindowThatClosesReachesNothingBehindIt()
    {
        var stall = MakeTarget("stall", depth: -1);
        var window = Hand.MakeCanvas();
        window.Get<Canvas>()!.SortingOrder = 100;
        Hand.MakeArea("button", window, new Vector2(200)).Add<Button>();
        _game.Host.Step();
        _hand.Click(Middle);
        window.Destroy();
        // No frames are stepped between closing the window and this click, so it stands for the
        // second half of a double press. Five frames later the same click gets through to the
        // stall.
        _hand.Click(Middle);
        Assert.Equal(0, stall.Taps);

        _game.Host.Step(5);
        _hand.Click(Middle);
        Assert.Equal(1, stall.Taps);
    }

    [Fact]
    public void APlateGrowsWhileTheMouseRestsOnItsStallAndNothingLiesOver()
    {
        var stall = _level.StationsController.Stations[0];
        var (place, plate) = (Hand.PointOf(stall.Transform.Position + new Vector3(0, 0.5f, 0)), stall.Look.Plate!.Transform);
        _hand.MoveTo(place);
        _game.Host.Step(5);
        Assert.True(plate.Emphasis > 1);

        _hand.MoveTo(Middle);
        _game.Host.Step(5);
        Assert.Equal(1, plate.Emphasis);

        // Opened while the mouse is away and the plate is back at 1, so the plate must not begin
        // to grow at all when the mouse returns.
        ScreensManager.Instance.ShowPopup<BoostersPopup>();
        _hand.MoveTo(place);
        _game.Host.Step(5);
        Assert.Equal(1, plate.Emphasis);
    }

    /// <summary>What a bubble speaks of may be gone from under it then.</summary>
    [Fact]
    public void TheWheelMovesTheViewAndLetsABubbleGo()
    {
        var camera = _level.CameraController!;
        camera.CameraSize.Value = 4;
        ScreensManager.Instance.Exts.GetExt<ScreensInfoBubbleController>()!
            .ShowBubble(Content.Load<SceneObject>("Widgets/WordsBubble")!.Get<UniversalInfoBubble>()!, default, default);
        _hand.MoveTo(Middle);
        var before = camera.Position.Y;
        _game.Host.Host.Input.Scroll(new Vector2(0, -1));
        _game.Host.Step(5);
        // One notch of the wheel counts as 120 pixels, which at 240 pixels a unit lowers the view
        // by 0.5.
        Assert.Equal(before - 120 / (960f / 4), camera.Position.Y, 0.01);
        Assert.Empty(ScreensManager.Instance.Object.GetBelow<UniversalInfoBubble>());
    }

    /// <summary>The strip covers the lower edge of the level.</summary>
    [Fact]
    public void WithAStripOfAdvertsOneCanScrollOnByItsHeight()
    {
        var camera = _level.CameraController!;
        var lowest = ScrollDown();
        BannerShowInfo.Current.Show(192);
        _game.Host.Step(2);
        // The strip's 192 pixels are a fifth of 960, so the lowest point sinks by a fifth of the
        // camera size, or 0.8 at size 4.
        Assert.Equal(lowest - 192 * camera.CameraSize.Value / 960, ScrollDown(), 0.05);

        // Drags the view down as far as it goes and returns its height there. Moving the hand
        // towards higher Y lowers the camera; three drags of 500 pixels are made to reach the end,
        // with 20 frames after each for the view to settle.
        float ScrollDown()
        {
            for (var i = 0; i < 3; i++)
            {
                _hand.Press(Middle);
                for (var way = 100; way <= 500; way += 100) _hand.MoveTo(Middle + new Vector2(0, way));
                _hand.Release(Middle + new Vector2(0, 500));
                _game.Host.Step(20);
            }
            return camera.Position.Y;
        }
    }

    [Fact]
    public void TheViewFollowsTheHandAndShowsPlacesThatAreAskedFor()
    {
        var camera = _level.CameraController!;
        camera.CameraSize.Value = 4;
        var scale = 960f / 4;

        _hand.Press(Middle);
        _hand.MoveTo(Middle + new Vector2(0, 60));
        // Read after the first 60 pixels, so the way it takes for a drag to begin does not enter
        // the sum. The 48 pixels that follow make 0.2 units.
        var start = camera.Position.Y;
        _hand.MoveTo(Middle + new Vector2(0, 108));
        Assert.Equal(start - 48 / scale, camera.Position.Y, 0.01);
        _hand.Release(Middle + new Vector2(0, 108));

        var arrived = false;
        LocalGameManager.Instance.CurrentScreen!.FocusAtGamePoint(new Vector3(1, 0.5f, 0), () => arrived = true);
        _game.Host.Step(20);
        Assert.Equal(0.5, camera.Position.Y, 0.01);
        Assert.True(arrived);

        camera.SwitchSize(new SwitchSizeCameraInfo { Value = 4, Duration = 1, Curve = new Curve(new CurveKey(0, 0), new CurveKey(1, 1)) });
        _game.Host.Step();
        // Comes one frame into a change that lasts a second, and has to win over it at once
        // without shifting the view.
        camera.SwitchSize(new SwitchSizeCameraInfo { Value = 6, IsForce = true });
        _game.Host.Step();
        Assert.Equal(6, camera.CameraSize.Value);
        Assert.Equal(0.5, camera.Position.Y, 0.01);
    }

    /// <summary>The view moves only as far as needed, and not against the hand of the player.</summary>
    [Theory]
    [InlineData(0, false)]
    [InlineData(4, false)]
    [InlineData(4, true)]
    // The place lies beyond the end of the view's way, which goes no further.
    [InlineData(4, true, true)]
    public void TheViewComesBackFromAVisit(float distance, bool isDragged, bool isAtEnd = false)
    {
        var camera = _level.CameraController!;
        camera.CameraSize.Value = 4;
        var screen = LocalGameManager.Instance.CurrentScreen!;
        if (isAtEnd) screen.FocusAtGamePointForce(new Vector3(0, -100, 0));
        // NaN equals nothing, itself included, so the cases that expect the view to stay where it
        // was fail if the callback has not run by then.
        var (before, seen) = (camera.Position.Y, double.NaN);
        screen.Visit(new Vector3(0, before - distance, 0), () => seen = camera.Position.Y);
        _game.Host.Step(20);
        Assert.Equal(distance == 0 || isAtEnd, seen == before);
        if (isDragged)
        {
            _hand.Press(Middle);
            // This way the drag raises the view, which is the one direction left to it when it
            // stands at its lower end.
            _hand.MoveTo(Middle - new Vector2(0, 60));
            _hand.MoveTo(Middle - new Vector2(0, 108));
            _hand.Release(Middle - new Vector2(0, 108));
        }
        _game.Host.Step(60);
        if (isDragged) Assert.NotEqual(before, camera.Position.Y, 0.01);
        else Assert.Equal(before, camera.Position.Y, 0.01);
    }

    /// <summary>
    /// The player opens it on the way there, at the place, or on the way back. One that was open before comes back into sight.
    /// </summary>
    [Theory]
    [InlineData(0)]
    [InlineData(2)]
    [InlineData(20)]
    [InlineData(38)]
    public void TheViewStaysWithAStallsWindowThatIsOpenedOnAVisit(int frames)
    {
        var camera = _level.CameraController!;
        camera.CameraSize.Value = 4;
        var before = camera.Position.Y;
        if (frames == 0) Open();
        LocalGameManager.Instance.CurrentScreen!.Visit(new Vector3(0, before - 4, 0), null);
        _game.Host.Step(frames);
        if (frames > 0) Open();
        _game.Host.Step(60);
        Assert.True(ScreensManager.Instance.IsPopupShowed<LevelStationBuildPopup>());
        // Only the window opened before the visit lets the view return to where it was. With 2, 20
        // or 38 frames the view has to end up elsewhere.
        Assert.Equal(frames == 0, Math.Abs(camera.Position.Y - before) < 0.01);

        void Open() => _level.LevelPopupController.ShowStationPopup<LevelStationBuildPopup>(_level.StationsController.Stations[0]);
    }

    /// <summary>
    /// Puts a target that counts its taps where the camera is looking, so that a click on Middle
    /// hits it. Call it while the view is at rest: the place is taken from the camera once and does
    /// not follow it. Of two targets, the one with the lower depth lies in front.
    /// </summary>
    private TapTarget MakeTarget(string name, float depth)
    {
        var target = new SceneObject(name, _level.Object).Add<TapTarget>();
        target.Transform.Position = _level.CameraController!.Position with { Z = depth };
        target.Object.Add<BoxCollider>();
        target.Object.Add<Picture>().Sprite = Content.Load<Sprite>("Art/Places/Barn");
        return target;
    }

    private sealed class TapTarget : Component, IClickComponent
    {
        public int Taps { get; private set; }

        public void ProcessInputClick() => Taps++;
    }
}
