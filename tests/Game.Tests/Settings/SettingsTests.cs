/*
 * Tests a settings list and the button that folds a list out. The constructor builds a list with
 * one element, tied to the private Light setting, and the test clicks at fixed screen points.
 * Changes must travel both ways: from the widgets to the setting, and from the setting to the
 * widgets. Clicks must stop counting once the list is hidden.
 */
using Farmstead.Core;
using Farmstead.Settings;
using Farmstead.States;
using Farmstead.Ui;

namespace Farmstead.Game.Tests.Settings;

/// <summary>A list with one setting that has a switch, a slider and a picture for the amount.</summary>
[Collection(RunningGame.Name)]
public sealed class SettingsTests : IDisposable
{
    private static readonly Vector2 OnButton = new(540, 960);
    /// <summary>
    /// The slider is placed 400 below the button: 960 - 400 = 560. Both points are the middles of
    /// their widgets.
    /// </summary>
    private static readonly Vector2 OnSlider = new(540, 560);

    private readonly ScreensWorld _world = new();
    private readonly Light _light = new();
    private readonly SceneObject _home;
    private readonly CommonSettingsUiController _list;

    public SettingsTests()
    {
        _home = _world.Screens.ShowScreen<HomeScreen>()!.Object;
        var config = new CommonSettingsElementConfig().With("ext", _light);
        var info = new CommonSettingsContainerInfo { Config = config, Element = MakeElement() };
        var container = new CommonSettingsContainer();
        container.Info.With("android", new CommonSettingsMultiplatformInfo { Infos = [info] });
        var area = new CommonSettingsUiAreas.StateInfo { Value = new UiInfo { Root = _home.Rectangle! } };
        // The list gets its container and areas before Create, which makes the elements from them.
        _list = new SceneObject("list", _home).Add<CommonSettingsUiController>()
            .With("container", container).With("infos", new CommonSettingsUiAreas { Infos = [area] });
        _list.VisualRoot = _home.Get<ICanvasVisual>()!;
        _list.Create();
    }

    private SceneObject Element => _list.UIElements[0].Object;

    private float Slider => Element.GetBelow<Slider>()[0].Value;

    private bool IsLit => Element.Find("lit")!.Active;

    public void Dispose() => _world.Dispose();

    [Fact]
    public void WidgetsFollowTheSettingAndChangeIt()
    {
        // When the list is shown twice, every click still counts once.
        for (var i = 0; i < 2; i++)
        {
            _list.Show();
            _list.Hide();
        }
        _list.Show();
        _world.Game.Step();
        Assert.Equal((true, 0.8f), (IsLit, Slider));
        _world.Hand.Click(OnButton);
        // Switched off, the slider shows 0, but the setting keeps its amount: the next click
        // brings 0.8 back.
        Assert.Equal((false, 0, 1), (IsLit, Slider, _light.Clicks));
        _world.Hand.Click(OnButton);
        Assert.Equal((true, 0.8f), (IsLit, Slider));
        // The click lands in the middle of the slider, which stands for 0.5.
        _world.Hand.Click(OnSlider);
        Assert.Equal(0.5f, _light.SliderValue.Value);
        _light.SliderValue.Value = 0.25f;
        Assert.Equal(0.25f, Slider);

        _list.Hide();
        _world.Hand.Click(OnButton);
        _world.Hand.Click(OnSlider);
        // Still two clicks and 0.25: after Hide, neither widget reaches the setting.
        Assert.Equal((2, 0.25f), (_light.Clicks, _light.SliderValue.Value));
    }

    /// <summary>The button also folds the list in again, and when its screen comes back.</summary>
    [Fact]
    public void AButtonFoldsTheListOut()
    {
        var place = Hand.MakeArea("gear", _home, new Vector2(10));
        var press = place.Add<Button>();
        var arrow = new SceneObject("arrow", place);
        arrow.Add<DynamicUiElement>().With("animationsSettings", new List<UiTweenSettings> { new ScaleUiTweenSettings { Duration = 0.1f } });
        var lamp = new SceneObject("open", place);
        var button = place.Add<CommonSettingsUiButton>().With("impl", new CommonSettingsUiButtonAnimationImpl()
            .With("openSwitchable", place.Add<SwitchableUiGoElement>().With("gameObjectsSwitcher", new ObjectsSwitcher { EnabledObjects = [lamp] }))
            .With("animation", new DynamicShowHideUiElementsSequence().With("showAnimation", arrow.Add<DynamicUiElementsSequence>())));
        button.Create();
        button.Show();
        // Each entry holds the lamp and the arrow's scale: lit and 1 when folded out, dark and 0
        // when folded in.
        var seen = new List<(bool, float)>();
        for (var i = 0; i < 4; i++)
        {
            // The third click has left the list open, so the last round shows that Show alone
            // folds it in.
            if (i == 3) button.Show();
            else press.Click();
            _world.Game.Step(3);
            seen.Add((lamp.Active, arrow.Transform.LocalScale.X));
        }
        Assert.Equal([(true, 1), (false, 0), (true, 1), (false, 0)], seen);
    }

    /// <summary>Makes a setting's element as a content file would describe it: a template outside the screen.</summary>
    private CommonSettingsUiElement MakeElement()
    {
        var made = new SceneObject("lamp", _home);
        made.Active = false;
        var button = Hand.MakeArea("button", made, new Vector2(200, 100)).Add<Button>();
        var slider = Hand.MakeArea("slider", made, new Vector2(400, 50)).Add<Slider>();
        // Keeps the slider clear of the button, at the place that OnSlider clicks.
        slider.Rectangle.AnchoredPosition = new Vector2(0, -400);
        // The switch turns the "lit" object on and off, and IsLit reads it as the visible state.
        var shown = made.Add<SwitchableUiGoElement>()
            .With("gameObjectsSwitcher", new ObjectsSwitcher { EnabledObjects = [new SceneObject("lit", made)] });
        List<UiElementExt> widgets =
        [
            new SliderUiElementExt().With("slider", slider),
            new ClickableUiElementExt().With("button", button),
            new SwitcherUiElementExt().With("switchable", shown),
        ];
        var element = made.Add<CommonSettingsUiElement>().With("exts", widgets);
        // The element is detached once it is complete, so it serves as a template and is not
        // itself on the home screen, where it would lie under the clicks.
        made.SetParent(null, keepWorldPose: false);
        made.Active = true;
        return element;
    }

    /// <summary>
    /// A setting held in memory that plays all the roles the widgets ask for: clickable, with an
    /// amount, and with a state it controls itself. It counts clicks, so a test can tell one click
    /// handled twice from one handled once.
    /// </summary>
    private sealed class Light
        : CommonSettingsExtBase, IClickableCommonSettingsExt, ISliderCommonSettingsExt, IStateCommonSettingsExt<bool>, IStateController<bool>
    {
        public event Action<bool>? OnStateChangedEvent;

        public int Clicks { get; private set; }

        public ChangeableValue<float> SliderValue { get; } = new(0.8f);

        public bool StateValue { get; private set; } = true;

        public IStateController<bool> StateController => this;

        public void Action()
        {
            Clicks++;
            StateValue = !StateValue;
            // Raised after StateValue has changed, so a listener that reads the property sees the
            // same state as the one it is handed.
            OnStateChangedEvent?.Invoke(StateValue);
        }
    }
}
