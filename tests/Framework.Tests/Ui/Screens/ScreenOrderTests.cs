/*
 * Checks how popups and screens are stacked: their sorting orders, the nesting depth, which one is
 * on top and which one is faded out under another. Several tests run a short script of names,
 * where Do turns each word into a show or hide call and ClassOf finds the class for it. Orders and
 * depth are separate results, because some visuals get an order without adding to the depth. The
 * last test covers classes that cannot be shown at all.
 */
using Farmstead.Ui;

namespace Farmstead.Framework.Tests.Ui;

[Collection(RunningGame.Name)]
public sealed class ScreenOrderTests : IDisposable
{
    private readonly ScreensWorld _world = new();

    private ScreensManager Screens => _world.Screens;

    public void Dispose() => _world.Dispose();

    /// <summary>
    /// What is shown, or hidden with a minus; then the places in the drawing order, and how deep the player is in windows.
    /// </summary>
    [Theory]
    [InlineData("first second", "first 10, second 20", 2)]
    [InlineData("first second first", "first 10, second 20", 2)]
    [InlineData("first second -first", "first 0, second 20", 1)]
    [InlineData("first second -first quiet", "first 0, second 20, quiet 30", 1)]
    [InlineData("first third second", "first 10, third 1010, second 20", 3)]
    [InlineData("home first -first first", "home 0, first 10", 1)]
    [InlineData("shop first", "shop 1000, first 1000", 1)]
    [InlineData("home first shop", "home 0, first 10, shop 1000", 1)]
    [InlineData("home first -first -first -quiet", "home 0, first 0, quiet 0", 0)]
    public void EachWindowLiesAboveTheOnesBefore(string script, string orders, int nesting)
    {
        // Popups go up in tens from the highest one still open: in "first second -first quiet" the
        // second keeps 20 and quiet gets 30, though quiet adds nothing to the depth. In "first
        // third second" the third has 1010, yet the second gets 20 and not 1020. Hiding a popup
        // that is not open changes nothing.
        foreach (var step in script.Split(' ')) Do(step);
        _world.Game.Step(3);
        // Do has fetched a visual for each name, also for one that is only hidden, so the lookup
        // finds it. Distinct keeps the first mention, which gives the order of the expected text.
        var seen = script.Split(' ').Select(s => s.TrimStart('-')).Distinct().Select(name => $"{name} {Screens.GetExistedScreen(ClassOf(name))!.SortingOrder}");
        Assert.Equal((orders, nesting), (string.Join(", ", seen), Screens.NestingIndex.Value));
    }

    /// <summary>Two windows that fade at once are read through each other.</summary>
    [Theory]
    [InlineData("first -first second")]
    [InlineData("first second -first")]
    public void OneWindowIsGoneBeforeTheNextIsThere(string script)
    {
        foreach (var step in script.Split(' ')) Do(step);
        // No frame is stepped before this check, so the fading popup has to lose its canvas within
        // the call that shows or hides.
        Assert.Equal((false, true), (Screens.GetScreen<FirstPopup>()!.ScreenCanvas.Enabled, Screens.GetScreen<SecondPopup>()!.ScreenCanvas.Enabled));
    }

    /// <summary>Of several frames behind each other only the first one counts, but a small one belongs to what it lies on.</summary>
    [Theory]
    [InlineData(400, 0)]
    [InlineData(300, 0)]
    [InlineData(250, 1)]
    public void OneIsOutOfSightWhileAnotherLiesOverMostOfIt(float size, float seen)
    {
        var first = Screens.ShowPopup<FirstPopup>()!.Object.Find("panel")!.Get<CanvasGroup>()!;
        var second = Screens.GetScreen<SecondPopup>()!;
        // The size is set before the popup is shown. A square panel of 300 covers enough of the
        // first one to fade it out, one of 250 does not.
        second.Object.Find("panel")!.Rectangle!.SetSize(new Vector2(size));
        Screens.ShowPopup(second);
        _world.Game.Step(5, 0.1);
        Assert.Equal((seen, 1), (first.Alpha, second.Object.Find("panel")!.Get<CanvasGroup>()!.Alpha));
        second.ClosePopup();
        // Half a second lets the covered panel fade back in once nothing lies over it.
        _world.Game.Step(5, 0.1);
        Assert.Equal(1, first.Alpha);
    }

