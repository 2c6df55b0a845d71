/*
 * Checks the arithmetic and the timing of a horizontal list that centres its pages. The
 * constructor builds a content area 3000 wide in the 600 wide view, so normalized positions from 0
 * to 1 stand for 2400 units of travel. The first two tests call the focus functions directly, the
 * others go through ScrollContentController, which follows the scroll position between Show and
 * Hide and moves the list after a drag.
 */
using Farmstead.Ui;

namespace Farmstead.Framework.Tests.Ui;

/// <summary>Ten pages of 300 units side by side, in a view that is 600 wide.</summary>
[Collection(RunningGame.Name)]
public sealed class CarouselTests : IDisposable
{
    private readonly TestHost _game = new();
    private readonly CustomScrollRect _scroll;
    private readonly ScrollContentController _carousel;
    private readonly List<DefaultScrollChild> _pages = [];

    public CarouselTests()
    {
        _ = new Hand(_game);
        var view = Hand.MakeArea("view", Hand.MakeCanvas(), new Vector2(600, 400));
        var content = new SceneObject("content", view).Rectangle!;
        content.AnchorMin = content.AnchorMax = content.Pivot = new Vector2(0, 0.5f);
        content.SetSize(new Vector2(3000, 400));
        for (var i = 0; i < 10; i++)
        {
            var page = Hand.MakeArea($"page {i}", content.Object, new Vector2(300, 400));
            page.Rectangle!.AnchorMin = page.Rectangle.AnchorMax = new Vector2(0, 0.5f);
            // The anchor is the left edge of the content, so the middle of page i lies at 150 +
            // 300 * i, for example 1650 for page 5.
            page.Rectangle.AnchoredPosition = new Vector2(150 + 300 * i, 0);
            _pages.Add(page.Add<DefaultScrollChild>());
        }
        _scroll = view.Add<CustomScrollRect>();
        _scroll.Content = content;
        _scroll.Vertical = false;
        _carousel = view.Add<ScrollContentController>().With("scroll", _scroll);
        _game.Step();
    }

    public void Dispose() => _game.Dispose();

    [Theory]
    [InlineData(0, 0)]
    [InlineData(1, 0.0625f)]
    [InlineData(5, 0.5625f)]
    [InlineData(9, 1)]
    public void AnItemIsCentredAsFarAsTheEndsAllow(int page, float expected)
    {
        // The view's half width is taken from the page's middle: (1650 - 300) / 2400 = 0.5625 for
        // page 5. Page 0 would need -150 and page 9 would need 2550, so they are held at 0 and 1.
        ScrollViewFocusFunctions.FocusOnItem(_scroll, _pages[page].Rect);
        Assert.Equal(expected, _scroll.HorizontalNormalizedPosition, 0.0001f);
    }

    [Fact]
    public void AMoveTakesRealTime()
    {
        // Game time stands still, so the move can only advance if it runs on real time.
        Clock.Scale = 0;
        var arrived = 0;
        _scroll.StartRoutine(ScrollViewFocusFunctions.FocusOnItemCoroutine(_scroll, _pages[5].Rect, speed: 2, () => arrived++));
        _game.Step(2);
        // The list has gone two of five steps, slowing down.
        Assert.Equal(0.5625f * 0.64f, _scroll.HorizontalNormalizedPosition, 0.001f);
        _game.Step(3);
        Assert.Equal((0.5625f, 1), (_scroll.HorizontalNormalizedPosition, arrived));
        // The list is already there, so the routine finishes and calls back while it is being
        // started, without a frame.
        _scroll.StartRoutine(ScrollViewFocusFunctions.FocusOnItemCoroutine(_scroll, _pages[5].Rect, speed: 2, () => arrived++));
        Assert.Equal(2, arrived);
    }

    [Fact]
    public void TheItemInTheMiddleIsTheCurrentOne()
    {
        var heard = new List<string>();
        _carousel.EventCurrentIndexChanged += child => heard.Add(child.Rect.Name);
        // The index is set before Show, which focuses that page and raises the first change event.
        _carousel.CustomDefaultFocusIndex = 3;
        _carousel.Show();
        Assert.Equal((3, true), (_carousel.CurrentElementIndex, _pages[3].IsFocused));
        // Half-way between two pages the earlier one stays.
        _scroll.HorizontalNormalizedPosition = 900 / 2400f;
        _game.Step();
        Assert.Equal(3, _carousel.CurrentElementIndex);
        // At the right end the view's middle is 2700, equally far from pages 8 and 9, and here the
        // last page has to win.
        _scroll.HorizontalNormalizedPosition = 1;
        _game.Step();
        Assert.Equal(["page 3", "page 9"], heard);
        Assert.Equal([9], Enumerable.Range(0, 10).Where(i => _pages[i].IsFocused));
        _carousel.Hide();
        // After Hide the controller no longer follows the list, so the index stays at 9 although
        // page 0 is in view.
        _scroll.HorizontalNormalizedPosition = 0;
        _game.Step();
        Assert.Equal(9, _carousel.CurrentElementIndex);
    }

    [Theory]
    [InlineData(0.55f, 0.5625f)]
    [InlineData(0.95f, 0.95f)]
    public void AfterADragItComesToRestOnTheCurrentItem(float released, float expected)
    {
        _carousel.With("delayBeforeFocus", 0.3f).With("focuserNormalizeBorders", new Vector2(0.1f, 0.9f)).With("focusSpeed", 10f).Show();
        // Without inertia only the controller can move the list after the release, so the checks
        // below see its work alone.
        _scroll.Inertia = false;
        var pointer = new PointerRecord { Id = 1 };
        _scroll.OnDragStart(pointer);
        _scroll.HorizontalNormalizedPosition = released;
        _game.Step();
        _scroll.OnDragEnd(pointer);
        // The delay of 0.3 seconds is still running, so the list has to be where it was let go.
        _game.Step(2);
        Assert.Equal(released, _scroll.HorizontalNormalizedPosition, 0.0001f);
        // Now the delay is over. From 0.55 the list goes to page 5 at 0.5625, while 0.95 lies
        // outside the borders 0.1 and 0.9 and is left alone.
        _game.Step(3);
        Assert.Equal(expected, _scroll.HorizontalNormalizedPosition, 0.0001f);
    }
}
