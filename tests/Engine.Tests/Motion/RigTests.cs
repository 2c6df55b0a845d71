/*
 * Checks a cut-out figure from its skins to its pixels. MakeRig builds one small rig, with a body
 * slot on the arm and the face and hat slots on the torso. Some tests ask the rig and its pose
 * directly, others play animations on a Skeleton and note the words told. The drawing tests write
 * Figure.svg into the content folder, give it to the rig as its art, draw a frame and look at the
 * picture or the draw list.
 */
using System.Xml.Linq;

namespace Farmstead.Engine.Tests.Motion;

[Collection(RunningGame.Name)]
public sealed class RigTests : IDisposable
{
    private readonly TestHost _game = new();
    /// <summary>
    /// Made anew for each test, so the art that some tests set on it does not reach the others.
    /// </summary>
    private readonly Rig _rig = MakeRig();

    public void Dispose() => _game.Dispose();

    /// <summary>
    /// Parts are listed in slot order: body, face, hat. Robin takes from Chef and then Straw, so
    /// the straw hat wins, and its own vest and blue band win over both. The white shirt colour
    /// still comes from Chef.
    /// </summary>
    [Theory]
    [InlineData("", "shirt,face,", "")]
    [InlineData("Chef", "apron,face,hat-chef", "shirt=#FFFFFF")]
    [InlineData("Chef, Straw", "apron,face,hat-straw", "band=#FF0000 shirt=#FFFFFF")]
    [InlineData("Straw, Chef", "apron,face,hat-chef", "band=#FF0000 shirt=#FFFFFF")]
    [InlineData("Robin", "vest,face,hat-straw", "band=#0000FF shirt=#FFFFFF")]
    public void LaterSkinsWinAndDefaultFillsTheRest(string names, string parts, string colors)
    {
        var worn = new RigSkin();
        // Empty entries are removed because no names at all would otherwise split into one empty
        // name, which is no skin. Adding skins one by one must give the same look as the list of
        // names.
        foreach (var name in names.Split(", ", StringSplitOptions.RemoveEmptyEntries)) worn.Add(_rig.Skins[name]);
        foreach (var look in new[] { _rig.Look(names), _rig.Look(worn) })
        {
            Assert.Equal(parts.Split(',').Select(_rig.FindPart), look.Slots);
            Assert.Equal(colors, string.Join(' ', look.Colors.OrderBy(c => c.Key).Select(c => $"{c.Key}={c.Value}")));
        }
    }

    [Fact]
    public void PartsHangOnTheirJointsAndAnimationsBlendIntoEachOther()
    {
        var pose = new RigPose();
        var played = new Playback(_rig.Animations["wave"]);
        Assert.Equal("20, 50", Hand());
        // The gaze moves the arm by up to 4 across and 2 up: 1 * 4 and -0.5 * 2. It is added
        // before the figure is mirrored, so 20 becomes 24 and then -24.
        Assert.Equal("-24, 49", Hand(facing: -1, gaze: new Vector2(1, -0.5f)));
        // The shoulder stays at 10, although the torso is three times as wide. The arm's own
        // double width gives 10 + 2 * 10 = 30, and the torso lifts it by 10.
        Assert.Equal("30, 60", Hand(skin: "Stout")); // wider itself, and carried by a body whose width is its own
        played.Advance(0.5f, null);
        // The hand lies 10 beside the shoulder at (10, 50). Turned it lies 10 above, at (10, 60),
        // and the move adds 6.
        Assert.Equal("10, 66", Hand());             // a quarter turn about the shoulder, and 6 up
        Assert.Equal("-10, 66", Hand(facing: -1));
        Assert.Equal("20, 50", Hand(skin: "Chef")); // an apron keeps still

        // Blending starts from the pose placed last, so it must be called before the new animation
        // is placed. It advances with the game's steps.
        pose.Blend(0.2f);
        played = new Playback(_rig.Animations["still"]);
        _game.Step();
        // Turn and move are blended, not the places of the hand: 45 degrees about the shoulder
        // give (17.07, 57.07), and half of the move adds 3. Halfway between the two places would
        // be (15, 58).
        Assert.Equal("17.07, 60.07", Hand());       // half of both
        _game.Step();
        Assert.Equal("20, 50", Hand());
        Assert.Equal(_rig.FindPart("face-asleep"), pose.Slots[1]);

        string Hand(float facing = 1, string skin = "", Vector2 gaze = default)
        {
            pose.Place(_rig, _rig.Look(skin), played, new Vector2(facing, 1), gaze);
            // Follows the body's point (20, 50) through its joint. The joint depends on the part
            // as well as the slot, which is how a steady apron keeps still on a moving arm.
            var hand = Vector2.Transform(new Vector2(20, 50), pose.Places[_rig.FindJoint(0, pose.Slots[0])]);
            return FormattableString.Invariant($"{hand.X:0.##}, {hand.Y:0.##}");
        }
    }

