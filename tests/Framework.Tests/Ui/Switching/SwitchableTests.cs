/*
 * Puts switchable elements on one object and compares how that object looks while they are off and
 * on. A row of Elements pairs a function that adds the element with one that reads the outcome,
 * and AnElementHasTwoLooks runs both against the object that the constructor prepared. Animated
 * elements need time to pass, so they have tests of their own, which step the game and watch the
 * sequence that AddAnimated hands out. xUnit makes a new instance for each case, so neither host
 * nor object is carried over.
 */
using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.Framework.Tests.Ui;

/// <summary>
/// xUnit does not run the tests of one collection side by side, which matters because IsChangeForce
/// is static and tests below set it.
/// </summary>
[Collection(RunningGame.Name)]
public sealed class SwitchableTests : IDisposable
{
    private readonly TestHost _game = new();
    private readonly SceneObject _object;

    public SwitchableTests()
    {
        _object = Hand.MakeArea("switched", Hand.MakeCanvas(), new Vector2(100, 100));
        // The rows read these parts from the object itself, so a row adds little more than the
        // element it checks. An Image is read as well, though none is added by name: it has to
        // come with one of the calls here.
        _object.Add<CanvasGroup>();
        _object.Add<Button>();
        _object.Add<ComplexTransform>();
    }

    /// <summary>An element, what is looked at, and that while on and while off.</summary>
    public static TheoryData<Func<SceneObject, SwitchableUiElementBase>, Func<SceneObject, object>, object, object> Elements => new()
    {
        {
            o => o.Add<SwitchableUiImageElement>().With("type", ImageSwitchType.Color | ImageSwitchType.RaycastTarget).With("disableColor", Color.Black),
            o => (o.Get<Image>()!.Color, o.Get<Image>()!.IsPointerTarget, o.Get<Image>()!.Sprite), (Color.White, true, (Sprite?)null), (Color.Black, false, (Sprite?)null)
        },
        { o => o.Add<SwitchableUiCanvasGroupElement>(), Group, (1f, true), (0.5f, true) },
        { o => o.Add<SwitchableUiCanvasGroupElement>().With("withRaycastTarget", true).With("isInverse", true), Group, (0.5f, false), (1f, true) },
        { o => o.Add<SwitchableUiButtonElement>().With("switchType", ButtonSwitchType.Interactable), o => o.Get<Button>()!.CanBePressed, true, false },
        { o => o.Add<SwitchableUiBehaviourElement>().With("behaviours", new Component[] { o.Get<Button>()! }), o => o.Get<Button>()!.Enabled, true, false },
        {
            o => o.Add<SwitchableUiDynamicScaleButtonElement>().With("dynamicScaleComponents", new[] { MakeSpringy(o) }),
            o => o.Get<DynamicScaleComponent>()!.Enabled, true, false
        },
        {
            // The list is as high as what is on it, at once.
            o => o.Add<SwitchableUiGroupElement>().With("switchableUiElements", new List<SwitchableUiElementBase>
            {
                o.Add<SwitchableUiGoElement>().With("gameObjectsSwitcher", new ObjectsSwitcher { EnabledObjects = [Hand.MakeArea("row", o, new Vector2(40))] }),
                o.Add<RefreshContentSwitchableUiElement>().With("rects", new List<CustomResizableRect> { MakeList(o) }),
            }),
            o => o.Rectangle!.Size.Y, 40f, 0f
        },
        { o => o.Add<ColliderSwitchableUiElement>().With("colliders", new List<BoxCollider> { o.Add<BoxCollider>() }), o => o.Get<BoxCollider>()!.Enabled, true, false },
        { o => o.Add<SwitchableMaterialUiElement>().With("activeMaterials", new[] { new Material() }), o => o.Get<Image>()!.Materials.Count, 1, 0 },
        { o => { o.Add<Animator>(); return o.Add<SwitchableUiAnimator>(); }, o => o.Get<Animator>()!.Enabled, true, false },
        { o => o.Add<SwitchableUiGoElement>().With("gameObjectsSwitcher", new ObjectsSwitcher { DisabledObjects = [o] }), o => o.Active, false, true },
        { o => o.Add<SwitchableComplexUiElement>().With("enabledObjects", new List<ComplexTransform> { o.Get<ComplexTransform>()! }), o => o.Active, true, false },
        {
            o => o.Add<SwitchableUiGroupElement>().With("switchableUiElements", new List<SwitchableUiElementBase>
            {
                o.Add<SwitchableUiCanvasGroupElement>().With("isInverse", true),
                o.Add<SwitchableUiButtonElement>().With("switchType", ButtonSwitchType.Enabling),
            }),
            o => (o.Get<CanvasGroup>()!.Alpha, o.Get<Button>()!.Enabled), (0.5f, true), (1f, false)
        },
    };

    public void Dispose() => _game.Dispose();

