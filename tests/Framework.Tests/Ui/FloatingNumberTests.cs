/*
 * Checks the life of a floating number: it is taken from a pool, rises for 0.3 seconds, calls
 * back, switches itself off and can be taken again. The constructor builds an inactive template,
 * and Show takes a number made from it, switches it on and starts it.
 */
using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.Framework.Tests.Ui;

[Collection(RunningGame.Name)]
public sealed class FloatingNumberTests : IDisposable
{
    private readonly TestHost _game = new();
    private readonly SceneObject _canvas = Hand.MakeCanvas();
    private readonly AnimatedNumberInfoUiElement _template;

    public FloatingNumberTests()
    {
        var made = new SceneObject("number", _canvas) { Active = false };
        var text = made.Add<Text>();
        var words = made.Add<TextUniversal>().With("text", text);
        var rise = made.Add<DynamicUiElement>().With("animationsSettings", new List<UiTweenSettings> { new ScaleUiTweenSettings { Duration = 0.3f } });
        _template = made.Add<AnimatedNumberInfoUiElement>().With("text", words).With("dynamicUiElement", rise);
        // Taken off the canvas, so that only numbers from the pool stand there.
        made.SetParent(null, keepWorldPose: false);
    }

    public void Dispose() => _game.Dispose();

    [Fact]
    public void ANumberRisesAndIsUsedAgain()
    {
        var faded = 0;
        var number = Show(() => faded++);
        // The text passed in is "250"; the minus is put there by the element.
        Assert.Equal("-250", number.Text.Text);
        _game.Step(2);
        Assert.Equal((0, true), (faded, number.Object.ActiveInHierarchy));
        // 0.4 seconds in all, past the 0.3 of the rise.
        _game.Step(2);
        Assert.Equal((1, false), (faded, number.Object.ActiveInHierarchy));
        // Getting the same object shows that the finished number went back to the pool by itself.
        Assert.Same(number, Show(() => faded++));

        // A number that was taken away calls nobody.
        number.Dispose();
        _game.Step(5);
        Assert.Equal(1, faded);
    }

    private AnimatedNumberInfoUiElement Show(Action callback)
    {
        var number = PoolUtils.GetFromPool(_template, _canvas);
        number.Object.Active = true;
        number.Initialize("250", Color.White, callback);
        return number;
    }
}
