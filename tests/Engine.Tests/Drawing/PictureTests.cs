/*
 * Draws small SVG files in a running game and compares single pixels with the colors that slicing,
 * filling, clipping, light, materials and fog should give. The constructor writes Panel and Dot
 * and sets up a canvas and a camera with a black background, so black mostly means that nothing
 * was drawn. Tests write further drawings before they ask for them by Sprite, then place an image
 * by Show or a picture in the level. AssertColors and AssertPixels draw a new frame by Draw on
 * each call, so changes made between two calls are seen.
 */
using SkiaSharp;

namespace Farmstead.Engine.Tests.Drawing;

/// <summary>Real SVG files, drawn without a graphics card, looked at by single pixels.</summary>
[Collection(RunningGame.Name)]
public sealed class PictureTests : IDisposable
{
    private readonly TestFolder _content = new();
    private readonly SkiaRenderer _renderer = new();
    private readonly TestHost _game;
    private readonly SceneObject _canvas;

    public PictureTests()
    {
        // A red frame of 10 around green; the upper half of the green is blue.
        Write("Panel", """
            <svg xmlns="http://www.w3.org/2000/svg" width="60" height="60" data-slice="10 10 10 10">
              <rect width="60" height="60" fill="var(--frame,#FF0000)"/><rect x="10" y="10" width="40" height="40" fill="#00FF00"/>
              <rect x="10" y="10" width="40" height="20" fill="#0000FF"/>
            </svg>
            """);
        Write("Dot", """
            <svg xmlns="http://www.w3.org/2000/svg" viewBox="-10 -10 40 40" data-pivot="0 0"><rect width="20" height="20" fill="#FFFFFF"/></svg>
            """);
        _game = new TestHost(_content.Path);
        _canvas = Canvas.Create("canvas").Object;
        new SceneObject("camera").Add<Camera>().Background = Color.Black;
    }

    public void Dispose()
    {
        // The game goes before the folder from which it reads its pictures.
        _game.Dispose();
        _renderer.Dispose();
        _content.Dispose();
    }

    [Fact]
    public void SliceBordersKeepTheirSizeAndTheMiddleIsStretched()
    {
        Show("Panel", 300, 200);
        // The borders stay 10 wide, which leaves a middle 180 high; its blue half ends at 10 + 90
        // = 100, between the points at 90 and 110. The point at 303 lies beside the image.
        AssertColors(
            ("#FF0000", 5, 100), ("#FF0000", 295, 100), ("#FF0000", 150, 5), ("#0000FF", 16, 90), ("#00FF00", 284, 110), ("#000000", 303, 100));

        // Most panels are thicker at the bottom.
        Write("Board", """
            <svg xmlns="http://www.w3.org/2000/svg" width="60" height="60" data-slice="10 10 10 30">
              <rect width="60" height="60" fill="#FF0000"/><rect y="30" width="60" height="30" fill="#00FF00"/>
            </svg>
            """);
        Show("Board", 300, 200);
        // The last number of data-slice is the lower border. Its 30 keep their height, so the
        // green begins at 200 - 30 = 170.
        AssertColors(("#FF0000", 150, 165), ("#00FF00", 150, 175));

        Show("Panel", 10, 10);      // smaller than its borders: these share the room
        AssertColors(("#FF0000", 2, 2), ("#FF0000", 7, 7));
    }

    [Fact]
    public void AnImageFillsFromASideOrLikeAClock()
    {
        var image = Show("Panel", 300, 200);
        (image.Fill, image.Amount) = (ImageFill.Left, 0.5f);
        AssertColors(("#FF0000", 5, 100), ("#0000FF", 148, 50), ("#000000", 152, 50));

        (image.Fill, image.Amount) = (ImageFill.Clockwise, 0.3f);
        // The hand starts at twelve o'clock and goes 0.3 * 360 = 108 degrees. The point 160,50
        // lies at about 11 degrees and 295,110 at about 94, so both are drawn; 160,150 at about
        // 169 and 140,50 at about 349 are not.
        AssertColors(("#0000FF", 160, 50), ("#FF0000", 295, 110), ("#000000", 160, 150), ("#000000", 140, 50));

        // A value that is no number is turned away, and the amount before it stays.
        image.Amount = float.NaN;
        Assert.Equal(0.3f, image.Amount);
    }