    [Theory, MemberData(nameof(Elements))]
    public void AnElementHasTwoLooks(Func<SceneObject, SwitchableUiElementBase> add, Func<SceneObject, object> look, object on, object off)
    {
        // The row's function runs only now, so the parts and materials it makes belong to this
        // case and to the running host.
        var element = add(_object);
        element.SwitchActivity(false);
        Assert.Equal(off, look(_object));
        element.SwitchActivity(true);
        // Switching on twice must leave the element on. One that merely turned its state over
        // would be off again here.
        element.SwitchActivity(true);
        Assert.Equal(on, look(_object));
        element.SwitchActivity(false);
        Assert.Equal(off, look(_object));
    }

    [Fact]
    public void AButtonTurnsSomethingOverAndSaysHowItStands()
    {
        var words = new SceneObject("words", _object).Add<Text>();
        var (isOn, button) = (false, _object.Add<SwitchableUiButton>().With("text", words).With("enabledText", "on").With("disabledText", "off"));
        // The state lives in the test's own variable: the first function changes it on a click,
        // the second tells the button which of its two texts applies.
        button.Initialize(() => isOn = !isOn, () => isOn);
        button.Show();
        var seen = words.Value;
        for (var i = 0; i < 2; i++)
        {
            _object.Get<Button>()!.Click();
            seen += " " + words.Value;
        }
        Assert.Equal("off on off", seen);
    }

    [Fact]
    public void AnAnimatedElementPlaysOnlyWhatIsNew()
    {
        var element = AddAnimated(out var play);
        _object.Active = true;
        Assert.Equal((1, false), (Scale, play.IsAnimating));
        // The object came up at full scale, which counts as on, so this switch brings nothing new
        // and must not start the sequence.
        element.SwitchActivity(true);
        Assert.False(play.IsAnimating);
        element.SwitchActivity(false);
        // One step is 0.1 seconds, half of the 0.2 that AddAnimated sets, so the scale is half-way
        // from 1 to 0.
        _game.Step();
        Assert.Equal(0.5f, Scale);
        // Raising the flag ends a sequence that is already running: the scale goes from 0.5 to 0
        // without another step.
        SwitchableUiDynamicElement.IsChangeForce.Value = true;
        Assert.Equal((0, false), (Scale, play.IsAnimating));
        // The flag has to be down again for the last switch to play instead of jumping to its end.
        SwitchableUiDynamicElement.IsChangeForce.Value = false;

        _object.Active = false;
        // Once the object has been away, a switch to the state it already had counts as new and
        // plays.
        _object.Active = true;
        element.SwitchActivity(false);
        Assert.True(play.IsAnimating);
    }

    [Fact]
    public void AnAnimatedElementIsAsItWasSwitchedBeforeAnybodySawIt()
    {
        var element = AddAnimated(out var play).With("shouldUseOnlyChange", false);
        // The object is still inactive, so nothing can play. The switch shows on activation, as
        // scale 0 with no animation running.
        element.SwitchActivity(false);
        _object.Active = true;
        Assert.Equal((0, false), (Scale, play.IsAnimating));
        element.SwitchActivity(true);
        SwitchableUiDynamicElement.IsChangeForce.Value = true;
        Assert.Equal((1, false), (Scale, play.IsAnimating));
    }

    /// <summary>
    /// Leaves the object inactive, so the caller decides what happens before it is first seen and
    /// must activate it. Being inactive also lets With fill in the fields before the parts start.
    /// </summary>
    private SwitchableUiDynamicElement AddAnimated(out DynamicUiElementsSequence play)
    {
        _object.Active = false;
        play = _object.Add<DynamicUiElementsSequence>();
        _object.Add<DynamicUiElement>().With("animationsSettings", new List<UiTweenSettings> { new ScaleUiTweenSettings { Duration = 0.2f } });
        return _object.Add<SwitchableUiDynamicElement>().With("sequence", new DynamicShowHideUiElementsSequence().With("showAnimation", play));
    }

    private float Scale => _object.Transform.LocalScale.X;

    /// <summary>
    /// The object is taken out of play for a moment so that the component has its settings by the
    /// time it becomes active.
    /// </summary>
    private static DynamicScaleComponent MakeSpringy(SceneObject o)
    {
        o.Active = false;
        var made = o.Add<DynamicScaleComponent>().With("scaleScriptableSettings", new VectorDynamicsSettings());
        o.Active = true;
        return made;
    }

    /// <summary>
    /// Makes the object's height follow its children: one row of 40 gives 40, and a hidden row
    /// gives 0.
    /// </summary>
    private static CustomContentSizeFitter MakeList(SceneObject o)
    {
        o.Add<Column>();
        return o.Add<CustomContentSizeFitter>().With("verticalFit", CustomContentSizeFitter.FitMode.PreferredSize);
    }

    /// <summary>
    /// A boxed tuple compares by value, so the rows can state both properties as one expected
    /// object.
    /// </summary>
    private static object Group(SceneObject switched) =>
        (switched.Get<CanvasGroup>()!.Alpha, switched.Get<CanvasGroup>()!.Interactable);
}
