/*
 * Checks the state of the whole game and what hangs on it: announcements, conditions, parts of a
 * scene, interface elements and buttons. Each test writes its prefabs as small content texts,
 * starts the game from them and then sets GameStateManager.GameState. The prefab for the manager
 * decides which class answers as Instance, which lets the first test put its own subclass there.
 * What follows a change is read either from a trace or from the scene objects and the container.
 */
using Farmstead.Core;
using Farmstead.Life;
using Farmstead.States;
using Farmstead.Ui;

namespace Farmstead.Framework.Tests.States;

[Collection(RunningGame.Name)]
public sealed class GameStateTests
{
    [Fact]
    public void AChangeIsAnnouncedStepByStep()
    {
        using var content = new TestContent()
            .With("Prefabs/GameStateManager", """{ "with": [ "GameStateTests.FarmStates" ] }""")
            .With("Playing", """{ "with": [ { "class": "GameStateTests.Watcher", "conditions": [ { "class": "GameStateCondition", "states": [ "Game", "Shop" ] } ] } ] }""");
        // Read for its effect alone, before the manager is first asked for.
        _ = content.Game;
        var conditions = new ConditionsContainer(content.Game.Host.Content.Load<Watcher>("Playing")!.Conditions);
        var states = GameStateManager.Instance;
        // The prefab names FarmStates, so the one manager can also be had as that class, together
        // with its trace.
        var trace = GameStateManager.SpecificInstance<FarmStates>()!.Trace;
        states.OnGameStateChanged += state => trace.Add($"changed to {state}");
        states.OnPreGameStateChanged += state => trace.Add($"from {states.PrevState} to {state}");
        // The first callback comes before OnGameStateChanged and the second after it, both ahead
        // of PostApplyNewState.
        states.RegisterState(GameState.Shop, [GameState.Menu, GameState.Game], () => trace.Add("opens"), () => trace.Add("open"));
        conditions.IsSuccess.OnValueChangedEvent += isPlaying => trace.Add($"playing {isPlaying}");
        states.GameState = GameState.Game;
        // Setting the state that already holds announces nothing, so the expected list has "from
        // None to Game" and no second entry for Game.
        states.GameState = GameState.Game;
        states.GameState = GameState.Shop;
        // The condition lists Game and Shop. It stayed true from one to the other without a word,
        // and only Menu turns it false.
        states.GameState = GameState.Menu;
        Assert.Equal(
            [
                "from None to Game", "changed to Game", "ready", "playing True",
                "from Game to Shop", "opens", "changed to Shop", "open", "ready",
                "from Shop to Menu", "changed to Menu", "ready", "playing False",
            ],
            trace);
    }

    [Fact]
    public void APartOfTheSceneBringsItsCameraAndGivesItBack()
    {
        using var content = new TestContent()
            .With("Prefabs/GameStateManager", """{ "with": [ "GameStateManager" ] }""")
            .With("Prefabs/GameContainer", """{ "with": [ "GameContainer" ] }""")
            .With("Prefabs/ShopEntity", """
                {
                  "with": [ { "class": "GameStateTests.ShopEntity", "stateObject": "#shelves", "gameState": "Shop",
                    "gameStateEntityInfo": { "applyInfo": "HasCamera, Camera, SpawnRoot", "camera": "#camera", "spawnRoot": "#shelves" } } ],
                  "children": [ { "name": "shelves", "children": [ { "name": "camera", "with": [ "Camera" ] } ] } ],
                }
                """);
        _ = content.Game;
        GameStateManager.Instance.GameState = GameState.Game;
        // Made while the state is Game, so its state object, the shelves, must be off from the
        // start.
        var shop = ShopEntity.Instance;
        var shelves = shop.Object.Children[0];
        Assert.False(shelves.Active);
        GameStateManager.Instance.GameState = GameState.Shop;
        // Entering the state turns the shelves on and hands the container the camera and the spawn
        // root named in the prefab.
        Assert.Equal((true, shelves.Children[0].Get<Camera>(), shelves),
            (shelves.Active, GameContainer.Instance.MainCamera, GameContainer.Instance.DefaultSpawnObjectsRoot));
        GameStateManager.Instance.GameState = GameState.Game;
        // Nothing else supplies a camera or a root here, so giving them back leaves null in both
        // places.
        Assert.Equal((false, null, null), (shelves.Active, GameContainer.Instance.MainCamera, GameContainer.Instance.DefaultSpawnObjectsRoot));
    }

    [Fact]
    public void AThingIsThereInItsStateAndAButtonLeadsTo()
    {
        using var content = new TestContent().With("Prefabs/GameStateManager", """{ "with": [ "GameStateManager" ] }""");
        var game = content.Game;
        GameStateManager.Instance.GameState = GameState.Game;
        var screen = new SceneObject("screen");
        var shelf = new SceneObject("shelf", screen);
        // The element is in place below the screen before Create is called on the controller that
        // switches it.
        shelf.Add<GameStateSwitchableUiElement>().With("activeStates", new List<GameState> { GameState.Shop });
        var switcher = screen.Add<GameStateSwitchableController>();
        switcher.Create();
        switcher.Show();
        // A new object lives for a frame where nobody sees it, and is ready then.
        Assert.True(shelf is { Active: true, Transform.Position.X: > 10000 });
        game.Step(2);
        // After these frames the shelf stands at its real place and is off, since Game is not
        // among its active states.
        Assert.True(shelf is { Active: false, Transform.Position.X: 0 });
        var button = Hand.MakeArea("button", Hand.MakeCanvas(), new Vector2(10)).Add<Button>();
        // The target state is written before Show, and the click then sets it, which turns the
        // shelf on.
        button.Object.Add<ChangeGameStateButton>().With("switchState", GameState.Shop).Show();
        button.Click();
        Assert.True(shelf.Active);
        // A hidden controller no longer follows the state: the shelf stays on although Game would
        // turn it off.
        switcher.Hide();
        GameStateManager.Instance.GameState = GameState.Game;
        Assert.True(shelf.Active);
    }

    private sealed class FarmStates : GameStateManager
    {
        public List<string> Trace { get; } = [];

        /// <summary>
        /// Runs last in each change, so "ready" closes the group of entries that belongs to it.
        /// </summary>
        protected override void PostApplyNewState()
        {
            base.PostApplyNewState();
            Trace.Add("ready");
        }
    }

    private sealed class ShopEntity : GameStateEntity<ShopEntity>;

    private sealed class Watcher : Component
    {
        /// <summary>
        /// Filled from the content text; the test only borrows the component to get at conditions
        /// that were read in the usual way.
        /// </summary>
        [Authored] public List<CommonConditionBase> Conditions { get; private set; } = [];
    }
}