    /// <summary>
    /// Two thirds of the window lie beside the screen. The picture is red on its left and green on its right: R and G, and a dot
    /// where nothing is drawn.
    /// </summary>
    [Theory]
    [InlineData(0, 1, false, "GRRGGR")]
    [InlineData(0, 1, true, "GR..GR")]
    [InlineData(0, 1, true, "GR..RG", true)]    // each side has a picture of its own
    [InlineData(-1080, 1, false, "RG....")]     // beside the screen: it only goes on away from it
    [InlineData(1080, -1, false, "....GR")]
    public void AnImageGoesOnMirroredToTheEdgesOfTheWindow(float offset, float scale, bool leavesMiddleFree, string expected, bool hasOther = false)
    {
        Write("Wall", """
            <svg xmlns="http://www.w3.org/2000/svg" width="1080" height="100"><rect width="1080" height="100" fill="#FF0000"/><rect x="540" width="540" height="100" fill="#00FF00"/></svg>
            """);
        Write("Fence", """
            <svg xmlns="http://www.w3.org/2000/svg" width="1080" height="100"><rect width="1080" height="100" fill="#00FF00"/><rect x="540" width="540" height="100" fill="#FF0000"/></svg>
            """);
        _game.Host.Screen.Fit(new Vector2(3240, 1920));
        var wall = Show("Wall", 1080, 100);
        if (hasOther) wall.OtherSprite = Sprite("Fence");
        (wall.FillsWindow, wall.LeavesMiddleFree, wall.Rectangle.AnchoredPosition) = (true, leavesMiddleFree, new Vector2(offset, 0));
        wall.Rectangle.LocalScale = new Vector3(scale, 1, 1);
        var pixels = Draw();
        // The window is three screens wide, and the left and right half of each third is looked at
        // in its middle. The wall reads RG and its mirror image GR, so the first case gives GR RG
        // GR. The fence reads GR itself and therefore shows RG on the right.
        Assert.Equal(expected, string.Concat(Enumerable.Range(0, 6).Select(part => ColorAt(270 + 540 * part))));

        char ColorAt(int x) => pixels.GetPixel(x, 960) switch { { Red: > 200 } => 'R', { Green: > 200 } => 'G', _ => '.' };
    }

    /// <summary>The screen begins half a pixel off in such a window.</summary>
    [Fact]
    public void AFilledWindowIsFilledToItsLastPixel()
    {
        _game.Host.Screen.Fit(new Vector2(1280, 720));
        // An image without a sprite is plain white. The screen is 1080 * 720 / 1920 = 405 pixels
        // wide here, which leaves (1280 - 405) / 2 = 437.5 on each side; a cover that ended half a
        // pixel early would not be pure white at the edge.
        var cover = new SceneObject("cover", _canvas).Add<Image>();
        cover.FillsWindow = true;
        cover.Rectangle.SetSize(new Vector2(1080, 1920));
        AssertPixels((0, 0), ("#FFFFFF", 0, 360), ("#FFFFFF", 1279, 360));
    }

    [Fact]
    public void ThePivotOfAFileIsAPointOfItsDrawing()
    {
        var sprite = Sprite("Dot");
        // The viewBox begins at -10, so the point 0,0 lies 10 of 40 from the left, 0.25, and 30 of
        // 40 from the bottom, 0.75: the pivot counts upwards.
        Assert.Equal((new Vector2(40), new Vector2(0.25f, 0.75f)), (sprite.Size, sprite.Pivot));

        new SceneObject("dot").Add<Picture>().Sprite = sprite;
        // The middle of the screen is 0,0 of the level; the square lies to the right and below.
        AssertPixels((540, 960), ("#FFFFFF", 2, 2), ("#FFFFFF", 18, 18), ("#000000", -3, 10), ("#000000", 10, -3));
    }

