/*
 * Plays tween settings on a real object and compares the values it passes through with a short
 * string. Play forces the tween to both ends, runs it there and back and writes down five looks,
 * which the rows of Kinds spell out. The constructor gives the target the parts those rows read.
 * Kinds that need a file, a group or children have tests of their own. Time moves only through
 * Step, at a tenth of a second per step, so half-way is exactly five steps of a one-second tween.
 */
using System.Globalization;
using Farmstead.Cameras;
using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.Framework.Tests.Ui;

/// <summary>Each kind plays for a second on a picture on a canvas, which stands at 10,0.</summary>
[Collection(RunningGame.Name)]
public sealed class TweenKindTests : IDisposable
{
    /// <summary>
    /// Show plays towards the target value and Hide back to the start value.
    /// </summary>
    private const AnimationTargetValueType Show = AnimationTargetValueType.Target;
    private const AnimationTargetValueType Hide = AnimationTargetValueType.Start;
    /// <summary>
    /// The legs are 4 and 2 long, yet half-way along the path is expected at 4,0 and not at 3,0:
    /// progress is shared out by corners, not by length.
    /// </summary>
    private static readonly Vector3[] Corners = [new(0, 0, 0), new(4, 0, 0), new(4, 2, 0)];

    private readonly TestHost _game = new();
    private readonly SceneObject _target;

    public TweenKindTests()
    {
        _target = Hand.MakeArea("target", Hand.MakeCanvas(), new Vector2(100, 50));
        // A place other than zero shows whether a move keeps the axis it is not meant to touch,
        // and which of its ends it takes from the object.
        _target.Rectangle!.AnchoredPosition = new Vector2(10, 0);
        _target.Add<CameraController>();
        _target.Add<Picture>();
        // The lamp stands beside the target and not on it, so switching it off leaves the target
        // active and the row can find it through the parent.
        _target.Add<SwitchableUiGoElement>().GameObjectsSwitcher = new ObjectsSwitcher { EnabledObjects = [new SceneObject("lamp", _target.Parent)] };
        _target.Add<Text>();
        // Four letters, so the typewriter's row reads 4, 0 and, half-way, 2.
        _target.Add<TextUniversal>().SetText("milk", false);
        _target.Add<TextTypewriterEffect>().Show();
    }

