/*
 * Checks that words and numbers which appear over a level can be read: they do not cover each
 * other, stay near what they speak of and keep clear of the screen's edges and buttons. Each test
 * starts its own game, brings up the words, lets the game step so that they can move aside, and
 * then measures them. Places in the level and on the screen have different units, so the camera or
 * a scale converts one into the other before they are compared.
 */
using Farmstead.Cafe;
using Farmstead.Core;
using Farmstead.Levels;
using Farmstead.Life;
using Farmstead.Ui;

namespace Farmstead.Game.Tests.Levels;

[Collection(RunningGame.Name)]
public sealed class StaysInViewTests
{
    [Fact]
    public void WordsOverPeopleMakeRoomForTheNext()
    {
        using var game = new StartedGame();
        game.Host.Step(5);
        var robin = Player.Level.Employees.SelectMany(static staff => staff.CharactersEnumerable).First();
        var words = Content.Load<OnLevelAnimatedNumberInfoUiElement>("Characters/Bubbles/PaysDouble")!;
        // Shows the same words twice with five steps between them. The first would still be there
        // if the second did not replace it.
        for (var i = 0; i < 2; i++, game.Host.Step(5)) robin.Show(words);
        Assert.Single(robin.Level!.CanvasUiSpawnObjectsRoot!.Object.GetBelow<OnLevelAnimatedNumberInfoUiElement>());
    }

    [Theory]
    [InlineData(0, 0)]
    [InlineData(1, 0.1f)]
    [InlineData(-0.3f, -0.2f)]
    public void NoNumberCoversAnother(float aside, float up)
    {
        using var game = new StartedGame();
        game.Host.Step(5);
        var root = Player.Level.CanvasUiSpawnObjectsRoot!.Object;
        // The first number appears at the origin and the second one step later, beside it by the
        // distance of the row. The list is made at once, because the steps inside it must have run
        // before anything is measured.
        var numbers = new Vector3[] { default, new(aside, up, 0) }.Select(place =>
        {
            var number = PoolUtils.GetFromPool(Content.Load<CollectOrderInfo>("Characters/Bubbles/Paid")!, place, Quaternion.Identity, root);
            number.Initialize(null);
            number.SetText("12.7M");
            game.Host.Step(1);
            return number.Text;
        }).ToList();
        game.Host.Step(3);
        // The distance is turned into the units of the text. It is enough to be apart in one
        // direction: by a text's width, less one unit, or by 0.7 of the letters' size.
        var way = Vector3.Abs(numbers[0].Transform.Position - numbers[1].Transform.Position) * ScreenMetrics.UnitsPerLevelUnit;
        var text = numbers[0].Get<Text>()!;
        Assert.True(way.X >= text.PreferredWidth - 1 || way.Y >= text.Size * 0.7f, $"{way}");
    }

    /// <summary>The words make room for the buttons at the edges, but not so much that the neighbour seems to be meant.</summary>
    [Theory]
    [InlineData("shore3")]
    [InlineData("valley3")]
    [InlineData("valley2thaw")]
    public void WordsAboutANewStallStayWithIt(string place)
    {
        using var game = new StartedGame();
        game.GoTo(place);
        foreach (var station in Player.Level.StationsController.Stations)
        {
            station.Upgrade(default);
            game.Host.Step(5);
            station.BoxController.OpenAllBoxes();
            game.Host.Step(5);
            // The newest plate is the last, so this is the one for the stall just built, even if
            // earlier ones are still showing.
            var words = GameContainer.Instance.DefaultUiSpawnObjectsRoot!.GetBelow<StaysInView>().Last(static words => words.Object.Name == "plate");
            // The plate may stand aside by a third of the stall's width: by 1 unit if the stall is
            // 3 wide.
            Assert.Equal(station.TapArea.Stall.Center.X, words.Transform.Position.X, station.TapArea.Stall.Width / 3);
        }
    }

    [Fact]
    public void WordsOverBoatsAreReadBesideTheButtonForTheUpgrades()
    {
        using var game = new StartedGame();
        game.GoTo("valley1thaw");
        game.Host.Step(100);
        var boats = Player.Level.Object.Find("boats")!.Get<DefaultCustomerContainer>()!.CharactersEnumerable;
        // The guest furthest to the left, whose words come closest to the button.
        boats.MinBy(static guest => guest.Transform.Position.X)!.Show(Content.Load<OnLevelAnimatedNumberInfoUiElement>("Characters/Bubbles/PaysDouble")!);
        game.Host.Step(5);
        var text = Player.Level.CanvasUiSpawnObjectsRoot!.Object.GetBelow<OnLevelAnimatedNumberInfoUiElement>().Single().Object.Find("words")!.Get<Text>()!;
        // The left end of the letters themselves, half their width from the middle, and not that
        // of the box around them.
        var left = Camera.Level!.WorldToScreen(text.Rectangle.PointToWorld(new Vector3(-text.PreferredWidth / 2, 0, 0))).X;
        var sale = LocalGameManager.Instance.CurrentScreen!.Object.Find("sale")!;
        Assert.InRange(left, ComponentUtils.GetRectBounds(sale.Rectangle!).Max.X, Screen.Size.X);
    }

    [Theory]
    [InlineData(-1)]
    [InlineData(0)]
    [InlineData(1)]
    public void WhatRisesAtTheEdgeIsReadAsAWholeAndStillRises(int side)
    {
        using var game = new StartedGame();
        game.Host.Step(5);
        // Half the width of the view in units of the level. Times -1, 0 or 1 it puts the note at
        // the left edge, in the middle or at the right edge.
        var edge = Camera.Level!.ScreenToWorld(Screen.Size).X - Camera.Level.Transform.Position.X;
        var note = PoolUtils.GetFromPool(
            Content.Load<AnimatedNumberInfoUiElement>("Characters/Bubbles/PerfectDish")!, Player.Level.CanvasUiSpawnObjectsRoot!.Object);
        note.Transform.Position = Camera.Level.Transform.Position + new Vector3(side * edge, 3, 0);
        note.Initialize(null);
        game.Host.Step(5);
        var words = note.Object.Find("words")!.Rectangle!;
        // Kept to compare with the height five steps later: moving aside must not stop the note
        // from rising.
        var height = words.Position.Y;
        game.Host.Step(5);
        Assert.True(words.Position.Y > height);
        var (left, right) = (Seen(words.Area.Min), Seen(words.Area.Max));
        Assert.True(left >= 0 && right <= Screen.Size.X, $"{left} to {right}");
        // There are buttons at both edges.
        foreach (var column in (string[])["left", "right"])
            foreach (var button in LocalGameManager.Instance.CurrentScreen!.Object.Find(column)!.Children.Select(static button => ComponentUtils.GetRectBounds(button.Rectangle!)))
                Assert.False(left < button.Max.X && right > button.Min.X, $"{left} to {right} lies behind {button}.");
        // Away from the edges the note rises straight up.
        if (side == 0) Assert.Equal(note.Transform.Position.X, words.Position.X, 0.01f);

        // Gives the place across the screen for a corner of the words, which is measured from the
        // words themselves.
        float Seen(Vector2 corner) => Camera.Level!.WorldToScreen(words.PointToWorld(new Vector3(corner, 0))).X;
    }
}
