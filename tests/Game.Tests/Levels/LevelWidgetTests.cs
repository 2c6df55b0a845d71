/*
 * Checks parts of the interface and of levels one by one, mostly built by hand from scene objects,
 * with their settings put in by name through With. Where a prefab is needed, TestContent supplies
 * it from a short JSON text. Each test then makes the one call that sets the part going, such as
 * Show, Load or Setup, and looks at the objects that result.
 */
using Farmstead.Core;
using Farmstead.Levels;
using Farmstead.Ui;

namespace Farmstead.Game.Tests.Levels;

/// <summary>Widgets about the level, and what a level can bring along, which stand ready for places to come.</summary>
[Collection(RunningGame.Name)]
public sealed class LevelWidgetTests
{
    [Fact]
    public void ObjectsAreOnInTheLevelsThatTheyAreMeantFor()
    {
        // The started game supplies the level that the infos are asked about. It is not a boss
        // level, so the second case is off and the third, which is inverted, is on.
        using var game = new StartedGame();
        (LevelInfoUiInfoBase Info, bool IsOn)[] cases =
        [
            (new LevelTypeUiInfo(), true),
            (new LevelTypeUiInfo().With("levelType", LevelTypes.Boss), false),
            (new LevelTypeUiInfo().With("levelType", LevelTypes.Boss).With("isInvert", true), true),
            (new LevelGameModeUiInfo().With("gameMode", "classic"), true),
            (new LevelTutorialInfoUiInfo().With("isInvert", true), false),
        ];
        // Gives each info a mark of its own to switch. ToArray matters here: Select is lazy, and
        // without it the marks would be made only in the assertion, after Show had run.
        var marks = cases.Select(static each =>
        {
            var mark = new SceneObject("mark");
            each.Info.With("switchableUiElement", mark.Add<SwitchableUiGoElement>().With("gameObjectsSwitcher", new ObjectsSwitcher().With("enabledObjects", new List<SceneObject> { mark })));
            return mark;
        }).ToArray();
        new SceneObject("screen").Add<CommonLevelInfoUiController>().With("infos", cases.Select(static each => each.Info).ToList()).Show();
        Assert.Equal(cases.Select(static each => each.IsOn), marks.Select(static mark => mark.Active));
    }

    [Fact]
    public void ALevelBringsFurtherThingsAlongOnceAndDoesWithoutThoseThatAreLost()
    {
        using var content = new TestContent().With("Tree", """{ "with": [ "ChildPrefabEntity" ] }""");
        var tree = content.Load<ChildPrefabEntity>("Tree");
        var level = new SceneObject("level");
        var loader = level.Add<CommonLevelChildLoader>().With("childPrefabInfos", new List<CommonChildPrefabInfo>
        {
            new DefaultChildPrefabInfo(),
            new DefaultChildPrefabInfo { Prefab = tree, Parent = level, Position = new Vector3(3, 4, 0), LocalScale = new Vector3(2) },
        });
        loader.Load();
        // The second call must add neither another tree nor another error. The first entry has no
        // prefab and is reported by its index, 0, while the entry after it is still placed.
        loader.Load();
        Assert.Contains("lose index:0", Assert.Single(content.Game.TakeErrors()), StringComparison.Ordinal);
        var placed = Assert.Single(level.GetBelow<ChildPrefabEntity>()).Transform;
        Assert.Equal((new Vector3(3, 4, 0), new Vector3(2)), (placed.Position, placed.LocalScale));
    }

    [Theory]
    [InlineData(0, 100, 100, 0)]
    [InlineData(100, 0, 100, 270)]
    [InlineData(-30, 40, 50, 37)]
    public void ALineOnTheMapReachesFromPlaceToPlace(float x, float y, float length, float angle)
    {
        using var game = new TestHost();
        var line = Hand.MakeArea("line", Hand.MakeCanvas(), new Vector2(12)).Add<MapUiJoint>();
        // The line is anchored at its first point and turned towards the second; its width stays
        // 12 and its height becomes the distance. For (-30, 40) that is 50, at about 36.87 degrees
        // from upright, which rounds to 37.
        line.Setup(isEnabled: true, new Vector2(5, 5), new Vector2(5 + x, 5 + y));
        Assert.Equal((new Vector2(5), new Vector2(12, length)), (line.Rectangle.AnchoredPosition, line.Rectangle.Size));
        // Brings the angle into 0 to 359, so that -90 and 270 count as the same turn.
        Assert.Equal(angle, (MathF.Round(line.Rectangle.LocalAngles.Z) + 360) % 360);
    }

    /// <summary>Money rises only on screens that were opened with something to tell, and only while they are shown.</summary>
    [Fact]
    public void MoneyRisesWhileItsScreenIsShown()
    {
        using var content = new TestContent()
            .With("Number", """{ "with": [ "Text", "TextUniversal", "DynamicUiElement", { "class": "AnimatedNumberInfoUiElement", "textFormat": "+{0}" } ] }""")
            .With("Prefabs/GameContainer", """{ "with": [ "GameContainer" ] }""");
        var (number, purse) = (content.Load<AnimatedNumberInfoUiElement>("Number"), new Purse());
        var place = Hand.MakeCanvas();
        // Numbers appear below the spawn point, here the canvas itself, which is why the test
        // looks for them under place.
        place.Add<CommonAddMoneyUiHandler>().With("animatedNumber", number).With("spawnPoint", place.Transform);
        var widgets = new ScreenComponentCaller { Root = place };
        widgets.Show(purse);
        purse.Add("5");
        Assert.Equal("+5", Assert.Single(place.GetBelow<AnimatedNumberInfoUiElement>()).Text.Text);
        content.Game.Step(5);
        widgets.Hide();
        purse.Add("6");
        // Covers both numbers: the +5 has to be gone by now, and the 6 must not appear after Hide.
        Assert.Empty(place.GetBelow<AnimatedNumberInfoUiElement>());
    }

    /// <summary>
    /// Plays every role the handler asks for: it is the screen, the data the screen was opened with
    /// and the source of the money, so the properties return the object itself.
    /// </summary>
    private sealed class Purse : CanvasVisualShowInfo, ICanvasVisual, ICommonAddMoneyUiShowInfo, ICommonAddMoneyController
    {
        public event Action<string, Color>? OnMoneyAdd;

        public CanvasVisualAnalyticsData CanvasAnalyticsData => default;

        public Component CanvasBehaviour => null!;

        public CanvasVisualShowInfo ShowData => this;

        public ICommonAddMoneyController AddMoneyController => this;

        /// <summary>
        /// With no listener on the event this does nothing, so money may be added while the screen
        /// is hidden.
        /// </summary>
        public void Add(string value) => OnMoneyAdd?.Invoke(value, Color.White);
    }
}
