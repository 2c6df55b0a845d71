/*
 * Drives a scrolling list with a simulated hand, wheel, touch and scrollbar, and checks where its
 * content comes to rest. `MakeScroll` builds a list of 2000 units in a view of 500, so its
 * vertical position runs from 0 at the top to 1500 at the end, and grows as the content moves up.
 * Input takes effect when the game steps a frame, so tests send input, step, and then read
 * `AnchoredPosition`. `Drag` leaves the pointer pressed, which matters to whatever a test does
 * after it.
 */
using Farmstead.Ui;
using static Farmstead.Ui.CustomScrollRect;

namespace Farmstead.Framework.Tests.Ui;

/// <summary>A view of 400 x 500 units in the middle of the screen; its content hangs on the upper left corner.</summary>
[Collection(RunningGame.Name)]
public sealed class ScrollRectTests : IDisposable
{
    private static readonly Vector2 Middle = new(540, 960);

    private readonly TestHost _game = new();
    private readonly Hand _hand;
    private readonly SceneObject _canvas;
    private readonly CustomScrollRect _scroll;
    private readonly Rectangle _content;

    public ScrollRectTests()
    {
        _hand = new Hand(_game);
        _canvas = Hand.MakeCanvas();
        _scroll = MakeScroll(new Vector2(400, 500), new Vector2(400, 2000));
        _content = _scroll.Content!;
        _game.Step();
    }

    public void Dispose() => _game.Dispose();

    /// <summary>
    /// Clamped stops at the end: 900 × 2 = 1800 becomes 1500. Elastic gives way less the further it
    /// is pulled: 100 past the top give 500 × (1 − 1 / (1 + 100 × 0.55 / 500)) = 49.55.
    /// </summary>
    [Theory]
    [InlineData(MovementType.Unrestricted, 1, 100, 100)]
    [InlineData(MovementType.Unrestricted, 2, 10, 20)]
    [InlineData(MovementType.Unrestricted, 1, -100, -100)]
    [InlineData(MovementType.Elastic, 1, 100, 100)]
    [InlineData(MovementType.Elastic, 1, -100, -49.55f)]
    [InlineData(MovementType.Clamped, 1, 100, 100)]
    [InlineData(MovementType.Clamped, 1, -100, 0)]
    [InlineData(MovementType.Clamped, 2, 900, 1500)]
    public void ADragMovesTheContent(MovementType movement, float sensitivity, float moved, float expected)
    {
        _scroll.Movement = movement;
        _scroll.ScrollSensitivity = sensitivity;
        Drag(moved);
        Assert.Equal(expected, _content.AnchoredPosition.Y, 0.01f);
    }

    [Theory]
    [InlineData(MovementType.Elastic, -300)]
    [InlineData(MovementType.Elastic, 1800)]
    [InlineData(MovementType.Clamped, -300)]
    public void WhatWasPulledTooFarComesBack(MovementType movement, float pulledTo)
    {
        _scroll.Movement = movement;
        _content.AnchoredPosition = new Vector2(0, pulledTo);
        // Two seconds of frames bring the content back. A list at rest must then be silent, so the
        // five frames that follow may not report a change of position.
        _game.Step(100, 0.02);
        Assert.Equal(pulledTo < 0 ? 0 : 1500, _content.AnchoredPosition.Y, 0.1f);
        var reports = 0;
        _scroll.OnPositionChangeEvent += () => reports++;
        _game.Step(5);
        Assert.Equal(0, reports);
    }

    [Fact]
    public void AFlickGlidesOnAndStops()
    {
        _hand.Press(Middle, 0.02);
        // Ten moves of 20 units in 0.02 s each amount to 1000 units a second, and this speed has
        // to outlive the release.
        for (var i = 1; i <= 10; i++) _hand.MoveTo(Middle + new Vector2(0, 20 * i), 0.02);
        _hand.Release(Middle + new Vector2(0, 200), 0.02);
        var released = _content.AnchoredPosition.Y;
        _game.Step(10, 0.02);
        Assert.InRange(_content.AnchoredPosition.Y, released + 50, 1000);
        _game.Step(300, 0.02);
        Assert.Equal(default, _scroll.Velocity);

        // The velocity is set by hand twice, because a press and a turn of the wheel must each
        // stop a gliding list on their own.
        _scroll.Velocity = new Vector2(0, 500);
        _hand.Press(Middle);
        Assert.Equal(default, _scroll.Velocity);

        _scroll.Velocity = new Vector2(0, 500);
        _game.Host.Input.Scroll(new Vector2(0, 1));
        _game.Step();
        Assert.Equal(default, _scroll.Velocity);
    }