    [Fact]
    public void TheLineAroundADrawingIsThickerAwayFromTheLightAndLeavesInnerLinesAlone()
    {
        Write("Stall", """
            <svg xmlns="http://www.w3.org/2000/svg" width="60" height="60" data-outline="#0000FF">
              <rect x="21" y="21" width="18" height="18" fill="#FFFFFF" stroke="#0000FF" stroke-width="2"/><path d="M30 22 V38" stroke="#0000FF" stroke-width="2"/>
              <rect x="46" width="10" height="60" fill="#FF0000" opacity="0.2"/>
            </svg>
            """);
        Show("Stall", 60, 60);
        // The stroke of the box covers 20 to 22 and 38 to 40, so the blue at 19 and 41 is what the
        // outline adds, and 17 and 43 show that it goes no farther. The line in the middle keeps
        // its 29 to 31. The faint bar gets no outline: it has 0.2 * 255 = 51 = 0x33 at its edge
        // and black beside it.
        AssertColors(
            ("#FFFFFF", 23, 30), ("#0000FF", 19, 30), ("#000000", 17, 30), ("#FFFFFF", 37, 30), ("#0000FF", 41, 30), ("#000000", 43, 30),
            ("#0000FF", 29, 30), ("#FFFFFF", 27, 30), ("#FFFFFF", 32, 30), ("#330000", 46, 30), ("#000000", 44, 30));
    }

    [Fact]
    public void ADrawingTakesThingsAndPaintsFromAnother()
    {
        Write("Things", """
            <svg xmlns="http://www.w3.org/2000/svg" width="60" height="60">
              <defs>
                <linearGradient id="sea"><stop stop-color="#0000FF"/></linearGradient>
                <g id="boat"><rect width="20" height="20" fill="#FF0000"/></g>
              </defs>
              <rect width="60" height="60" fill="#00FF00"/>
            </svg>
            """);
        Write("Bay", """
            <svg xmlns="http://www.w3.org/2000/svg" width="60" height="60">
              <rect width="40" height="60" fill="url(Things.svg#sea)"/><use href="Things.svg#boat" x="10"/>
            </svg>
            """);
        Show("Bay", 60, 60);
        // Only what is named is taken over, the boat and the paint, but not the green ground of
        // Things, so 50,30 stays black.
        AssertColors(("#FF0000", 20, 10), ("#0000FF", 20, 40), ("#000000", 50, 30));
    }

    [Fact]
    public void GroupsFadeClipsCutAndColorsCanBeReplaced()
    {
        var image = Show("Panel", 300, 200);
        image.Sprite = Sprite("Panel").In(new Dictionary<string, Color> { ["frame"] = Color.Black })
            .In(new Dictionary<string, Color> { ["frame"] = Color.White }).In(new Dictionary<string, Color> { ["inside"] = Color.Black });
        var around = image.Object.Parent!;
        around.Add<CanvasGroup>().Alpha = 0.5f;
        around.Add<Clip>();
        around.Rectangle!.SetSize(new Vector2(100, 400));
        // The last color given for "frame" wins, and "inside", which Panel does not name, changes
        // nothing: white at half strength over black is #808080. The clip is 100 wide around 540
        // and so begins at 490, while the image alone would begin at 390.
        AssertPixels((490, 860), ("#808080", 5, 5), ("#000000", -5, 5));
    }