    [Theory]
    [InlineData(false, 0)]
    [InlineData(true, 0.25f)]
    public void WhoeverIsUnscaledMovesWhileTheGameRests(bool isUnscaled, float time)
    {
        var skeleton = new SceneObject("figure").Add<Skeleton>();
        (skeleton.Rig, skeleton.IsUnscaled, Clock.Scale) = (_rig, isUnscaled, 0);
        skeleton.Play("wave");
        // With the clock's scale at 0 the 0.25 seconds reach the unscaled figure alone.
        _game.Step(delta: 0.25);
        Assert.Equal(time, skeleton.Current!.Time);
    }

    [Fact]
    public void AnimationsFollowEachOtherAndTellTheirWords()
    {
        var told = new List<string>();
        var skeleton = new SceneObject("figure").Add<Skeleton>();
        skeleton.Rig = _rig;
        skeleton.EventTold += told.Add;
        // Ends the animation at 0.5, exactly where "top" lies. The word must still be told before
        // "still" takes over.
        skeleton.Play("wave", loop: false)!.End *= 0.5f;
        skeleton.PlayNext("still");
        for (var frame = 0; frame < 3; frame++)
        {
            _game.Step(delta: 0.25);
            told.Add(skeleton.Current!.Name);
        }
        Assert.Equal(["up", "wave", "top", "still", "still"], told);

        told.Clear();
        skeleton.Play("wave");
        _game.Step(delta: 0.3);
        // Nine steps of 0.3 make 2.7 seconds, which pass 0, 0.5, 1, 1.5, 2 and 2.5: six words,
        // though hardly any step lands on one.
        _game.Step(8, delta: 0.3);
        Assert.Equal(["up", "top", "up", "top", "up", "top"], told);
        skeleton.ClearAnimations();
        Assert.Null(skeleton.Current);
    }

    [Fact]
    public void AFadedFigureHidesWhatItsPartsHide()
    {
        // The two parts cover the same area. The shirt is always red, while the face takes the
        // skin's colour for "shirt", here green.
        File.WriteAllText(Path.Combine(_game.Host.Content.Folder, "Figure.svg"), """
            <svg xmlns="http://www.w3.org/2000/svg" width="100" height="100" viewBox="-50 -100 100 100">
              <g id="shirt"><rect x="-20" y="-60" width="40" height="60" fill="#FF0000"/></g>
              <g id="face"><rect x="-20" y="-60" width="40" height="60" fill="var(--shirt,#FF0000)"/></g>
            </svg>
            """);
        // On black, a colour at half strength can be read directly from the pixel.
        new SceneObject("camera").Add<Camera>().Background = Color.Black;
        var skeleton = new SceneObject("figure").Add<Skeleton>();
        skeleton.Rig = _rig.With("art", _game.Host.Drawing.Pictures.Get("Figure"));
        var green = new RigSkin { Colors = { ["shirt"] = new Color(0, 1, 0) } };
        skeleton.SetSkin(green);
        skeleton.Color = Color.White.WithAlpha(0.5f);
        _game.Host.Step(0.1, draw: true);

        using var renderer = new SkiaRenderer();
        var picture = renderer.Render(_game.Host.Drawing.List, 1080, 1920);
        // The figure's feet stand at the screen's middle, (540, 960). One pixel lies 30 above
        // them, inside both parts, the other 5 below, where nothing is drawn.
        var (middle, beside) = (picture.GetPixel(540, 930), picture.GetPixel(540, 965));
        // The figure fades as a whole. Were each part faded by itself, the red shirt would shine
        // through the face and leave about 64 of red.
        Assert.Equal((0, 128, 0), (middle.Red, middle.Green, middle.Blue));
        Assert.Equal((0, 0, 0), (beside.Red, beside.Green, beside.Blue));
    }