    [Fact]
    public void AButtonInTheListIsClickedButNotByADragNorByThePressThatStopsTheList()
    {
        var row = Hand.MakeArea("row", _content.Object, new Vector2(300, 100));
        row.Rectangle!.AnchorMin = row.Rectangle.AnchorMax = new Vector2(0.5f, 1);
        // 250 below the top of a view of 500 puts the row at `Middle`, so `Drag` presses on the
        // button and not beside it.
        row.Rectangle.AnchoredPosition = new Vector2(0, -250);
        var clicks = 0;
        row.Add<Button>().Clicked += () => clicks++;
        _hand.Click(row);
        Assert.Equal(1, clicks);

        Drag(30);
        Assert.Equal(1, clicks);
        Assert.Equal(30, _content.AnchoredPosition.Y);
        // The first click after the drag only brings the list to a halt and leaves the count at 1;
        // the next one reaches the button.
        _hand.Click(row);
        Assert.Equal((1, default), (clicks, _scroll.Velocity));
        _hand.Click(row);
        Assert.Equal(2, clicks);
    }

    [Fact]
    public void OneFingerAtATimeScrolls()
    {
        var input = _game.Host.Input;
        // The drag begins with the move to 20, and that way is not counted: 50 − 20 = 30. The
        // second finger travels 200 units without any effect, and its release does not end the
        // first finger's drag, which goes on to 60 − 20 = 40.
        Touch(1, 0, true);
        Touch(1, 20, true);
        Touch(1, 50, true);
        Touch(2, 0, true);
        Touch(2, 100, true);
        Touch(2, 200, true);
        Touch(2, 200, false);
        Assert.Equal(30, _content.AnchoredPosition.Y);
        Touch(1, 60, true);
        Assert.Equal(40, _content.AnchoredPosition.Y);

        void Touch(int finger, float height, bool down)
        {
            input.Touch(finger, Middle + new Vector2(0, height), down);
            _game.Step();
        }
    }

    /// <summary>
    /// One notch is worth 120 units. Both wheel axes drive the one direction that is open, and a
    /// horizontal list shows what lies further right by moving its content to negative x.
    /// </summary>
    [Theory]
    [InlineData(true, 0, -1, 0, 120)]
    [InlineData(true, 1, 0, 0, 120)]
    [InlineData(false, 0, -1, -120, 0)]
    [InlineData(false, 1, 0, -120, 0)]
    public void TheWheelGoesOnDownAndRight(bool isVertical, float wheelX, float wheelY, float x, float y)
    {
        _scroll.Vertical = isVertical;
        _scroll.Horizontal = !isVertical;
        // The content must exceed the view in both directions, otherwise the horizontal cases
        // would have nowhere to go.
        _content.SetSize(new Vector2(2000));
        _hand.MoveTo(Middle);
        _game.Host.Input.Scroll(new Vector2(wheelX, wheelY));
        _game.Step();
        Assert.Equal(new Vector2(x, y), _content.AnchoredPosition);
    }

    /// <summary>The wheel moves a list neither past its end, nor while the player holds it.</summary>
    [Theory]
    [InlineData(2000, 1450, false, 1500)]
    [InlineData(300, 0, false, 0)]
    [InlineData(2000, 200, true, 200)]
    public void TheWheelMovesAListOnlyWhereItCanStay(float length, float from, bool isHeld, float to)
    {
        // Three notches ask for 360 units. From 1450 that would be 1810, but even an elastic list
        // stops at 1500 under the wheel; a content of 300 is shorter than the view and stays at 0.
        _scroll.Movement = MovementType.Elastic;
        _content.SetSize(new Vector2(400, length));
        _content.AnchoredPosition = new Vector2(0, from);
        _hand.MoveTo(Middle);
        if (isHeld) _scroll.IsDragging = true;
        _game.Host.Input.Scroll(new Vector2(0, -3));
        _game.Step();
        Assert.Equal(to, _content.AnchoredPosition.Y, 0.01f);
    }