    /// <summary>A group and a clip can lie within others, as in a list that scrolls in a window that fades out.</summary>
    [Fact]
    public void AGroupAndAClipWithinOthersAddToThem()
    {
        var around = _canvas;
        foreach (var size in new[] { new Vector2(400, 100), new Vector2(100, 400) })
        {
            around = new SceneObject("group", around);
            around.Add<CanvasGroup>().Alpha = 0.5f;
            around.Add<Clip>();
            around.Rectangle!.SetSize(size);
        }
        new SceneObject("white", around).Add<Image>().Rectangle.SetSize(new Vector2(400, 400));
        // 0.5 * 0.5 = 0.25 of white is 0x40. The clips of 400 by 100 and 100 by 400 have a square
        // of 100 in common, which ends 50 from the middle.
        AssertPixels((540, 960), ("#404040", 0, 0), ("#404040", 45, 45), ("#000000", 55, 0), ("#000000", 0, 55));
    }

    /// <summary>A picture that can be stretched only asks for room for its borders.</summary>
    [Fact]
    public void ARowClosesUpWhenAPictureInItChanges()
    {
        var row = new SceneObject("row", _canvas).Add<Row>();
        (row.ControlWidth, row.Align) = (true, Alignment.Left);
        row.Rectangle.SetSize(new Vector2(400, 100));
        var images = new[] { "first", "second" }.Select(name => new SceneObject(name, row.Object).Add<Image>()).ToList();
        foreach (var (sprite, start) in new[] { ("Dot", 40), ("Panel", 20), ("Dot", 40) })
        {
            images[0].Sprite = Sprite(sprite);
            _game.Step(1);
            // The left edge of the second image less that of the first is the room that the first
            // takes: 40 for Dot, and 10 + 10 for the borders of Panel.
            Assert.Equal(start, images[1].Rectangle.LocalPosition.X - images[1].Rectangle.Size.X / 2 - images[0].Rectangle.LocalPosition.X + images[0].Rectangle.Size.X / 2);
        }
    }

    /// <summary>The light of an evening lies on things, lamps excepted, and on no price.</summary>
    [Theory]
    [InlineData(false, "#804000")]
    [InlineData(true, "#FF8000")]
    public void AGroupLaysItsLightOnWhatStandsInTheLevel(bool hasOwnLight, string color)
    {
        var evening = new SceneObject("evening");
        evening.Add<CanvasGroup>().Light = new Color(0.5f, 0.5f, 0.5f);
        var lamp = new SceneObject("lamp", evening);
        var group = lamp.Add<CanvasGroup>();
        (group.Light, group.HasOwnLight) = (new Color(1, 0.5f, 0), hasOwnLight);
        lamp.Add<Picture>().Sprite = Sprite("Dot");
        // Light is multiplied from group to group: 0.5 * (1, 0.5, 0) gives #804000. With a light
        // of its own, the lamp leaves out that of the evening.
        AssertPixels((540, 960), (color, 5, 5));
    }

