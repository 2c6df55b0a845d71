/*
 * Plays through a screen of five sections, of which one is normally active while a strip slides to
 * it. The constructor wires tabs, arrows, the strip and the slide into a `SectionsComponent`, and
 * `Screen` opens and closes the whole. Sections write "on" and "off" into the shared `_trace` as
 * they are initialized and disposed; `Take` reads and empties it, so each check sees only what
 * happened since the last one. `Show` has to run before sections are clicked or refreshed.
 */
using Farmstead.Core;
using Farmstead.Outside;
using Farmstead.Ui;

namespace Farmstead.Framework.Tests.Ui;

/// <summary>A screen of five sections with tabs, arrows, and a strip that slides from one section to the next.</summary>
[Collection(RunningGame.Name)]
public sealed class SectionTests : IDisposable
{
    private readonly TestHost _game = new();
    private readonly Hand _hand;
    private readonly SceneObject _canvas = Hand.MakeCanvas();
    private readonly Visual _visual;
    private readonly SectionsComponent _sections;
    private readonly Rectangle _strip;
    private readonly List<string> _trace = [];
    private readonly List<SceneObject> _tabs = [];

    public SectionTests()
    {
        _hand = new Hand(_game);
        _visual = _canvas.Add<Visual>();
        var view = Hand.MakeArea("view", _canvas, new Vector2(600, 800));
        _strip = new SceneObject("strip", view).Rectangle!;
        var sections = Enumerable.Range(0, 5).Select(MakeSection).ToList();
        // The root is 600 wide and each section takes one such width, so section n is in view when
        // the strip stands at −600 × n: −1200 for the third.
        var slide = new ScrollShopSectionChangeImpl()
            .With("scrollRoot", _strip).With("rootRect", view.Rectangle).With("focusInfo", new TweenInfo { Duration = 0.4f });
        _sections = view.Add<SectionsComponent>().With("sections", sections).With("sectionChangeImpl", slide)
            .With("switchSectionLeft", MakeButton("left", -300)).With("switchSectionRight", MakeButton("right", 300));
        view.Add<AutoSectionsComponent>().With("sectionsComponent", _sections);
    }

    private AutoSectionsComponent Screen => _sections.Get<AutoSectionsComponent>()!;

    public void Dispose() => _game.Dispose();

    [Fact]
    public void TheOldSectionGoesWhenTheSlideEnds()
    {
        Show();
        Assert.Equal(["0 on"], Take());
        _hand.Click(_tabs[2]);
        // The new section is on as soon as the tab is clicked, but the old one stays on while it
        // can still be seen sliding out.
        Assert.Equal(["2 on"], Take());
        _game.Step(2);
        Assert.InRange(_strip.AnchoredPosition.X, -1199, -1);
        Assert.Empty(Take());
        _game.Step(3);
        Assert.Equal(-1200, _strip.AnchoredPosition.X);
        Assert.Equal(["0 off"], Take());
        // Without a slide the strip jumps and both changes happen within the call, still with the
        // new section on before the old one is off.
        _sections.SelectSection(3, isAnimate: false);
        Assert.Equal(-1800, _strip.AnchoredPosition.X);
        Assert.Equal(["3 on", "2 off"], Take());
    }

    /// <summary>
    /// The second choice comes while the first slide is under way. Going on to 2 ends both 0 and 1
    /// when the slide is over; going back to 0 finds it still on, so it is neither ended nor
    /// started again.
    /// </summary>
    [Theory]
    [InlineData(2, "1 on, 2 on, 0 off, 1 off")]
    [InlineData(0, "1 on, 1 off")]
    public void AQuickPlayerLeavesNoSectionBehind(int next, string expected)
    {
        Show();
        Take();
        _sections.SelectSection(1, isAnimate: true);
        _game.Step();
        _sections.SelectSection(next, isAnimate: true);
        _game.Step(6);
        Assert.Equal(expected, string.Join(", ", Take()));
        _sections.SelectSection(4, isAnimate: true);
        // Hiding in the middle of a slide must end the leaving section as well as the arriving
        // one.
        Screen.Hide();
        Assert.All(_sections.Sections, section => Assert.False(section.IsActive.Value));
    }

    [Fact]
    public void TheArrowsGoRound()
    {
        Show();
        _hand.Click(_canvas.Find("left")!);
        Assert.Equal(4, _sections.CurrentSectionIndex);
        _hand.Click(_canvas.Find("right")!);
        Assert.Equal(0, _sections.CurrentSectionIndex);
        // An index out of range goes to the opposite end and is not wrapped by its remainder: −3
        // gives 4 and not 2, and 9 gives 0 and not 4.
        _sections.SelectSection(-3, isAnimate: false);
        Assert.Equal(4, _sections.CurrentSectionIndex);
        _sections.SelectSection(9, isAnimate: false);
        Assert.Equal(0, _sections.CurrentSectionIndex);
    }