    /// <summary>
    /// The settings, what is looked at, and its values: forced to show, forced to hide, half-way through the show that follows,
    /// at its end, and at the end of a hide.
    /// </summary>
    public static TheoryData<UiTweenSettings, Func<SceneObject, object>, string> Kinds => new()
    {
        { new ScaleUiTweenSettings { EndValue = 3, AxisConstraint = VectorAxis.Y }, o => o.Transform.LocalScale, "1,3,1 1,0,1 1,1.5,1 1,3,1 1,0,1" },
        { new LocalRotationUiTweenSettings { EndValue = new Vector3(0, 0, 90) }, o => o.Transform.LocalAngles.Z, "90 0 45 90 90" },
        { new SizeDeltaUiTweenSettings { IsStartFromRect = true, EndValue = new Vector2(200, 50) }, o => o.Rectangle!.Size.X, "200 100 150 200 100" },
        { new FillAmountUiTweenSettings(), o => o.Get<Image>()!.Amount, "1 0 .5 1 0" },
        { new SizeCameraUiTweenSettings { StartSize = 6, TargetSize = 8 }, o => o.Get<CameraController>()!.CameraSize.Value, "8 6 7 8 6" },
        { new ColorUiTweenSettings { EndColor = Color.White }, o => o.Get<Image>()!.Color.R, "1 0 .5 1 0" },
        { new SpriteRendererUiTweenSettings { EndColor = Color.White }, o => o.Get<Picture>()!.Color.R, "1 0 .5 1 0" },
        { new FloatShaderUiTweenSettings { ParameterName = Material.FlashName }, o => Look(o).GetFloat(DrawValues.IdOf(Material.FlashName)), "1 0 .5 1 0" },
        { new ColorShaderUiTweenSettings { ParameterName = Material.TintName, StartValue = Color.Black }, o => Look(o).GetColor(DrawValues.IdOf(Material.TintName)).R, "1 0 .5 1 0" },
        { new IntShaderUiTweenSettings { ParameterName = "_Stripes", EndValue = 4 }, o => (float)Look(o).GetInt(DrawValues.IdOf("_Stripes")), "4 0 2 4 0" },
        { new VectorShaderUiTweenSettings { ParameterName = "_Wind", EndValue = new Vector4(8) }, o => Look(o).GetVector(DrawValues.IdOf("_Wind")).W, "8 0 4 8 0" },
        { new SwitcherUiAnimationTweenSettings(), o => o.Parent!.Find("lamp")!.Active ? 1f : 0f, "1 0 0 1 0" },
        { new TextTypewriterSettings(), o => (float)o.Get<TextUniversal>()!.Text.Length, "4 0 2 4 0" },
        { new AnchoredMoveUiTweenSettings { EndValue = new Vector3(6, 6, 0), AxisConstraint = VectorAxis.Y }, Place, "10,6 10,0 10,3 10,6 10,0" },
        { new AnchoredMoveUiTweenSettings { StartValue = new Vector3(-10, 0, 0), KeepValueType = KeepUiTweenValueType.End }, Place, "10,0 -10,0 0,0 10,0 -10,0" },
        {
            new BezierMoveWorldUiTweenSettings { EndValue = new Vector3(8, 0, 0), PointsAmount = 200, HeightInfoShow = new(BezierMiddlePointHeightType.AddUp, 0) },
            o => o.Transform.Position, "8,0,0 0,0,0 4,0,0 8,0,0 0,0,0"
        },
        { new WorldMoveUiTweenSettings { EndValue = new Vector3(8, 0, 0) }, o => o.Transform.Position, "8,0,0 0,0,0 4,0,0 8,0,0 0,0,0" },
        { new AnchoredPathMoveUiTweenSettings { Path = Corners }, Place, "4,2 0,0 4,0 4,2 0,0" },
        { new AnchoredPathMoveUiTweenSettings { Path = Corners, IsRotation = true, RotationAxis = VectorAxis.Y }, o => Turn(o).Y, "0 90 90 90 90" },
        { new AnchoredPathMoveUiTweenSettings { Path = Corners, IsRotation = true, RotationAxis = VectorAxis.Z, RotationLerp = 100 }, o => Turn(o).Z, "90 0 90 90 0" },
        { new AnchoredPunchUiTweenSettings { PunchDirection = new Vector2(0, 8), Vibrato = 3 }, Place, "10,0 10,0 10,-4 10,0 10,0" },
        { new SwitchActivityUiTweenSettings().With("isActive", true), o => o.Active ? 1f : 0f, "1 0 0 1 1" },
    };

    public void Dispose() => _game.Dispose();

    [Theory, MemberData(nameof(Kinds))]
    public void AKindGoesThereAndBack(UiTweenSettings settings, Func<SceneObject, object> look, string expected) =>
        Assert.Equal(expected, Play(settings, look));

    [Fact]
    public void APictureIsExchangedWhenItsTimeIsOver()
    {
        // The picture comes from the running host, which the static table does not have, so this
        // kind is tested apart. The file must be there before the picture is asked for.
        File.WriteAllText(Path.Combine(_game.Host.Content.Folder, "Hen.svg"), "<svg width='9' height='9'/>");
        var settings = new TextureShaderUiTweenSettings { ParameterName = "_Face", EndValue = _game.Host.Drawing.Pictures.Get("Hen") };
        // A picture cannot be half exchanged: half-way the old state still holds, hence the 0 in
        // the third place, and the new one is there at the end.
        Assert.Equal("1 0 0 1 0", Play(settings, static o => Look(o).GetTexture(DrawValues.IdOf("_Face")) is null ? 0f : 1f));
    }

    [Fact]
    public void AFadedGroupIsOutOfReachAfterItsHideOnly()
    {
        var group = _target.Add<CanvasGroup>();
        var fade = new FadeUiTweenSettings { Duration = 0.1f }.TweenImplementation();
        fade.Create(_target, 0);
        fade.Animate(Hide);
        // The hide has begun, but the group still catches the pointer until the fade is over.
        Assert.True(group.BlocksPointer);
        // One step is the whole duration of 0.1 seconds.
        _game.Step();
        Assert.Equal((0, false), (group.Alpha, group.BlocksPointer));
        fade.Animate(Show);
        // A show opens the group to the pointer at once, before any time has passed.
        Assert.True(group.BlocksPointer);
        _game.Step();
        Assert.Equal((1, true), (group.Alpha, group.BlocksPointer));
    }