    /// <summary>Each of the two parts covers the other: what lies below is seen where the upper one is hidden.</summary>
    [Theory]
    [InlineData("shown", "#00FF00")]
    [InlineData("hidden", "#FF0000")]
    [InlineData("tinted", "#000000")]
    [InlineData("other", "#0000FF")]
    public void ASlotCanBeDrawnInAnotherWayThanItsSkinsSay(string way, string expected)
    {
        var folder = _game.Host.Content.Folder;
        File.WriteAllText(Path.Combine(folder, "Figure.svg"), """
            <svg xmlns="http://www.w3.org/2000/svg" width="100" height="100" viewBox="-50 -100 100 100">
              <g id="shirt"><rect x="-40" y="-90" width="80" height="90" fill="#FF0000"/></g>
              <g id="face"><rect x="-40" y="-90" width="80" height="90" fill="#00FF00"/></g>
            </svg>
            """);
        File.WriteAllText(Path.Combine(folder, "Mask.svg"), """<svg xmlns="http://www.w3.org/2000/svg" width="200" height="200"><rect width="200" height="200" fill="#0000FF"/></svg>""");
        new SceneObject("camera").Add<Camera>().Background = Color.Black;
        var skeleton = new SceneObject("figure").Add<Skeleton>();
        skeleton.Rig = _rig.With("art", _game.Host.Drawing.Pictures.Get("Figure"));
        var dark = new Material();
        dark.Values[DrawValues.IdOf(Material.TintName)] = Color.Black;
        // Slot 1 is the face, which lies on top. Hidden, it shows the red shirt, tinted it turns
        // black, and the other picture is blue. Null leaves it to the skins, so it stays green.
        skeleton.SetSlot(_rig.Slots[1].Name, way switch
        {
            "hidden" => new SlotLook(IsHidden: true),
            "tinted" => new SlotLook(dark),
            "other" => new SlotLook(Picture: _game.Host.Drawing.Pictures.Get("Mask")),
            _ => null,
        });
        _game.Host.Step(0.1, draw: true);
        using var renderer = new SkiaRenderer();
        var pixel = renderer.Render(_game.Host.Drawing.List, 1080, 1920).GetPixel(540, 930);
        Assert.Equal(expected, $"#{pixel.Red:X2}{pixel.Green:X2}{pixel.Blue:X2}");
    }