    [Theory]
    [InlineData(false, 120)]
    [InlineData(true, 750)]
    public void AListOnItsWayGivesWayToTheWheelAndToItsBar(bool byBar, float expected)
    {
        var bar = Hand.MakeArea("bar", _scroll.Object, new Vector2(20, 500)).Add<Scrollbar>();
        _scroll.VerticalScrollbar = bar;
        _hand.MoveTo(Middle + new Vector2(50, 0));
        var way = _scroll.StartRoutine(ScrollViewFocusFunctions.LerpToScrollPositionCoroutine(_scroll, default, speed: 1));
        // The routine is stopped through the begin-drag event. If it ran on, it would carry the
        // content away during the 20 frames; instead one notch leaves it at 120, and half of the
        // bar at 0.5 × 1500 = 750.
        _scroll.OnBeginDragEvent += way.Stop;
        if (byBar) bar.Value = 0.5f;
        else _game.Host.Input.Scroll(new Vector2(0, -1));
        _game.Step(20);
        Assert.Equal(expected, _content.AnchoredPosition.Y, 0.01f);
    }

    /// <summary>Another button was pressed meanwhile, and the release happens in another window.</summary>
    [Fact]
    public void AListLetsGoOfThePointerWhenAnotherWindowComes()
    {
        _hand.MoveTo(Middle);
        var input = _game.Host.Input;
        input.Press(PointerButton.Left, true);
        _game.Step();
        input.MoveTo(Middle + new Vector2(0, 50));
        _game.Step();
        // Pressing and releasing the right button must not end the drag that the left one holds.
        input.Press(PointerButton.Right, true);
        _game.Step();
        input.Press(PointerButton.Right, false);
        _game.Step();
        Assert.True(_scroll.IsDragging);
        // No release of the left button ever arrives here, so the loss of focus alone has to end
        // the drag.
        _game.Host.Application.SetFocus(false);
        _game.Step();
        Assert.False(_scroll.IsDragging);
    }

    [Fact]
    public void TheWheelScrollsWhatLiesUnderIt()
    {
        var beside = MakeScroll(new Vector2(300, 500), new Vector2(300, 2000));
        // The first list reaches to x = 200 and this one, 300 wide around 350, begins there: they
        // touch but do not overlap, so only one lies under the pointer.
        beside.Rectangle.AnchoredPosition = new Vector2(350, 0);
        _hand.MoveTo(Hand.MiddleOf(beside.Object));
        _game.Host.Input.Scroll(new Vector2(0, -1));
        _game.Step();
        Assert.Equal((0, 120), (_content.AnchoredPosition.Y, beside.Content!.AnchoredPosition.Y));
    }

    [Fact]
    public void PositionsAreSharesOfWhatIsHidden()
    {
        var jumps = new List<string>();
        _scroll.OnPositionChangeEvent += () => jumps.Add("moved");
        _scroll.OnForcePositionChangeEvent += () => jumps.Add("forced");
        _scroll.Horizontal = false;
        Assert.Equal(1, _scroll.VerticalNormalizedPosition);
        _scroll.ForceFocus(new Vector2(0.5f, 0.2f));
        // A share of 1 is the top and 0 the end, so 0.2 means (1 − 0.2) × 1500 = 1200. The share
        // for x is without effect while horizontal scrolling is off.
        Assert.Equal(new Vector2(0, 1200), _content.AnchoredPosition);
        Assert.Equal(["moved", "moved", "forced"], jumps);
        Assert.Equal(0.2f, _scroll.VerticalNormalizedPosition, 0.0001f);
        var local = _scroll.GetLocalFromNormalize(0.7f, AxisY);
        Assert.Equal(0.7f, _scroll.GetNormalizeFromLocal(local, AxisY), 0.0001f);

        // Shares beyond 1 are accepted and lead past the top: (1 − 1.1) × 1500 = −150. Content
        // shorter than the view then has to settle at exactly 0.
        _scroll.VerticalNormalizedPosition = 1.1f;
        Assert.Equal(-150, _content.AnchoredPosition.Y, 0.01f);
        _content.SetSize(new Vector2(400, 100));
        _game.Step(100);
        Assert.Equal(0, _content.AnchoredPosition.Y);
    }

    /// <summary>
    /// The place aimed at decides, not the length of the move: from 0.6 both cases move by less
    /// than one unit, yet only 0.4 becomes 0 while 1.4 is kept.
    /// </summary>
    [Theory]
    [InlineData(0.6f, 0.4f, 0)]
    [InlineData(0.6f, 1.4f, 1.4f)]
    public void LessThanAUnitFromTheTopIsTheTop(float from, float to, float expected)
    {
        _content.AnchoredPosition = new Vector2(0, from);
        _scroll.SetContentAnchoredPosition(new Vector2(0, to));
        Assert.Equal(expected, _content.AnchoredPosition.Y);
    }

