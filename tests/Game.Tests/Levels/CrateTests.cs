/*
 * Checks how breakable scenery falls apart, how a dance floor rests and how animation events are
 * passed on. The tests of crates, castle and tins play a real level through Player: they look up a
 * breakable below the level object, break it by a call, a tap or a passing ball, let game time run
 * and then ask its Fragment components where they are and whether physics still moves them. The
 * other two build a few objects in a bare TestHost and fill their fields by name through With.
 * Time moves on where a test steps it, so each wait is part of what is checked.
 */
using Farmstead.Levels;

namespace Farmstead.Game.Tests.Levels;

/// <summary>Scenery that falls to pieces.</summary>
[Collection(RunningGame.Name)]
public sealed class CrateTests
{
    /// <summary>
    /// Breaking off two pieces must not start the removal that follows a full break: six seconds
    /// later the crate still exists, while a crate broken by taps is gone after five.
    /// </summary>
    [Fact]
    public void ACrateCanLoseSomePiecesAndHoldTogether()
    {
        using var player = Player.At("shore1");
        var crate = Player.Level.Object.GetBelow<OneEntityBreakableObject>()[0];
        // The pieces are listed while they still hang below the crate. Once broken off they move
        // to FragmentsSpawnRoot, here the level object, and a later search below the crate would
        // miss them.
        var fragments = crate.Object.GetBelow<Fragment>(includeInactive: true);
        crate.FragmentsSpawnRoot = Player.Level.Object;
        crate.BreakRandomFragment(2);
        Assert.Equal(2, fragments.Count(static fragment => !fragment.IsKinematic && fragment.Object.Parent == Player.Level.Object));
        player.Step(6);
        Assert.True(crate.Exists());
    }

    /// <summary>Pieces are looked at right after the crate has broken, when most of them are still in the air.</summary>
    [Theory]
    [InlineData(0.1f, 5, true)]
    [InlineData(10, 20, false)]
    [InlineData(0.1f, 0.1f, false)]
    public void PiecesMayRestWhereTheyAre(float rest, float end, bool expected)
    {
        // Everything is judged 0.2 seconds after the break. With rest 0.1 and end 5 the pieces
        // have stopped by then; with rest 10 they still move. Where both times are 0.1, the pieces
        // are not all put to rest. All is true for an empty list, so the two cases that expect
        // false also prove that there are pieces.
        using var player = Player.At("shore1");
        var crate = Player.Level.Object.GetBelow<OneEntityBreakableObject>()[0].With("waitForRemoveRigid", rest).With("waitForDestroy", end);
        var fragments = crate.Object.GetBelow<Fragment>(includeInactive: true);
        crate.FragmentsSpawnRoot = Player.Level.Object;
        crate.TriggerBreak();
        player.Step(0.2);
        Assert.Equal(expected, fragments.All(static piece => piece.IsKinematic));
    }

    /// <summary>
    /// The push points along x. Read as a speed, 50 units a second make 10 units in 0.2 seconds,
    /// well inside the range of 3 to 20 that leaves room for the spread.
    /// </summary>
    [Fact]
    public void ACastleOfSandFallsTheWayItIsPushedAndLeavesAHeap()
    {
        using var player = Player.At("shore1");
        var castle = Player.Level.Object.GetBelow<BreakableObject>().Single();
        // Unlike the crate, the castle has no pieces before it breaks, not even inactive ones, so
        // they have to be looked up after the break.
        Assert.Empty(castle.Object.GetBelow<Fragment>(includeInactive: true));
        castle.TriggerBreak(new Vector3(50, 0, 0), spread: 0.2f);
        var pieces = castle.Object.GetBelow<Fragment>();
        // A second break must change nothing: the same pieces are found in the same order, and no
        // further ones.
        castle.TriggerBreak();
        Assert.Equal(pieces, castle.Object.GetBelow<Fragment>());
        player.Step(0.2);
        Assert.All(pieces, static piece => Assert.InRange(piece.Transform.LocalPosition.X, 3, 20));
        player.Step(7);
        // Assert.Single fails on none or several pictures, so the heap has to be the one picture
        // left to see.
        Assert.Equal("heap", Assert.Single(castle.Object.GetBelow<Picture>()).Object.Name);
    }

