/*
 * Checks the marks that point to things in a level. The first test drives LevelWocController
 * alone, with the private Thing and Shown standing in for targets and connectors, to see who is
 * marked and who waits. The others run a game, add a target to the level's controller through one
 * of its connectors, step until the screen has followed, and then look at the plate, arrow or icon
 * below "marks".
 */
using Farmstead.Core;
using Farmstead.Levels;
using Farmstead.Ui;

namespace Farmstead.Game.Tests.Levels;

[Collection(RunningGame.Name)]
public sealed class MarksTests
{
    [Fact]
    public void OneThingIsMarkedAtATimeAndTheOthersWait()
    {
        var marks = new LevelWocController();
        var shown = new Shown();
        Thing investor = new(), critic = new(), helper = new();
        foreach (var thing in (Thing[])[investor, critic, helper]) marks.TryAddTarget(thing, shown);
        Assert.Equal([investor], shown.Things);
        marks.TryRemoveTarget(investor, shown);
        Assert.Equal([critic], shown.Things);
        // The helper is still waiting, so nothing changes on screen. It must also leave the queue:
        // when the critic goes next, nobody may move up.
        marks.TryRemoveTarget(helper, shown);
        Assert.Equal([critic], shown.Things);
        marks.TryRemoveTarget(critic, shown);
        Assert.Empty(shown.Things);
    }

    /// <summary>
    /// A mark stands at the edge of the picture, points outwards, and is only there for what is not seen anyway.
    /// </summary>
    [Theory]
    [InlineData(0, 0, false, 0)]
    [InlineData(0, -7, false, 0)]
    [InlineData(-40, 0, true, 180)]
    [InlineData(0, 40, true, 90)]
    public void WhatLiesOutsideThePictureIsMarkedAtItsEdge(float x, float y, bool isMarked, float angle)
    {
        using var game = new StartedGame();
        game.Host.Step(5);
        var level = Player.Level;
        var target = new SceneObject("far").Add<WocTransformTarget>();
        // The offset counts from the level camera, so the rows hold wherever the camera stands: 7
        // down is still in the picture, 40 is not.
        target.Transform.Position = Camera.Level!.Transform.Position + new Vector3(x, y, 0);
        level.WocController.TryAddTarget(target, level.Object.GetBelow<TransformWocConnector>()[0]);
        game.Host.Step(5);
        var area = ScreensManager.Instance.GetExistedScreen("GameScreen")!.Object.Find("marks")!;
        var plate = area.Find("plate")!;
        Assert.Equal(isMarked, plate.Active);
        // The plate keeps within the area even while it is hidden.
        Assert.True(ComponentUtils.GetRectBounds((Rectangle)area.Transform).Contains(Hand.MiddleOf(plate)));
        // The marks also follow when the window gets another shape.
        game.Host.Host.Screen.Fit(new Vector2(1080, 1500));
        game.Host.Step(5);
        Assert.True(!isMarked || ComponentUtils.GetRectBounds((Rectangle)area.Transform).Contains(Hand.MiddleOf(plate)));
        if (!isMarked) return;
        var arrow = plate.Find("arrow")!.Transform.Rotation;
        // For a turn about Z, the quaternion holds the sine and cosine of half the angle in Z and
        // W. At 90 degrees both are about 0.71, Atan2 gives 45, and doubling gives 90. The last
        // argument allows 5 degrees either way.
        Assert.Equal(angle, MathF.Round(float.RadiansToDegrees(2 * MathF.Atan2(arrow.Z, arrow.W))), 5f);
    }

    [Fact]
    public void AThingCanBringItsOwnMark()
    {
        using var game = new StartedGame();
        var level = Player.Level;
        var penny = Content.Load<TransformWocView>("Screens/Bases/Marks/Penny");
        // The target names its own view, which has to win over the one of the connector it is
        // added through.
        var target = new SceneObject("far").Add<WocTransformTarget>().With("overrideWocView", penny);
        target.Transform.Position = new Vector3(-40, 0, 0);
        // The target is at X = -40 and so out of the picture; otherwise there would be no icon to
        // read.
        level.WocController.TryAddTarget(target, level.Object.GetBelow<TransformWocConnector>().First(static marks => marks.Type != "Investor"));
        game.Host.Step(5);
        Assert.EndsWith("PennyHead", ScreensManager.Instance.GetExistedScreen("GameScreen")!.Object.Find("marks")!.Find("icon")!.Get<Image>()!.Sprite!.Name, StringComparison.Ordinal);
    }

    private sealed class Thing : IWocTarget
    {
        public Vector3 WorldObjectPosition => default;
    }

    /// <summary>
    /// Writes down what it is told to show, in order, so that the list is what a player would see
    /// marked.
    /// </summary>
    private sealed class Shown : IWocConnector
    {
        public List<IWocTarget> Things { get; } = [];

        public void AddTarget(IWocTarget target) => Things.Add(target);

        public void RemoveTarget(IWocTarget target) => Things.Remove(target);
    }
}