    [Fact]
    public void AnInterruptedDragLeavesTheListWhole()
    {
        _hand.Press(Middle);
        _hand.MoveTo(Middle - new Vector2(0, 50));
        // A frame may take no time at all.
        _hand.MoveTo(Middle - new Vector2(0, 200), 0);
        Assert.True(_content.AnchoredPosition.Y < 0);
        // Switching the object off has to end the drag although the hand still presses. The later
        // checks for exactly 0 and 100 would also fail if the frame without duration had left NaN
        // in the position or velocity.
        _scroll.Object.Active = false;
        _scroll.Object.Active = true;
        _game.Step(100);
        Assert.Equal((false, 0), (_scroll.IsDragging, _content.AnchoredPosition.Y));
        _hand.Release(Middle);
        Drag(100);
        Assert.Equal(100, _content.AnchoredPosition.Y);
    }

    [Theory]
    [InlineData(0.2f, 70)]
    [InlineData(0.4f, 0)]
    public void TheWholeScreenScrollsFromItsLeftEdge(float share, float expected)
    {
        // The pointer at height 300 is far outside this small list in the middle, so only full
        // screen scrolling can pick it up. Of 1080 units, x = 216 is near enough to the left edge
        // and x = 432 is not.
        var scroll = MakeScroll(new Vector2(100, 100), new Vector2(100, 2000), fullScreen: true);
        var start = new Vector2(1080 * share, 300);
        _hand.MoveTo(start);
        _hand.Press(start);
        _hand.MoveTo(start + new Vector2(0, 70));
        Assert.Equal(expected, scroll.Content!.AnchoredPosition.Y);
        _hand.Release(start);
        Assert.False(scroll.IsDragging);
    }

    [Theory]
    [InlineData(ScrollbarVisibility.AutoHide, 400)]
    [InlineData(ScrollbarVisibility.AutoHideAndExpandViewport, 370)]
    public void ABarShowsThePositionAndMovesTheContent(ScrollbarVisibility visibility, float viewWidth)
    {
        // The view is stretched over its parent, so its size follows the list until the bar claims
        // room: 400 − 20 for the bar − 10 of spacing = 370. With plain hiding the bar lies over
        // the view.
        var view = new SceneObject("view", _scroll.Object).Rectangle!;
        (view.AnchorMin, view.AnchorMax, view.SizeDelta) = (Vector2.Zero, Vector2.One, Vector2.Zero);
        _content.Object.SetParent(view.Object, keepWorldPose: false);
        var bar = Hand.MakeArea("bar", _scroll.Object, new Vector2(20, 500)).Add<Scrollbar>();
        bar.Rectangle.AnchoredPosition = new Vector2(190, 0);
        _scroll.Viewport = view;
        _scroll.VerticalScrollbarSpacing = 10;
        _scroll.VerticalScrollbarVisibility = visibility;
        _scroll.VerticalScrollbar = bar;
        _game.Step();
        // The bar's size is the visible share, 500 / 2000 = 0.25, and its value is 1 at the top.
        Assert.Equal((viewWidth, 0.25f, 1), (view.Size.X, bar.Size, bar.Value));
        bar.Value = 0.5f;
        Assert.Equal(750, _content.AnchoredPosition.Y, 0.01f);

        // Pulled past the end the bar stays there, and does not pull the content back at once.
        Drag(-1200);
        Assert.True(_content.AnchoredPosition.Y < -50);
        // Content as long as the view leaves nothing to scroll, so the bar goes away and the view
        // gets its full width back.
        _content.SetSize(new Vector2(400, 500));
        _game.Step(100);
        Assert.Equal((400, false), (view.Size.X, bar.Object.Active));
    }

    /// <summary>Drags by so many units up and holds there.</summary>
    private void Drag(float up)
    {
        // No release follows, since an elastic list would spring back, or a fast one glide on,
        // before the caller reads its place.
        _hand.Press(Middle);
        // The way to the threshold is not part of the drag.
        var begin = Middle + new Vector2(0, -15);
        _hand.MoveTo(begin);
        _hand.MoveTo(begin + new Vector2(0, up));
    }

    private CustomScrollRect MakeScroll(Vector2 view, Vector2 size, bool fullScreen = false)
    {
        var area = Hand.MakeArea("list", _canvas, view);
        // The object sleeps while it is wired, so that the component first becomes active with its
        // content and its full screen setting in place.
        area.Active = false;
        var content = new SceneObject("content", area).Rectangle!;
        content.AnchorMin = content.AnchorMax = content.Pivot = new Vector2(0, 1);
        content.SetSize(size);
        var scroll = area.Add<CustomScrollRect>();
        scroll.Content = content;
        scroll.With("fullScreenScroll", fullScreen);
        area.Active = true;
        return scroll;
    }
}
