/*
 * Checks the text that lists what worn pieces add to each profit, and the single numbers a line
 * can show. The constructor builds a canvas, a line as template and a container that is limited to
 * the group "skins". Tests write values to ProfitService under a key and a group, initialise a
 * view or the container, and read the words or colours that come out. xUnit makes a new instance
 * for each test, so the fields are built anew, and Dispose ends the game.
 */
using System.Globalization;
using Farmstead.Core;
using Farmstead.Economy;
using Farmstead.Ui;

namespace Farmstead.Game.Tests.Economy;

/// <summary>A list of all that Robin's clothes bring.</summary>
[Collection(RunningGame.Name)]
public sealed class ProfitViewTests : IDisposable
{
    /// <summary>
    /// Field initialisers run in the order they are written, so the game exists before the canvas
    /// is created.
    /// </summary>
    private readonly MoneyGame _game = new();
    private readonly SceneObject _canvas = Canvas.Create("canvas").Object;
    private readonly ProfitsViewsContainer _container;
    private readonly SceneObject _hint;

    public ProfitViewTests()
    {
        var root = new SceneObject("lines", _canvas);
        _hint = new SceneObject("hint", _canvas);
        // With takes member names as text, so the compiler does not notice when one of them is
        // renamed.
        _container = _canvas.Add<ProfitsViewsContainer>().With("profitUiRoot", root).With("profitView", MakeLine()).With("exts1", new List<ProfitsViewsContainerExt>
        {
            new GroupIdContainerViewExt().With("groupId", "skins"),
            new ColorIndicatorProfitViewContainerExt().With("indicatorColors", new List<Color> { Color.White, Color.Black, Color.Clear }),
            new NoViewsContainerSwitcherExt().With("noProfitSwitcher", MakeSwitcher()),
        });
    }

    public void Dispose() => _game.Dispose();

    /// <summary>
    /// Pieces are added up: 0.2 and 0.1 give 30%. What comes under "sets" is coloured, alone when
    /// there is nothing else and in brackets behind the total when there is.
    /// </summary>
    [Theory]
    [InlineData("", "")]
    [InlineData("hat 0", "")]
    [InlineData("hat 0.2, shoes 0.1", "30% chance of a tip")]
    [InlineData("sets 0.3", "<color=#3F8A1EFF>30%</color> chance of a tip")]
    [InlineData("hat 0.2, sets 0.1", "30% (<color=#3F8A1EFF>10%</color>) chance of a tip")]
    public void WhatSeveralPiecesBringStandsInOneLine(string worn, string line)
    {
        // "hat 0.2, shoes 0.1" becomes two pairs of key and value; the invariant culture reads the
        // dot as a decimal point on any machine.
        foreach (var piece in worn.Split(", ", StringSplitOptions.RemoveEmptyEntries).Select(p => p.Split(' ')))
            ProfitService.Instance.TipsChance.WriteValue(piece[0], "skins", float.Parse(piece[1], CultureInfo.InvariantCulture));
        // This belongs to another group and must stay out of the line; if it were counted, 30%
        // would read 80%.
        ProfitService.Instance.TipsChance.WriteValue("card", "barn", 0.5f);
        // The second round shows that the container can be initialised again after Dispose and
        // leaves no old line behind.
        for (var i = 0; i < 2; i++)
        {
            _container.Initialize(ScreensManager.Instance);
            Assert.Equal(line, string.Join('\n', _container.Views.Select(view => view.Object.Get<TextUniversal>()!.Text)));
            // The hint stands in for the list, so it shows exactly when there is no line, also for
            // a piece worth 0.
            Assert.Equal(line.Length == 0, _hint.Active);
            _container.Dispose();
        }
    }

    /// <summary>Three of ten guests leave a tip anyway. The hat comes while it is looked at.</summary>
    public static TheoryData<LevelProfitViewExt, string> Sides => new()
    {
        { new ResultValueProfitViewExt(), "60%" },
        { new GroupValueProfitViewExt().With("groupId", "barn"), "10%" },
        { new SpecValueWithNameViewExt().With("valueKey", "hat"), "20% chance of a tip" },
    };

    [Theory, MemberData(nameof(Sides))]
    public void ANumberCanBeSeenFromMoreThanOneSide(LevelProfitViewExt side, string expected)
    {
        var words = Content.Load<SceneObject>("Widgets/Label")!.Instantiate(_canvas).Get<TextUniversal>()!;
        var view = words.Object.Add<LevelProfitView>().With("exts1", new List<LevelProfitViewExt> { side.With("valueText", words) });
        var tips = ProfitService.Instance.TipsChance;
        tips.WriteValue("card", "barn", 0.1f);
        view.Initialize(tips);
        // Written after Initialize, so the view has to follow the change: 0.3 + 0.1 + 0.2 gives
        // 60%, where a view that stood still would say 40%.
        tips.WriteValue("hat", "skins", 0.2f);
        Assert.Equal(expected, words.Text);
    }

    [Fact]
    public void ColoursComeRoundAgain()
    {
        // Five profits get a line each but there are three colours, so the fourth line starts
        // again with white.
        foreach (var profit in ProfitService.Instance.AllProfits.Take(5)) profit.WriteValue("hat", "skins", 1);
        _container.Initialize(ScreensManager.Instance);
        Assert.Equal([Color.White, Color.Black, Color.Clear, Color.White, Color.Black], _container.Views.Select(view => view.Object.Get<Image>()!.Color));
    }

    private static LevelProfitView MakeLine()
    {
        var line = Content.Load<SceneObject>("Widgets/Label")!;
        // The Image added here is the one whose colour is read back from each line.
        return line.Add<LevelProfitView>().With("exts1", new List<LevelProfitViewExt>
        {
            new InventoryFullProfitViewExt().With("text", line.Get<TextUniversal>()), new ValueWithGroupIdProfitViewExt(),
            new ColorIndicatorProfitViewExt().With("indicatorImage", line.Add<Image>()),
        });
    }

    /// <summary>
    /// Needs _hint to be set already, which is why the constructor creates the hint before it
    /// builds the container.
    /// </summary>
    private SwitchableUiGoElement MakeSwitcher()
    {
        var switcher = _canvas.Add<SwitchableUiGoElement>();
        switcher.GameObjectsSwitcher = new ObjectsSwitcher().With("enabledObjects", new List<SceneObject> { _hint });
        return switcher;
    }
}