    /// <summary>
    /// The light is grey on its left half and red on its right; the thing is white, with nothing around it. Its edge shines on the
    /// side that faces the light.
    /// </summary>
    [Theory]
    [InlineData(1, 0, LightmapsMode.NonDirectional, "#808080", "#808080", "#FF0000")]
    [InlineData(0.5f, 0.5f, LightmapsMode.NonDirectional, "#FF0000", "#FF0000", "#FF0000")]
    [InlineData(-1, 1, LightmapsMode.NonDirectional, "#FF0000", "#FF0000", "#808080")]
    [InlineData(1, 0, LightmapsMode.CombinedDirectional, "#80704D", "#808080", "#FF0000")]
    public void PaintedLightMultipliesTheColorsOfAPicture(float width, float left, LightmapsMode mode, string edge, string inside, string other)
    {
        Write("Light", """<svg xmlns="http://www.w3.org/2000/svg" width="4" height="4"><rect width="2" height="4" fill="#808080"/><rect x="2" width="2" height="4" fill="#FF0000"/></svg>""");
        Write("FromLeft", """<svg xmlns="http://www.w3.org/2000/svg" width="4" height="4"><rect width="4" height="4" fill="#008080"/></svg>""");
        Write("Wall", """<svg xmlns="http://www.w3.org/2000/svg" width="100" height="100"><rect x="10" y="10" width="80" height="80" fill="#FFFFFF"/></svg>""");
        var wall = new SceneObject("wall").Add<Picture>();
        wall.Sprite = Sprite("Dot");
        // The vector holds scale and offset: a place u across the thing looks up u * width + left
        // in the light. So 0.5 and 0.5 stay in the red half, and -1 and 1 run from 1 down to 0,
        // which mirrors the light.
        wall.SetLightmap(0, new Vector4(width, 1, left, 0));
        _game.Host.Drawing.Look.SetLightmaps([new Lightmap(Sprite("Light"), Sprite("FromLeft"))], mode);
        Draw();
        // The light also falls on what the thing looks like from now on.
        wall.Sprite = Sprite("Wall");
        // The wall begins 10 inside its picture, so 5 and 95 show that light adds nothing where
        // the picture is empty.
        AssertPixels((490, 910), ("#000000", 5, 50), (edge, 20, 50), (inside, 35, 50), (other, 70, 50), ("#000000", 95, 50));
    }

    [Fact]
    public void AMaterialTakesColorsAwayAndAnOwnValueWinsOverIt()
    {
        var image = Show("Panel", 300, 200);
        var material = new Material();
        material.Values[DrawValues.IdOf(Material.GreyName)] = 1;
        image.Materials = [material];
        var pixel = Draw().GetPixel(540, 900);
        Assert.InRange(pixel.Blue, pixel.Red - 55, pixel.Red);       // it was pure blue
        // The material is changed in place and not given to the image again; the next frame has to
        // show it.
        material.Values[DrawValues.IdOf(Material.GreyName)] = 0;
        material.Values[DrawValues.IdOf(Material.GoldenName)] = 1;
        pixel = Draw().GetPixel(540, 900);
        Assert.True(pixel.Red > pixel.Green && pixel.Green > pixel.Blue);
        material.Values[DrawValues.IdOf(Material.GoldenName)] = 0;

        var own = new DrawValues();
        own[DrawValues.IdOf(Material.GreyName)] = 0;
        own[DrawValues.IdOf(Material.FlashName)] = 0.5f;
        image.SetValues(own);
        // Half a flash brings blue half the way to white: 00 becomes 80 and FF stays.
        AssertColors(("#8080FF", 150, 50));

        own[DrawValues.IdOf(Material.FlashName)] = 0;
        own[DrawValues.IdOf(Material.TintName)] = new Color(0, 1, 0);
        own[DrawValues.IdOf(Material.ShadowName)] = 1;
        image.SetValues(own);
        // With the shadow at 1 only the shape counts: the blue middle and the red frame both take
        // the tint.
        AssertColors(("#00FF00", 150, 50), ("#00FF00", 5, 5));
    }

    [Theory]
    [InlineData("<svg width='30'")]
    [InlineData("<svg xmlns='http://www.w3.org/2000/svg' width='100' height='100'><g></svg>")]
    [InlineData("<svg xmlns='http://www.w3.org/2000/svg' viewBox='0 0 900000 900000'/>")]
    public void ABrokenPictureShowsStripesAndIsReportedOnce(string drawing)
    {
        Write("Broken", drawing);
        for (var i = 0; i < 3; i++) Show("Broken", 100, 100);
        var pixels = Draw();
        Assert.Contains("Art/Broken.svg", Assert.Single(_game.TakeErrors()));
        var colors = Enumerable.Range(0, 100).Select(x => pixels.GetPixel(490 + x, 960)).Distinct().ToArray();
        Assert.Contains(SKColors.White, colors);
        Assert.Contains(new SKColor(0xE8, 0x55, 0x3D), colors);
    }

