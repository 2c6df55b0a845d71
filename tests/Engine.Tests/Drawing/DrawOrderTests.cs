/*
 * Builds small scenes of named things and compares the names in the order in which they are drawn,
 * the farthest first. Thing makes a picture in the level, Part an image on a canvas, and Order
 * joins the names of the entries in the drawing order. Order takes no step of the game before it
 * reads, so a change to the scene has to show in the entries at once.
 */
namespace Farmstead.Engine.Tests.Drawing;

[Collection(RunningGame.Name)]
public sealed class DrawOrderTests : IDisposable
{
    private readonly TestHost _game = new();

    public void Dispose() => _game.Dispose();

    [Fact]
    public void TheLevelIsSortedByOrderThenDepthThenHeightThenHierarchy()
    {
        Thing("cow", y: 1);
        Thing("hen", y: 1);
        Thing("tree", y: 3);
        Thing("sign", y: 3, z: -1);             // nearer
        Thing("ground", y: -9, order: -100);
        Thing("cloud", y: 9, layer: 1);
        var figure = new SceneObject("figure");
        figure.Transform.Position = new Vector3(0, 2, 0);
        figure.Add<SortingGroup>();
        Thing("feet", y: 0, below: figure);
        Thing("hat", y: 8, below: figure);
        Thing("shadow", order: -1, below: figure);
        // Higher things come first, as they stand farther back, but the cloud is last for its
        // layer. The figure counts as one thing at height 2. Within it height has no say: the feet
        // at 0 come before the hat at 8, as they were added first.
        Assert.Equal("ground tree shadow feet hat cow hen sign cloud", Order());

        figure.Transform.Position = default;
        Assert.Equal("ground tree cow hen shadow feet hat sign cloud", Order());

        // The figure stands on a table whose foot lies lower than whoever stands behind it.
        figure.Transform.Position = new Vector3(0, 2, 0);
        // The lift is taken off the height, 2 - 2 = 0, so the figure comes after cow and hen at 1
        // without being moved.
        figure.Get<SortingGroup>()!.Lift = 2;
        Assert.Equal("ground tree cow hen shadow feet hat sign cloud", Order());
    }

    /// <summary>A price hangs before the stall that it belongs to, and before everything else.</summary>
    [Fact]
    public void AGroupCanBeSortedApartFromTheOneAroundIt()
    {
        var stall = new SceneObject("stall");
        stall.Add<SortingGroup>();
        Thing("roof", below: stall);
        var sign = new SceneObject("sign", stall);
        var group = sign.Add<SortingGroup>();
        group.SortingOrder = 5;
        Thing("price", below: sign);
        Thing("cow", y: -1);
        // The 5 counts only within the stall here; sorted at the root, it puts the price after the
        // cow as well.
        Assert.Equal("roof price cow", Order());
        group.SortAtRoot = true;
        Assert.Equal("roof cow price", Order());
    }

    [Fact]
    public void CanvasesKeepTheirPartsTogetherUnlessTheyAreLifted()
    {
        var main = Canvas.Create("main").Object;
        Part("money", main);
        var screen = Canvas.Create("screen", main);
        var popup = Canvas.Create("popup", main);
        Part("bar", main);
        Part("map", screen.Object);
        Part("title", popup.Object);
        var sparks = Thing("sparks", below: screen.Object);
        Thing("tree");
        // A canvas within another takes the place that it has among its siblings, so the bar,
        // added after both, comes last.
        Assert.Equal("tree money map sparks title bar", Order());

        (screen.SortingOrder, popup.SortingOrder) = (10, 10);
        Assert.Equal("tree money bar map sparks title", Order());

        sparks.SortingOrder = 11;
        // A higher order of their own takes the sparks out of their canvas and past the title.
        Assert.Equal("tree money bar map title sparks", Order());

        screen.Object.MoveToFront();
        Assert.Equal("tree money bar title map sparks", Order());

        screen.Enabled = false;
        // The sparks go with their canvas, although they have an order of their own.
        Assert.Equal("tree money bar title", Order());

        screen.Enabled = true;
        Assert.Equal("tree money bar title map sparks", Order());

        popup.Object.Destroy();
        Assert.Equal("tree money bar map sparks", Order());
    }

    [Fact]
    public void ACanvasInTheLevelStandsAmongItsThingsInScreenUnits()
    {
        var stall = Thing("stall", y: 2);
        stall.Transform.Position = new Vector3(3, 2, 0);
        var labels = Canvas.Create("labels", stall.Object, inLevel: true);
        var price = Part("price", labels.Object);
        price.Rectangle.AnchoredPosition = new Vector2(50, 100);
        Thing("cow", y: 1);

        Assert.Equal("stall price cow", Order());
        // A hundred units of the canvas are one of the level: 3 + 50 / 100 = 3.5 and 2 + 100 / 100
        // = 3.
        Assert.Equal(new Vector3(3.5f, 3, 0), price.Transform.Position);
    }

    /// <summary>Else a single guest who is put away would keep the whole place alive in which he was last seen.</summary>
    [Fact]
    public void WhatIsPutAwayForgetsWhatWasAboveIt()
    {
        var place = new SceneObject("place").Add<CanvasGroup>();
        var guest = new SceneObject("guest", place.Object).Add<CanvasGroup>();
        // Called for its effect: Above is brought up to date when the order is read.
        Order();
        Assert.Same(place, guest.Above);
        guest.Object.SetParent(null);
        guest.Object.Active = false;
        Order();
        Assert.Null(guest.Above);
    }

    private static Picture Thing(string name, float y = 0, float z = 0, int order = 0, int layer = 0, SceneObject? below = null)
    {
        var thing = new SceneObject(name, below).Add<Picture>();
        thing.Transform.Position = new Vector3(0, y, z);
        (thing.SortingLayer, thing.SortingOrder) = (layer, order);
        return thing;
    }

    private static Image Part(string name, SceneObject below) => new SceneObject(name, below).Add<Image>();

    private string Order()
    {
        var names = new List<string>();
        foreach (var entry in _game.Host.Drawing.Order.Entries) names.Add(entry.Object.Name);
        return string.Join(' ', names);
    }
}
