/*
 * Tests three sorts of bubbles: words shown by the controller of the screens, an info bubble
 * opened by its own button, and what the cat says in a level. The first two press and step, then
 * count the bubbles that exist, as none or two would both be wrong where one is expected. The last
 * compares areas in world units: the cat is put below an order, below a price and near the upper
 * edge, and its words must find a free place. ExplainedThing serves the second sort, built from
 * content written in the test.
 */
using Farmstead.Cafe;
using Farmstead.Economy;
using Farmstead.Levels;
using Farmstead.Life;
using Farmstead.Tasks;
using Farmstead.Ui;

namespace Farmstead.Game.Tests.Levels;

/// <summary>Something with an info button.</summary>
internal sealed class ExplainedThing : Component, ITextInfoBubble
{
    public string InfoBubbleText => "a_thing";

    /// <summary>
    /// Filled from the key "info" of the content below; Create and Initialize have to be called
    /// before the button is pressed.
    /// </summary>
    [Authored] public InfoUiController Info { get; private set; } = new();
}

/// <summary>Bubbles under a real hand.</summary>
[Collection(RunningGame.Name)]
public sealed class BubbleTests
{
    [Fact]
    public void OneTouchEndsABubbleAndReachesWhatItWasMeantFor()
    {
        using var game = new StartedGame();
        // Without a stall nobody can set out.
        var stall = Player.Level.StationsController.Stations[0];
        stall.Upgrade(default);
        game.Host.Step(1);
        stall.BoxController.OpenAllBoxes();
        game.Host.Step(1);
        // No window may be left over the map button, which is pressed later.
        ScreensManager.Instance.CloseAllPopups();
        game.Host.Step(5);
        var screen = LocalGameManager.Instance.CurrentScreen!.Object;
        var bubbles = ScreensManager.Instance.Exts.GetExt<ScreensInfoBubbleController>()!;

        var template = Content.Load<SceneObject>("Widgets/WordsBubble")!.Get<UniversalInfoBubble>()!;
        Speak();
        Assert.Single(Shown());
        // A bubble still counts while it goes, but is in nobody's way.
        bubbles.TryHideCurrent();
        // Refused, as the old bubble still exists on its way out; ShowBubble does not wait for
        // that and adds a second one.
        Assert.Null(bubbles.TryShowNotExistedBubble(template, default, default));
        bubbles.ShowBubble(template, default, default);
        Assert.Equal(2, Shown().Count);
        game.Host.Step(5);
        Assert.Single(Shown());
        // In a window of another size the bubble would lie above something else.
        game.Host.Host.Screen.Fit(new Vector2(500, 1050));
        game.Host.Step(5);
        Assert.Empty(Shown());

        Speak();
        // A single press must take the bubble away and still open the window of the map, though
        // the bubble hangs at that very button.
        game.Press(screen.Find("map")!);
        Assert.Empty(Shown());
        Assert.True(ScreensManager.Instance.IsPopupShowed<TransferToLevelPopup>());

        // Whoever presses nothing else can read it, and is then rid of it.
        ScreensManager.Instance.CloseAllPopups();
        game.Host.Step(10);
        Speak();
        ToastManager.Instance.ShowToast(new TextualToastInfo { Text = "notice" });
        // After 15 steps the bubble is still there, in spite of the notice; after 25 it has gone
        // without a press.
        game.Host.Step(15);
        Assert.Single(Shown());
        game.Host.Step(10);
        Assert.Empty(Shown());

        void Speak() => bubbles.ShowText(template, screen.Find("map")!.Rectangle!, "words");
        static List<UniversalInfoBubble> Shown() => ScreensManager.Instance.Object.GetBelow<UniversalInfoBubble>();
    }

    /// <summary>A window does so also when it lies over the level without covering it.</summary>
    [Fact]
    public void AWindowTakesItsWordsAlong()
    {
        using var game = new StartedGame();
        game.Host.Step(5);
        var window = TaskInfoPopup.Tell("quest_hint")!;
        game.Host.Step(5);
        // The words hang at a part of the window and not of the level, so they have to go when the
        // window closes.
        ScreensManager.Instance.Exts.GetExt<ScreensInfoBubbleController>()!
            .ShowText(Content.Load<SceneObject>("Widgets/WordsBubble")!.Get<UniversalInfoBubble>()!, window.Object.Find("bubble")!.Rectangle!, "words");
        Assert.Single(ScreensManager.Instance.Object.GetBelow<UniversalInfoBubble>());
        window.ClosePopup();
        game.Host.Step(5);
        Assert.Empty(ScreensManager.Instance.Object.GetBelow<UniversalInfoBubble>());
    }