    [Fact]
    public void PicturesAreMadeForTheWindowsPixels()
    {
        Show("Panel", 60, 60);
        // This window has two pixels for each unit: the image takes 120 and begins at 1080 - 60 =
        // 1020. Its border takes 20, so 19 is the last pixel of the frame and 20 the first of the
        // middle.
        _game.Host.Screen.Fit(new Vector2(2160, 3840));
        var pixels = Draw();
        // The edge between frame and middle is sharp: no mixed pixel.
        Assert.Equal((SKColors.Red, SKColors.Blue), (pixels.GetPixel(1020 + 19, 1900), pixels.GetPixel(1020 + 20, 1900)));
    }

    [Fact]
    public void LargePicturesOutOfSightMakeRoomForOthers()
    {
        Show("Panel", 60, 60);
        Draw();
        var atlas = _game.Host.Drawing.Pictures.Atlas;
        var panels = atlas.Pages.First();
        // Twelve fields of 1500 by 1500 have 27 million pixels, more than the 20 million allowed
        // below, so some must go while drawing goes on. The page that holds Panel has to stay,
        // although Panel is out of sight.
        for (var i = 0; i < 12; i++)
        {
            Write($"Field{i}", """<svg xmlns="http://www.w3.org/2000/svg" width="1500" height="1500"><rect width="1500" height="1500"/></svg>""");
            Show($"Field{i}", 1500, 1500);
            Draw();
        }
        Assert.False(panels.IsDropped);
        Assert.InRange(atlas.PixelCount, 10_000_000, 20_000_000);
        _game.Host.Drawing.Pictures.ForgetUnseen();
        Assert.InRange(atlas.PixelCount, 1, 7_000_000);
    }

    /// <summary>Where two pieces of the cover met, single pixels were covered twice.</summary>
    [Fact]
    public void ACoverWithAHoleIsNowhereThickerThanElsewhere()
    {
        var cover = new SceneObject("cover", _canvas).Add<Cover>();
        cover.Shape = Sprite("Dot");
        cover.Rectangle.SetSize(new Vector2(1080, 1920));
        _game.Host.Screen.Fit(new Vector2(540, 960));
        Draw();
        for (var odd = 0; odd < 4; odd++)
        {
            // The window has half a pixel for each unit, so a step of one unit moves an edge
            // between the middle and the border of a pixel. The four rounds combine both cases
            // across and upwards. A pixel covered twice would have 0.75 of white, about 0xBF,
            // instead of 0x80.
            cover.Hole = new Area(-363 + odd % 2, -285 + odd / 2, 320, 180);
            Assert.Equal(0x80, Draw().Pixels.Max(static pixel => pixel.Red));
        }
    }

    private void Write(string name, string svg) => _content.Write($"Art/{name}.svg", svg);

    /// <summary>Red things under a white fog, and a sign above the farthest.</summary>
    [Theory]
    [InlineData(false, 1, "near far sign")]
    [InlineData(true, 0, "near far sign")]
    [InlineData(true, 0.9, "near sign")]
    public void FogVeilsWhatIsFarAwayButNoSign(bool isOn, float density, string clear)
    {
        var things = new[] { ("near", -5, 0), ("far", 5, 0), ("sign", 7, 20) }.Select(thing =>
        {
            var picture = new SceneObject(thing.Item1).Add<Picture>();
            (picture.Sprite, picture.Color, picture.SortingOrder) = (Sprite("Dot"), new Color(1, 0, 0), thing.Item3);
            picture.Transform.Position = new Vector3(0, thing.Item2, 0);
            return picture;
        }).ToList();
        // The fog begins at height -4 and reaches its end at 4: near at -5 lies before it and far
        // at 5 beyond its end, while the sign at 7 stays clear by its sorting order of 20.
        _game.Host.Drawing.Look.Fog = new Fog(isOn, Color.White, FogMode.Linear, density, -4, 4);
        var pixels = Draw();
        // A unit of the level is 100 pixels here, and 5 more to the right and down lead into the
        // square of Dot, whose upper left corner is the pivot.
        var red = things.Where(thing => pixels.GetPixel(545, 960 - (int)thing.Transform.Position.Y * 100 + 5) == SKColors.Red);
        Assert.Equal(clear, string.Join(' ', red.Select(static thing => thing.Object.Name)));
        // Fog adds quads of its own, but none when its density is 0.
        Assert.Equal(isOn && density > 0, _game.Host.Drawing.List.QuadCount > things.Count);
    }