    /// <summary>
    /// The wishes outrank one another. The plain index is used for one opening, after which the
    /// last chosen section counts again; the function goes before that memory, and the show data
    /// before the function. An index of 10 in the show data is cut to the last section, 4, unlike
    /// in `SelectSection`.
    /// </summary>
    [Fact]
    public void TheScreenOpensWhereItWasLeftUnlessSomebodyWishesOtherwise()
    {
        _sections.OverrideOpenSectionIndex = 2;
        Assert.Equal(2, Open());
        _sections.SelectSection(1, isAnimate: true);
        Assert.Equal(1, Open());
        _sections.OverrideOpenSectionIndexFunc = () => 3;
        Assert.Equal(3, Open());
        Assert.Equal(3, Open());
        _visual.ShowData = new Wish { OpenSectionIndex = 10 };
        Assert.Equal(4, Open());

        int Open()
        {
            // Before the first opening the index is negative and there is nothing to hide.
            if (_sections.CurrentSectionIndex >= 0) Screen.Hide();
            Show();
            return _sections.CurrentSectionIndex;
        }
    }

    [Fact]
    public void InAWideWindowAllSectionsMayLieOpen()
    {
        _sections.With("showsAll", true);
        Show();
        Assert.Equal(["0 on", "1 on", "2 on", "3 on", "4 on"], Take());
        // With every section lying open, a tab changes only the current index; nothing is switched
        // on or off until the screen is hidden.
        _hand.Click(_tabs[2]);
        Assert.Equal(2, _sections.CurrentSectionIndex);
        Assert.Empty(Take());
        Screen.Hide();
        Assert.Equal(5, Take().Length);
    }

    [Fact]
    public void ATabTellsTheStatisticsAlsoWhenItIsOpenAlready()
    {
        var actions = new List<object>();
        EventEar.Open((_, parameters) => actions.Add(parameters["action"]));
        _ = AnalyticsManager.Instance;
        Show();
        Take();
        // Tab 0 belongs to the section that is already open, so the click is reported although no
        // section changes.
        _hand.Click(_tabs[0]);
        Assert.Equal(["default_tab_click"], actions);
        Assert.Empty(Take());
    }

    [Fact]
    public void ContentIsRenewedOnceNobodyObjects()
    {
        Show();
        var section = (Section)_sections.Sections[0];
        var (refreshes, reports) = (section.Refreshes, 0);
        _sections.OnSectionRefresh += () => reports++;
        // These frames separate the reports counted below from whatever `Show` has set off.
        _game.Step(2);
        for (var i = 0; i < 2; i++)
        {
            // A refresh asked for during an objection is kept and carried out once the objection
            // is withdrawn, so each round adds one. Both rounds fall into the same frame, where
            // the second refresh is done but not reported; after two more frames a refresh is
            // reported again.
            section.CanRefresh.SetValue("sale", false);
            section.RefreshSection();
            section.CanRefresh.SetValue("sale", true);
        }
        Assert.Equal((refreshes + 2, 1), (section.Refreshes, reports));
        _game.Step(2);
        section.RefreshSection();
        Assert.Equal(2, reports);
    }

    private void Show()
    {
        Screen.VisualRoot = _visual;
        Screen.Show();
        _game.Step();
    }

    private string[] Take()
    {
        var taken = _trace.ToArray();
        _trace.Clear();
        return taken;
    }

    private SectionBase MakeSection(int number)
    {
        // Tabs of 80 units stand 100 apart, and tabs and arrows lie above the view, which ends at
        // 400, so that a click hits just one of them.
        var button = MakeButton($"tab {number}", -200 + number * 100, 700);
        _tabs.Add(button.Object);
        var tab = button.Object.Add<SectionSelectionButton>().With("selectSectionButton", button);
        // The object's name is the section's number, which is what the trace entries begin with.
        var made = new SceneObject($"{number}", _strip.Object).Add<Section>();
        made.Trace = _trace;
        return made.With("selectSectionButton", tab);
    }

    private Button MakeButton(string name, float x, float y = 600)
    {
        var area = Hand.MakeArea(name, _canvas, new Vector2(80, 80));
        area.Rectangle!.AnchoredPosition = new Vector2(x, y);
        return area.Add<Button>();
    }

    private sealed class Section : SectionBase
    {
        public List<string> Trace { get; set; } = [];

        public int Refreshes { get; private set; }

        protected override void InitializeSectionImpl() => Trace.Add($"{Name} on");

        protected override void DisposeSectionImpl() => Trace.Add($"{Name} off");

        protected override void RefreshSectionImpl() => Refreshes++;
    }

    private sealed class Visual : Component, ICanvasVisual
    {
        public CanvasVisualAnalyticsData CanvasAnalyticsData => new("shop", "click");

        public Component CanvasBehaviour => this;

        public CanvasVisualShowInfo? ShowData { get; set; }
    }

    private sealed class Wish : ScreenShowInfo, IShopScreenShowInfo
    {
        public int OpenSectionIndex { get; set; }
    }
}