    [Fact]
    public void ABubbleThatIsTouchedWhileItGoesComesBack()
    {
        // The thing is a canvas with one button, "ask", which is also the root of its bubble. The
        // bubble scales from 0.5 with a duration of 0.3, which leaves time to press again while it
        // moves.
        using var content = new TestContent().With("Prefabs/GameContainer", """{ "with": ["GameContainer"] }""").With("Thing", """
            { "with": [ "Canvas", "Raycaster", { "class": "ExplainedThing", "info": { "infoButton": "#ask", "rewardInfoRoot": "#ask", "uiInfoPrefab": "@Bubble" } } ],
              "children": [ { "name": "ask", "rect": { "size": [100, 100], "offset": [-200, 0] }, "with": [ "Image", "Button" ] } ] }
            """).With("Bubble", """
            { "rect": { "size": [60, 60] },
              "with": [ "Image", "ButtonListener", { "class": "InfoUiBubble", "closeListener": "#", "sequence": { "showAnimation": "#" }, "impls": [ { "class": "TextInfoUiBubbleImpl", "text": "#words" } ] }, "DynamicUiElementsSequence",
                { "class": "DynamicUiElement", "animationsSettings": [ { "class": "ScaleUiTweenSettings", "startValue": 0.5, "duration": 0.3 } ] } ],
              "children": [ { "name": "words", "with": [ "Text", "TextUniversal" ] } ] }
            """);
        var hand = new Hand(content.Game);
        var thing = content.Game.Host.Content.Load<ExplainedThing>("Thing")!.Instantiate();
        thing.Info.Create(thing);
        thing.Info.Initialize();

        var ask = thing.Object.Find("ask")!;
        hand.Click(ask);
        content.Game.Step(5);
        // The first of these clicks sends the bubble away and the second comes before it is gone,
        // so exactly one must be left.
        hand.Click(ask);
        hand.Click(ask);
        content.Game.Step(5);
        Assert.Single(thing.Object.GetBelow<InfoUiBubble>());
        Assert.Equal("a_thing", thing.Object.GetBelow<TextUniversal>()[0].Text);

        hand.Click(ask);
        content.Game.Step(5);
        Assert.Empty(thing.Object.GetBelow<InfoUiBubble>());
    }

    /// <summary>The cat wanders in front of the guests.</summary>
    [Fact]
    public void WhatAnAnimalSaysChangesAndCoversNoOrder()
    {
        using var game = new StartedGame();
        game.GoTo("meadow4");
        // Guests order, and go on waiting.
        Player.Station("cheese").Upgrade(default);
        Player.Station("cheese").Duration.Value = 1000;
        var level = Player.Level;
        game.Host.StepUntil(() => level.Object.GetBelow<CustomerOrderView>().Count == 4);
        var cat = level.AnimalsController.Animals.Single(static animal => animal.AnalyticsName == "cat");
        // A set keeps equal lines once, so a count of 4 after four turns means that the cat never
        // repeated itself.
        HashSet<string> lines = [];
        // The 40 steps after each turn let the old words go; Single below would throw if they were
        // still there.
        for (var i = 0; i < 4; i++, game.Host.Step(40))
        {
            var orders = level.Object.GetBelow<CustomerOrderView>().Select(order => AreaOf(order.Rectangle)).ToList();
            // The cat stands 1.4, 1.7, 2.0 and 2.3 below the middle of the first order, which
            // tries its words at several heights.
            cat.Transform.Position = new Vector3(orders[0].Center - new Vector2(0, 1.9f + i * 0.3f - 0.5f), 0);
            cat.GetExt<TalkingAnimalExt>()!.Talk();
            game.Host.Step(3);
            var words = GameContainer.Instance.DefaultUiSpawnObjectsRoot!.GetBelow<StaysInView>().Single();
            lines.Add(words.Object.GetBelow<TextUniversal>()[0].Text);
            Assert.DoesNotContain(orders, order => order.Overlaps(AreaOf(words.Rectangle)));
        }
        Assert.Equal(4, lines.Count);

        // The cat's words cover no price either.
        var prices = level.Object.GetBelow<StationPlate>().Select(static plate => plate.Area).ToList();
        cat.Transform.Position = new Vector3(prices[0].Center - new Vector2(0, 1.6f), 0);
        cat.GetExt<TalkingAnimalExt>()!.Talk();
        game.Host.Step(3);
        var spoken = AreaOf(GameContainer.Instance.DefaultUiSpawnObjectsRoot!.GetBelow<StaysInView>().Single().Rectangle);
        Assert.DoesNotContain(prices, price => price.Overlaps(spoken));

        // Words do not go behind what hangs at the top either, though the nearest free place were there.
        game.Host.Step(40);
        var top = Camera.Level!.ScreenToWorld(Screen.Size).Y;
        // With the upper edge at 10 the cat stands at 6.5, and its words must end below 8.2.
        cat.Transform.Position = new Vector3(prices[0].Center.X, top - 3.5f, 0);
        cat.GetExt<TalkingAnimalExt>()!.Talk();
        game.Host.Step(3);
        spoken = AreaOf(GameContainer.Instance.DefaultUiSpawnObjectsRoot!.GetBelow<StaysInView>().Single().Rectangle);
        Assert.True(spoken.Max.Y < top - 1.8f, $"{spoken.Max.Y} of {top}");

        // Corners 0 and 2 lie opposite each other, which is enough for an upright rectangle.
        static Area AreaOf(Rectangle thing)
        {
            var corners = new Vector3[4];
            thing.GetWorldCorners(corners);
            return Area.Between(new Vector2(corners[0].X, corners[0].Y), new Vector2(corners[2].X, corners[2].Y));
        }
    }
}
