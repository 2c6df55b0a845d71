/*
 * Checks components that change a single object rather than line up many: its size from a ratio, a
 * content or a picture, its scale from the shape of the screen, and its sorting order from the
 * popup it belongs to. Each test builds its objects under one canvas, sets the component's fields
 * by name through With, and sets it going by a frame, by waking the object or by calling Create or
 * Show itself. The screen is 1080 wide, and several expected numbers rest on that.
 */
using Farmstead.Core;
using Farmstead.Effects;
using Farmstead.Ui;
using static Farmstead.Ui.LayoutAspectRatioFitter;

namespace Farmstead.Framework.Tests.Ui;

[Collection(RunningGame.Name)]
public sealed class ShapeTests : IDisposable
{
    private readonly TestHost _game = new();
    private readonly SceneObject _canvas = Hand.MakeCanvas();

    public void Dispose() => _game.Dispose();

    /// <summary>
    /// From 200 by 100 at 4:3, keeping the width gives 200 * 3 / 4 = 150 high, and keeping the
    /// height gives 100 * 4 / 3 = 133.333 wide. Auto comes out like KeepWidth here, even though the
    /// result is higher than the area was.
    /// </summary>
    [Theory]
    [InlineData(SizingMode.KeepWidth, 200, 150)]
    [InlineData(SizingMode.KeepHeight, 133.333f, 100)]
    [InlineData(SizingMode.FitInside, 133.333f, 100)]
    [InlineData(SizingMode.Auto, 200, 150)]
    public void ARectangleKeepsItsShape(SizingMode mode, float width, float height)
    {
        var area = Hand.MakeArea("area", _canvas, new Vector2(100, 100));
        area.Add<LayoutAspectRatioFitter>().With("aspectRatio", new Vector2(4, 3)).With("sizingMode", mode);
        // The size changes only after the fitter is there, so the result must come from 200 by 100
        // and not from the square the area was made as.
        area.Rectangle!.SetSize(new Vector2(200, 100));
        _game.Step();
        Assert.Equal(width, area.Rectangle.Size.X, 0.01f);
        Assert.Equal(height, area.Rectangle.Size.Y, 0.01f);
    }

    /// <summary>A box around a text that wants to be 350 wide.</summary>
    [Theory]
    [InlineData(CustomContentSizeFitter.PaddingType.Fixed, 20, 1000, 370)]
    [InlineData(CustomContentSizeFitter.PaddingType.Fixed, 0, 300, 300)]
    [InlineData(CustomContentSizeFitter.PaddingType.ScreenSize, 0.1f, 1000, 458)]
    public void ABoxIsAsLargeAsItsContentWithRoomAndWithinLimits(
        CustomContentSizeFitter.PaddingType type, float padding, float most, float width)
    {
        var content = Hand.MakeArea("content", _canvas, new Vector2(10));
        content.Add<LayoutElement>().PreferredWidth = 350;
        var box = Hand.MakeArea("box", _canvas, new Vector2(50)).Add<CustomContentSizeFitter>()
            .With("horizontalPaddingType", type).With("horizontalPadding", padding).With("horizontalRange", new MinMaxFloat(0, most));
        box.HorizontalFit = CustomContentSizeFitter.FitMode.PreferredSize;
        box.SourceRectTransform = content.Rectangle!;
        // No frame passes before this, so the box must have its size as soon as it is read. Fixed
        // padding is added as it is, 350 + 20 = 370; as a part of the screen it is 0.1 * 1080 =
        // 108, which makes 458. Only the horizontal fit is set, so the height stays 50.
        Assert.Equal(new Vector2(width, 50), box.Rectangle.Size);
    }