    [Fact]
    public void AnElementPlaysOnWithoutThePartsThatItsObjectLacks()
    {
        // A plain object, with neither a rectangle nor any of the components that the settings
        // before the last one work on.
        var bare = new SceneObject("bare");
        var settings = new List<UiTweenSettings>
        {
            new FadeUiTweenSettings(), new FillAmountUiTweenSettings(), new ColorUiTweenSettings(), new FlexWidthLEUiTweenSettings(),
            new SizeDeltaUiTweenSettings(), new AnimatorUiTweenSettings(), new PointMoveUiTweenSettings(), new AnchoredPathMoveUiTweenSettings(),
            new AnchoredMoveUiTweenSettings(), new AnchoredPunchUiTweenSettings(), new AnchoredSpreadOutUiTweenSettings(),
            new ScaleUiTweenSettings { EndValue = 2 },
        };
        // The scale stands last in the list, so reaching 2 shows that the kinds before it did not
        // stop the element.
        bare.Add<DynamicUiElement>().With("animationsSettings", settings).StartAnimation(Hide, Show);
        _game.Step();
        Assert.Equal(new Vector3(2), bare.Transform.LocalScale);
    }

    [Fact]
    public void ChildrenFollowEachOther()
    {
        for (var i = 0; i < 4; i++)
        {
            var child = new SceneObject("child", _target) { Active = false };
            child.Add<DynamicUiElement>().With("animationsSettings", new List<UiTweenSettings> { new ScaleUiTweenSettings { Duration = 0.1f } });
            child.Add<DynamicUiElementsSequence>();
            child.Add<ChildrenTweenContainer>();
            // The second child stays inactive, to see whether it takes up a turn.
            child.Active = i != 1;
        }
        var children = new ChildrenTweenSettings { ChildrenDelayBetween = 0.1f }.TweenImplementation();
        children.Create(_target, 0);
        var isOver = false;
        children.Animate(Show, () => isOver = true);
        _game.Step(2);
        // After 0.2 seconds the first child is done, the inactive one has kept its scale of 1, the
        // third began at 0.1 and is done, and the fourth is only about to begin. If the inactive
        // child took a turn, the third would still be at 0.
        Assert.Equal(("1 1 1 0", false), (string.Join(' ', _target.Children.Select(c => c.Transform.LocalScale.X)), isOver));
        _game.Step();
        // The callback comes only when the last child has finished.
        Assert.Equal((1, true), (_target.Children[3].Transform.LocalScale.X, isOver));
    }

    /// <summary>
    /// Returns the five looks in the order that Kinds describes, joined by spaces. The settings
    /// object itself is changed, as its duration is set to one second.
    /// </summary>
    private string Play(UiTweenSettings settings, Func<SceneObject, object> look)
    {
        settings.Duration = 1;
        var tween = settings.TweenImplementation();
        tween.Create(_target, 0);
        var seen = new List<object>();
        tween.ForceSetTargetValue(Show);
        seen.Add(look(_target));
        tween.ForceSetTargetValue(Hide);
        seen.Add(look(_target));
        // The forced hide above left the target at its start value, so the show covers the full
        // way, and five steps bring it to the middle.
        tween.Animate(Show);
        _game.Step(5);
        seen.Add(look(_target));
        _game.Step(5);
        seen.Add(look(_target));
        tween.Animate(Hide);
        _game.Step(10);
        seen.Add(look(_target));
        return string.Join(' ', seen.Select(Write));
    }

    /// <summary>
    /// Reads through a new helper each time, so a value counts only if the tween has brought it to
    /// the image.
    /// </summary>
    private static MaterialPropertyBlockHelper Look(SceneObject target) => new(target.Get<Image>()!);

    private static Vector3 Turn(SceneObject target) => target.Transform.LocalAngles;

    private static object Place(SceneObject target) => target.Rectangle!.AnchoredPosition;

    /// <summary>
    /// Writes one decimal at most and no zero before the point: 0.5 becomes ".5" and 0.01 becomes
    /// "0". Vectors are written part by part. Anything else must be a boxed float, since unboxing
    /// an int as float throws; that is why the rows cast counts to float.
    /// </summary>
    private static string Write(object value) => value switch
    {
        Vector2 vector => $"{Write(vector.X)},{Write(vector.Y)}",
        Vector3 vector => $"{Write(vector.X)},{Write(vector.Y)},{Write(vector.Z)}",
        _ => ((float)value).ToString("#.#;-#.#;0", CultureInfo.InvariantCulture),
    };
}