    /// <summary>A ball, in steps of 0.1 seconds.</summary>
    [Theory]
    [InlineData(0.2f, "", false)]               // rolls against them
    [InlineData(0.8f, "", true)]
    [InlineData(0.8f, "Character", false)]      // somebody who runs past
    public void TinsFallWhenABallComesFastAndArePutUpAgain(float step, string layer, bool falls)
    {
        using var player = Player.At("shore3");
        var tins = Player.Level.Object.GetBelow<BreakableObject>().Single().Object;
        // Math.Max keeps the layer at 0 or above, whatever Find returns for the name.
        var ball = new SceneObject("ball") { Layer = Math.Max(0, Layers.Find(layer)) };
        ball.Add<BoxCollider>();
        var wereHit = false;
        // The ball moves by one step every 0.1 seconds, so 0.2 makes 2 units a second and 0.8
        // makes 8.
        for (var x = -4f; x < 0; x += step)
        {
            ball.Transform.Position = tins.Transform.Position + new Vector3(x, 0.3f, 0);
            player.Step(0.1);
            // Hits are collected over the whole way, since pieces seen after one step may be gone
            // after a later one.
            wereHit |= tins.GetBelow<Fragment>().Count > 0;
        }
        Assert.Equal(falls, wereHit);
        // The ball goes first, so that it cannot touch the tins while they are put up again. The
        // checks that follow also hold for tins that never fell.
        ball.DestroyNow();
        player.Step(8);
        Assert.True(tins.Find("whole")!.Active);
        Assert.Empty(tins.GetBelow<Fragment>());
    }

    /// <summary>The floor looks as before also when a flash ends in its colour.</summary>
    [Theory, InlineData(1, 0), InlineData(0, 1)]
    public void ADanceFloorThatRestsLooksAsBefore(float first, float last)
    {
        using var game = new TestHost();
        var tiles = Enumerable.Range(0, 3).Select(static _ => new SceneObject("tile").Add<Picture>()).ToList();
        var floor = new SceneObject("floor").Add<DancefloorController>().With("floorTiles", tiles).With("colors", new List<Color> { Color.Black })
            .With("colorCurve", new Curve(new CurveKey(0, first), new CurveKey(0.9f, last)));
        // Four rounds show whether a colour left over from one dance is taken for the resting
        // colour in the next.
        for (var dance = 0; dance < 4; dance++)
        {
            game.Step(7);
            Assert.Contains(tiles, static tile => tile.Color != Color.White);
            // Switching the floor off has to whiten the tiles at once, as no step lies between
            // this and the check.
            floor.Object.Active = false;
            Assert.All(tiles, static tile => Assert.Equal(Color.White, tile.Color));
            floor.Object.Active = true;
        }
    }

    /// <summary>One figure is heard by what lies on another object, unless that is locked.</summary>
    [Fact]
    public void AMomentOfAnAnimationIsHandedOn()
    {
        using var game = new TestHost();
        var other = new SceneObject("other").Add<Ear>();
        var group = new SceneObject("figure").Add<AnimationGroupEventHandler>().With("handlers", new List<AnimationEventHandler> { other });
        group.OnEvent("land");
        other.IsLocked = true;
        // The locked listener gets no "step", so "land" stays the one entry.
        group.OnEvent("step");
        Assert.Equal(["land"], other.Heard);
    }

    [Fact]
    public void ATappedCrateBreaksOnceAndItsPiecesLieOnTheGround()
    {
        using var player = Player.At("shore1");
        var crate = Player.Level.Object.GetBelow<OneEntityBreakableObject>()[0];
        var fragments = crate.Object.GetBelow<Fragment>(includeInactive: true);
        var breaks = 0;
        crate.OnBreak += () => breaks++;

        var middle = Hand.PointOf(crate.Transform.Position + new Vector3(0, 0.4f, 0));
        var felt = new List<string>();
        var whole = crate.Object.GetBelow<CommonClickableGameElement>()[0];
        whole.OnDownEvent += () => felt.Add("down");
        whole.OnUpEvent += () => felt.Add("up");
        // The second tap finds the crate broken already: neither the whole crate's down and up
        // events nor OnBreak may come again.
        player.Hand.Click(middle);
        player.Hand.Click(middle);
        Assert.Equal(["down", "up"], felt);
        Assert.Equal(1, breaks);
        Assert.All(fragments, static fragment => Assert.False(fragment.IsKinematic));

        player.Step(3);
        // After three seconds the pieces lie still but are there to be seen; two seconds later the
        // crate itself is gone.
        Assert.All(fragments, static fragment => Assert.True(fragment is { IsKinematic: true, IsRunning: true }));
        player.Step(2);
        Assert.False(crate.Exists());
    }

    /// <summary>
    /// Notes the keys that get through to EventHandled, in their order, so a test can tell which
    /// events a lock held back.
    /// </summary>
    private sealed class Ear : AnimationEventHandler
    {
        public List<string> Heard { get; } = [];

        protected override void EventHandled(string eventKey) => Heard.Add(eventKey);
    }
}