    [Fact]
    public void APictureFillsAHeightOrAsksForRoomAroundIt()
    {
        File.WriteAllText(Path.Combine(_game.Host.Content.Folder, "Wide.svg"), """<svg viewBox="0 0 200 100"/>""");
        var picture = Hand.MakeArea("picture", _canvas, new Vector2(100, 300)).Get<Image>()!;
        picture.Sprite = _game.Host.Drawing.Pictures.Get("Wide");
        picture.Object.Add<ImageCustomPaddedElement>().With("element", picture).With("preferredWidthPadding", 20f);
        // The picture's own width of 200 counts here, plus 20 of padding, and not the 100 of its
        // rectangle.
        Assert.Equal(220, LayoutSize.Of(picture.Rectangle, 0).Preferred);

        picture.Object.Add<ImageScaler>().With("scaleType", ImageScaler.ScaleType.Height).Create();
        // The height of 300 stays and the width follows the picture's shape of 2 to 1.
        Assert.Equal(new Vector2(600, 300), picture.Rectangle.Size);

        var ground = Hand.MakeArea("ground", _canvas, new Vector2(100, 300)).Get<Image>()!;
        ground.Sprite = picture.Sprite;
        ground.Object.Add<ScreenSizeImageScaler>().Create();
        // This one starts from the screen's width instead: 1080, and half of that for the height.
        Assert.Equal(new Vector2(1080, 540), ground.Rectangle.Size);
    }

    /// <summary>
    /// 2160 / 1080 is exactly the ratio of 2 in the settings. 2400 / 1080 is about 2.22, so that
    /// screen leaves the scale at 1.
    /// </summary>
    [Theory]
    [InlineData(2160, true)]
    [InlineData(2400, false)]
    public void ScreensOfAShapeAreAdjusted(float height, bool isAdjusted)
    {
        _game.Host.Screen.Fit(new Vector2(1080, height));
        var area = Hand.MakeArea("area", _canvas, new Vector2(100, 100));
        // The area sleeps until the settings are in place, because the check below follows its
        // waking without a frame between.
        area.Active = false;
        var half = new ScaleAspectRatioAdjustableImpl().With("transform", area.Transform).With("scale", new Vector3(0.5f));
        var settings = new AspectRatioSettings { AspectRatio = 2, Implementations = [half] };
        area.Add<AspectRatioAdjustableUiComponent>().With("settings", new List<AspectRatioSettings> { settings });
        area.Active = true;
        Assert.Equal(isAdjusted ? 0.5f : 1, area.Transform.LocalScale.X);
    }

    [Fact]
    public void FloatingPartsStayAboveTheirPopup()
    {
        var popup = Canvas.Create("popup", _canvas);
        popup.SortingOrder = 1010;
        var badge = Canvas.Create("badge", popup.Object);
        var picture = Hand.MakeArea("picture", popup.Object, new Vector2(10)).Get<Image>()!;
        var figure = new SceneObject("figure", popup.Object).Add<SortingGroup>();
        var effect = new SceneObject("effect", popup.Object).Add<ParticleSystem>();
        var sparks = new SceneObject("sparks", effect.Object).Add<ParticleSystem>();
        FloatingSortingExt lifted = new CanvasFloatingSortingExt().With("targetCanvas", badge).With("offset", 1);
        FloatingSortingExt[] exts =
        [
            new GroupFloatingSortingExt().With("exts", new List<FloatingSortingExt> { lifted }).With("offset", 2),
            new RendererFloatingSortingExt().With("renderer", picture),
            new SortingGroupFloatingSortingExt().With("sortingGroup", figure),
            new ParticleContainerFloatingSortingExt().With("particleContainer", ParticleContainer.Of(effect)),
        ];
        IScreenComponent floating = new SceneObject("floating", popup.Object).Add<FloatingSortingComponent>()
            .With("exts", exts.ToList()).With("offset", 5);
        floating.Create();
        floating.Show();
        // Offsets add up on the way down: 1010 + 5 = 1015 for the direct parts, and 1015 + 2 + 1 =
        // 1018 for the badge inside the group. The sparks are only a child of the effect whose
        // container was given, so the container has to reach children too.
        Assert.Equal((1018, 1015, 1015, 1015), (badge.SortingOrder, picture.SortingOrder, figure.SortingOrder, sparks.SortingOrder));
        floating.Hide();
        Assert.False(badge.OverridesSorting);
        // The popup's order is read anew at each Show: 20 + 5 + 2 + 1 = 28. An order kept from the
        // first Show would give 1018 again.
        popup.SortingOrder = 20;
        floating.Show();
        Assert.Equal(28, badge.SortingOrder);
    }
}
