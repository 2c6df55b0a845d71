/*
 * Checks the helpers that place things in the level and on the screen: conversions between world
 * and interface, putting a thing on the ground below, keeping a box on the screen, anchoring, free
 * areas and arrows. The numbers rest on a screen of 1080 by 1920, whose middle is (540, 960),
 * except where a test passes its own size. Each test runs in a fresh host with a canvas for its
 * rectangles.
 */
using Farmstead.Core;
using Farmstead.Life;

namespace Farmstead.Framework.Tests.Core;

[Collection(RunningGame.Name)]
public sealed class ComponentUtilsTests : IDisposable
{
    private readonly TestHost _game = new();
    /// <summary>
    /// Field initialisers run from top to bottom, so the host already exists when the canvas is
    /// made. Keep this order.
    /// </summary>
    private readonly SceneObject _canvas = Canvas.Create("interface").Object;

    public void Dispose() => _game.Dispose();

    [Fact]
    public void PlacesOfTheLevelAndTheScreenLeadToEachOther()
    {
        new SceneObject(nameof(GameContainer)).Add<GameContainer>().CreateInitializeEntity();
        var camera = new SceneObject("camera");
        camera.Transform.Position = new Vector3(1, 2, -10);
        camera.Add<Camera>();
        var ui = ComponentUtils.GetUiPositionFromWorld(new Vector3(2, 0, 5));
        // The point lies 1 to the right of the camera and 2 below it. At 100 pixels a unit that
        // gives 540 + 100 and 960 - 200; the depth of 5 has no effect.
        Assert.Equal(new Vector3(640, 760, 0), ui);
        // A place on the screen holds no depth, so the way back needs the wanted z from the
        // caller.
        Assert.True(VectorUtills.IsEquals(new Vector3(2, 0, 3), ComponentUtils.GetWorldPositionFromUi(ui, worldZ: 3)));
        // Anchored places count from the middle of the screen: 640 - 540 and 760 - 960.
        Assert.Equal(new Vector2(100, -200), ComponentUtils.GetScreenAnchoredPosition(ui));
    }

    /// <summary>A table stands there, from 1 to 2, and a child on it. A point just below its edge still counts as on it.</summary>
    [Theory]
    [InlineData(0, 5, LayerNames.Default, 2.1f)]
    [InlineData(0, 1.5f, LayerNames.Default, 2.1f)]
    [InlineData(0, 0.5f, LayerNames.Default, -7)]
    [InlineData(0, 103, LayerNames.Default, -7)]
    [InlineData(3, 5, LayerNames.Default, -7)]
    [InlineData(0, 5, LayerNames.Character, 3.1f)]
    public void AThingIsPutOnWhatLiesBelow(float x, float y, string layer, float expected)
    {
        // Boxes one unit high around 1.5 and 2.5 have their tops at 2 and 3, and a thing is put
        // 0.1 above the top. The layer mask decides which box counts.
        foreach (var (height, name) in new[] { (1.5f, LayerNames.Default), (2.5f, LayerNames.Character) })
        {
            var box = new SceneObject(name) { Layer = LayerUtills.GetLayer(name) };
            box.Add<BoxCollider>().With("size", Vector2.One);
            box.Transform.Position = new Vector3(0, height, 0);
        }
        var jug = new SceneObject("jug").Transform;
        // A height of -7 stands for "not moved". It must survive when the search starts below the
        // box, beside it, or too far above it, as from 103.
        jug.Position = new Vector3(0, -7, 0);
        LayerUtills.LocateToNearestLayer(jug, new Vector3(x, y, 0), LayerUtills.GetLayerMask(layer));
        Assert.Equal(expected, jug.Position.Y, 0.001f);
    }

    /// <summary>
    /// The root is 200 wide and must stay 10 inside the screen. At 50 its left edge is at -50, so
    /// the box moves by 60; at 1060 its right edge is at 1160, so the box moves by -90 to reach
    /// 1070. At 540 it fits and nothing moves.
    /// </summary>
    [Theory]
    [InlineData(50, 60)]
    [InlineData(540, 0)]
    [InlineData(1060, -90)]
    public void ABoxAtTheEdgeComesBackOntoTheScreen(float x, float expected)
    {
        var root = new SceneObject("bubble", _canvas).Rectangle!;
        root.SetSize(new Vector2(200, 80));
        root.Position = new Vector3(x, 900, 0);
        var box = new SceneObject("box", root.Object).Rectangle!;
        ComponentUtils.MoveFromBoundsX(box, root, boundsOffset: 10);
        Assert.Equal(expected, box.AnchoredPosition.X);
    }

    /// <summary>
    /// From the corner, 480 of 1920 is 0.25; from the middle it is 0.5 + 0.25. In the same way -270
    /// of 1080 gives 0.5 - 0.25. A coordinate of 0 stays 0 in both modes.
    /// </summary>
    [Theory]
    [InlineData(0, 480, false, 0, 0.25f)]
    [InlineData(0, 480, true, 0, 0.75f)]
    [InlineData(-270, 0, true, 0.25f, 0)]
    public void APartOfTheScreenIsCountedFromItsCornerOrItsMiddle(float x, float y, bool isAnchored, float expectedX, float expectedY)
    {
        var strip = new SceneObject("strip", _canvas).Rectangle!;
        ComponentUtils.ApplyAnchoredRect(strip, new Area(x, y, 540, 192), isAnchored);
        var min = new Vector2(expectedX, expectedY);
        Assert.Equal((min, min + new Vector2(0.5f, 0.1f)), (strip.AnchorMin, strip.AnchorMax));
    }

    /// <summary>What the system leaves free of a screen of 1080 by 2400, of which the game keeps 20 more clear above and 10 below.</summary>
    [Theory]
    [InlineData(80, 2200, 90, 2170)]
    [InlineData(0, 2300, 0, 2280)]
    [InlineData(0, 2400, 0, 2400)]
    public void OnlyEdgesThatAreNotFreeAreMoved(float bottom, float height, float movedBottom, float movedHeight)
    {
        // In the first row the free part reaches from 80 to 2280. Both edges are cut, so they move
        // to 90 and 2260, which leaves 2170. An edge that touches the border of the screen stays
        // where it is.
        var free = ComponentUtils.ApplyOffsets(new Area(0, bottom, 1080, height), new Vector2(1080, 2400), topOffset: -20, bottomOffset: 10);
        Assert.Equal(new Area(0, movedBottom, 1080, movedHeight), free);
    }

    /// <summary>
    /// Up is 0 and angles grow counterclockwise, so left is 90 and right is 270, not -90. Without a
    /// direction the arrow stays at 0.
    /// </summary>
    [Theory]
    [InlineData(-1, 0, 90)]
    [InlineData(1, 0, 270)]
    [InlineData(0, 1, 0)]
    [InlineData(0, 0, 0)]
    public void AnArrowTurnsWhereItShallPoint(float x, float y, float expected)
    {
        var arrow = new SceneObject("arrow", _canvas).Rectangle!;
        ComponentUtils.RotateDirection(arrow, Vector2.Zero, new Vector2(x, y));
        Assert.Equal(expected, arrow.LocalAngles.Z, 0.01);
    }
}