    [Fact]
    public void OneThatClosesItselfWhileItIsShownIsNeverCounted()
    {
        var popup = Screens.GetScreen<FirstPopup>()!;
        // The popup closes inside its own showing. The depth must not go to 1 and back, so the
        // listener hears nothing and the popup's own index stays at -1.
        popup.OnShown += popup.ClosePopup;
        List<int> depths = [];
        Screens.NestingIndex.OnValueChangedEvent += depths.Add;
        Screens.ShowPopup(popup);
        Assert.Equal((0, -1, 0), (depths.Count, popup.NestingIndex, Screens.NestingIndex.Value));
    }

    [Fact]
    public void OneThatIsShownAgainInTheMomentOfItsHideCountsOnce()
    {
        var popup = Screens.ShowPopup<FirstPopup>()!;
        // The listener opens the popup again while its hide is being finished. It is dropped after
        // one use, which is why the second forced hide really ends at depth 0.
        popup.OnHide += () => Screens.ShowPopup(popup);
        Screens.HidePopup(popup, ScreenBaseHideInfo.Force);
        Assert.Equal((true, 1), (popup.IsActive, Screens.NestingIndex.Value));
        Screens.HidePopup(popup, ScreenBaseHideInfo.Force);
        Assert.Equal(0, Screens.NestingIndex.Value);
    }

    [Fact]
    public void TheTopIsWhatIsSeen()
    {
        Assert.Null(Screens.TopVisual());
        var popup = Screens.ShowPopup<FirstPopup>();
        Assert.Equal(popup, Screens.TopVisual(0));
        var screen = Screens.ShowScreen<MarketScreen>();
        // The screen came after the popup and is now the top one, yet the list below puts it last,
        // behind both popups.
        Assert.Equal(screen, Screens.TopVisual(0));
        var second = Screens.ShowPopup<SecondPopup>();
        Assert.Equal([second, popup, screen], Screens.AllVisualsIEnumeratorFromTop());
        Assert.True(Screens.IsPopupShowed<FirstPopup>());
        Assert.False(Screens.IsPopupShowed(typeof(ThirdPopup)));
    }

    [Fact]
    public void AScreenWithoutAFileIsReported()
    {
        Assert.Null(Screens.ShowPopup<PopupBase>());
        Assert.Null(Screens.ShowPopup<NamelessPopup>());
        Assert.Null(Screens.ShowPopup(typeof(string)));
        // Each failed call returns null and logs one error instead of throwing. Only the first
        // line of each message is compared.
        Assert.Equal(
            ["Can't find screen PopupBase", "NamelessPopup is a PopupBase: its file has to name the class NamelessPopup", "System.String must derived from CanvasVisualBase. Or:"],
            _world.Game.TakeErrors().Select(e => e.Split('\n')[0]));
    }

    private static string ClassOf(string name) => name switch
    {
        "home" => nameof(HomeScreen),
        "shop" => nameof(MarketScreen),
        _ => char.ToUpperInvariant(name[0]) + name[1..] + "Popup",
    };

    private void Do(string step)
    {
        // Fetching by class name also makes a visual that has not been used yet. A step with a
        // minus has to name a popup, because of the cast below.
        var visual = Screens.GetScreen<CanvasVisualBase>(ClassOf(step.TrimStart('-')));
        if (step[0] == '-') Screens.HidePopup((PopupBase)visual!);
        else if (visual is ScreenBase screen) Screens.ShowScreen(screen);
        else Screens.ShowPopup((PopupBase)visual!);
    }
}