    /// <summary>Either the whole drawing is broken, or it has a shirt but no face.</summary>
    [Theory]
    [InlineData("""<svg width="100" height="100" viewBox="-50 -100 100 100"><g id="shirt"></svg>""", "Figure.svg cannot be shown")]
    [InlineData("""<svg xmlns="http://www.w3.org/2000/svg" viewBox="-50 -100 100 100"><rect id="shirt" y="-50" width="9" height="9"/></svg>""", "Figure.svg has no part face")]
    public void WhatAFiguresDrawingLacksIsReportedOnceAndTheRestIsSeen(string drawing, string complaint)
    {
        File.WriteAllText(Path.Combine(_game.Host.Content.Folder, "Figure.svg"), drawing);
        new SceneObject("camera").Add<Camera>();
        new SceneObject("figure").Add<Skeleton>().Rig = _rig.With("art", _game.Host.Drawing.Pictures.Get("Figure"));
        // Three frames, so that a complaint repeated with each drawing would be caught.
        for (var frame = 0; frame < 3; frame++) _game.Host.Step(0.1, draw: true);
        // What can be shown is still drawn: one quad in either case.
        Assert.Equal(1, _game.Host.Drawing.List.QuadCount);
        Assert.Contains(complaint, Assert.Single(_game.TakeErrors()));
    }

    /// <summary>A band with a colour on it is an outline. Coloured lines and shades stay as they are.</summary>
    [Fact]
    public void FinerLinesLeaveWhatLiesBetweenThem()
    {
        var drawing = XElement.Parse("""
            <svg stroke="#5B3420" stroke-width="5"><g id="arm">
              <path d="M0 0"/><path d="M1 1" stroke-width="18"/><path d="M1 1" stroke-width="10" stroke="#FFF"/><path d="M1 1" stroke-width="10" opacity="0.1"/>
            </g></svg>
            """);
        FineLines.Draw(drawing, 0.5f);
        // At half, the plain line goes from 5 to 2.5. The band of 18 shows (18 - 10) / 2 = 4 on
        // each side of the white line on the same path. Halved to 2, that makes 10 + 2 * 2 = 14.
        // The white line and the faint shade keep their 10.
        Assert.Equal(["2.5", "14", "10", "10"], drawing.Descendants("path").Select(static path => (string?)path.Attribute("stroke-width")));
    }

    private static Rig MakeRig()
    {
        // Bones are placed in the drawing's coordinates, where y points down, so the shoulder at
        // -50 is 50 up in a pose. The arm is listed before the torso that carries it, so the order
        // of bones must not matter.
        var rig = new Rig()
            .With("bones", new Dictionary<string, RigBone> { ["arm"] = new("torso", 10, -50), ["torso"] = new("", 0, -40) })
            .With("slots", new List<RigSlot> { new("body", "arm"), new("face", "torso"), new("hat", "torso") })
            .With("gaze", new Dictionary<string, GazeShare> { ["arm"] = new(4, 2, 0) })
            .With("steady", new List<string> { "apron" })
            .With("skins", new Dictionary<string, RigSkin>
            {
                ["default"] = new() { Parts = { ["body"] = "shirt", ["face"] = "face" } },
                ["Chef"] = new() { Parts = { ["body"] = "apron", ["hat"] = "hat-chef" }, Colors = { ["shirt"] = Color.White } },
                ["Straw"] = new() { Parts = { ["hat"] = "hat-straw" }, Colors = { ["band"] = new Color(1, 0, 0) } },
                ["Stout"] = new() { Build = { ["torso"] = new(3, 3, 0, 10), ["arm"] = new(2, 1, 0, 0) } },
                ["Robin"] = new() { From = { "Chef", "Straw" }, Parts = { ["body"] = "vest" }, Colors = { ["band"] = new Color(0, 0, 1) } },
            })
            .With("animations", new Dictionary<string, RigAnimation>
            {
                ["wave"] = new()
                {
                    Length = 1, Loop = true, Events = [new ClipEvent(0, "up"), new ClipEvent(0.5f, "top")],
                    Bones = { ["arm"] = new BoneTracks { Turn = [new(0, 0), new(0.5f, 90)], Move = [new(0, 0, 0), new(0.5f, 0, 6)] } },
                },
                ["still"] = new() { Length = 1, Slots = { ["face"] = [new PartKey(0, "face-asleep")] } },
            });
        // Comes last, because the rig is prepared from the fields written above. Before it, skins
        // and parts cannot be relied on.
        rig.OnLoaded();
        return rig;
    }
}