    [Fact]
    public void APictureCanShowItsColoursSideBySide()
    {
        Write("Sheet", "<svg xmlns='http://www.w3.org/2000/svg' width='100' height='40'><rect width='100' height='40' fill='#FFF'/></svg>");
        var picture = new SceneObject("wall").Add<Picture>();
        (picture.Sprite, picture.Strips) = (Sprite("Sheet"), [new Color(1, 0, 0), new Color(0, 1, 0)]);
        var (pixels, area) = (Draw(), picture.Sprite.Area);
        // The quarter points are the middles of the two strips. The area counts upwards from the
        // pivot, the bitmap downwards, hence the minus.
        Assert.Equal(
            [SKColors.Red, SKColors.Lime],
            new[] { 0.25f, 0.75f }.Select(share => pixels.GetPixel((int)(540 + area.Min.X + area.Width * share), (int)(960 - area.Center.Y))));
    }

    private Sprite Sprite(string name) => _game.Host.Drawing.Pictures.Get("Art/" + name);

    /// <summary>An image alone on the screen, in the middle of it.</summary>
    private Image Show(string name, float width, float height)
    {
        // The old image has to be gone at once, because AssertColors takes the first child of the
        // canvas for the one just shown. The loop runs over a copy, as destroying changes the list
        // of children.
        foreach (var old in _canvas.Children.ToArray()) old.DestroyNow();
        var image = new SceneObject(name, new SceneObject("around", _canvas)).Add<Image>();
        image.Sprite = Sprite(name);
        image.Rectangle.SetSize(new Vector2(width, height));
        return image;
    }

    private SKBitmap Draw()
    {
        // This step fills the list that is rendered next. The bitmap is as large as the window, so
        // its coordinates equal units of the screen only while the window is 1080 by 1920.
        _game.Host.Step(0.1, draw: true);
        var window = _game.Host.Screen.WindowSize;
        return _renderer.Render(_game.Host.Drawing.List, (int)window.X, (int)window.Y);
    }

    /// <summary>Points from the image's upper left corner.</summary>
    private void AssertColors(params (string Color, int X, int Y)[] expected)
    {
        var size = _canvas.Children[0].Children[0].Rectangle!.Size;
        AssertPixels(((int)(1080 - size.X) / 2, (int)(1920 - size.Y) / 2), expected);
    }

    private void AssertPixels((int X, int Y) corner, params (string Color, int X, int Y)[] expected)
    {
        var pixels = Draw();
        Assert.Equal(expected, expected.Select(e => (Name(pixels.GetPixel(corner.X + e.X, corner.Y + e.Y)), e.X, e.Y)));
        static string Name(SKColor color) => $"#{color.Red:X2}{color.Green:X2}{color.Blue:X2}";
    }

    /// <summary>
    /// Half-transparent white makes double covering visible, which full white would hide. Shape
    /// starts as null and has to be set before the first frame.
    /// </summary>
    private sealed class Cover : Graphic
    {
        public Sprite Shape { get; set; } = null!;

        public Area Hole { get; set; }

        protected internal override void Draw(Painter painter) => painter.FillAround(Rectangle.Area, Shape, Hole, new Color(1, 1, 1, 0.5f));
    }
}
