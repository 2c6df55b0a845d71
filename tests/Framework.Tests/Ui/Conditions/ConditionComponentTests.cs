/*
 * Checks UI parts that depend on conditions, on a HomeScreen with one widget area that the
 * constructor sets up. A part is given its conditions and then added to the screen's
 * ComponentCaller, and popups are opened to make the conditions fail. One test follows a widget
 * that comes and goes, the other a button that explains in a bubble why it is locked.
 */
using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.Framework.Tests.Ui;

[Collection(RunningGame.Name)]
public sealed class ConditionComponentTests : IDisposable
{
    private readonly ScreensWorld _world = new();
    private readonly SceneObject _object;
    private readonly HomeScreen _screen;

    public ConditionComponentTests()
    {
        _screen = Screens.ShowScreen<HomeScreen>()!;
        _object = Hand.MakeArea("widget", _screen.Object, new Vector2(100, 100));
    }

    private ScreensManager Screens => _world.Screens;

    public void Dispose() => _world.Dispose();

    [Fact]
    public void AWidgetIsThereWhileItsConditionsHold()
    {
        var text = new SceneObject("words", _screen.Object).Add<TextUniversal>();
        text.Object.Add<Text>();
        var noPopups = new NoPopupsCondition().With("failInfos", new List<ConditionFailInfo> { new() { TextFormat = "Close the window first" } });
        var widget = _object.Add<CommonConditionUiComponent>().With("failText", text);
        widget.Conditions = [new NestingIndexCondition(), noPopups];
        _screen.ComponentCaller!.AddComponent(widget);
        Assert.True(_object.Active);

        // QuietPopup does not change the nesting, so only the condition on popups fails, and the
        // text shown must be its own.
        Screens.ShowPopup<QuietPopup>();
        Assert.Equal((false, "Close the window first"), (_object.Active, text.Text));
        // Setting the conditions must check them at once: the popup is still open, but nobody asks
        // about popups any more.
        widget.Conditions = [new NestingIndexCondition()];
        Assert.True(_object.Active);
        Screens.ShowPopup<FirstPopup>();
        Assert.False(_object.Active);
        // The screen goes first, so closing the popup afterwards must not bring the widget back.
        // Only showing the screen again does.
        Screens.HideCurrentScreen();
        Screens.HidePopup<FirstPopup>();
        Assert.False(_object.Active);
        Screens.ShowScreen(_screen);
        Assert.True(_object.Active);
    }

    [Fact]
    public void ALockedButtonSaysWhatIsMissing()
    {
        var noPopups = new NoPopupsCondition().With("failInfos", new List<ConditionFailInfo> { new() { TextFormat = "Close the window first" } });
        _object.Add<UniversalConditionComponent>().CustomConditions = [noPopups];
        // Inactive until its text and its animation are attached.
        var bubble = new SceneObject("bubble", _screen.Object) { Active = false };
        bubble.Add<Text>();
        bubble.Add<DynamicUiElement>().With("animationsSettings", new List<UiTweenSettings> { new ScaleUiTweenSettings { Duration = 0.1f } });
        var animation = new DynamicShowHideUiElementsSequence().With("showAnimation", bubble.Add<DynamicUiElementsSequence>());
        bubble.Active = true;
        _object.Add<Button>();
        var button = _object.Add<ConditionAnimatedUiButton>()
            .With("conditionComponent", _object.Get<UniversalConditionComponent>())
            .With("bubbleText", bubble.Add<TextUniversal>())
            .With("bubbleAnimation", animation)
            .With("hideDelay", 0.5f)
            .With("failInfos", new List<ConditionAnimatedUiButton.FailInfo> { new() { Type = typeof(NoPopupsCondition) } });
        var (clicks, bubbles) = (0, 0);
        button.OnClickedEvent += () => clicks++;
        button.OnFailShownEvent += () => bubbles++;
        _screen.ComponentCaller!.AddComponent(button);

        // No popup is open yet, so this click counts but shows no bubble. Of the two clicks after
        // the popup opens, the first shows the bubble and the second finds it already there, which
        // gives three clicks and one bubble.
        button.SimulateButtonClick();
        Screens.ShowPopup<QuietPopup>();
        button.SimulateButtonClick();
        button.SimulateButtonClick();
        Assert.Equal((3, 1, "Close the window first"), (clicks, bubbles, bubble.Get<Text>()!.Value));
        var sizes = new List<float>();
        for (var i = 0; i < 9; i++)
        {
            sizes.Add(MathF.Round(bubble.Transform.LocalScale.X, 1));
            _world.Game.Step();
        }
        // The bubble grows within 0.1 seconds, stays for the hideDelay of 0.5 and shrinks within
        // another 0.1. It is therefore still at 1 after 0.6 seconds and gone at 0.7, the eighth
        // look.
        Assert.Equal([0, 1, 1, 1, 1, 1, 1, 0, 0], sizes);
    }
}
