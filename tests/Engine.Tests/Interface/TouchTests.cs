/*
 * Sends two complete taps before the first frame, then steps three frames while a Counter notes
 * where the left button went down. Two places, in order, prove that the taps were neither merged
 * nor repeated, with one finger or several.
 */
namespace Farmstead.Engine.Tests.Interface;

[Collection(RunningGame.Name)]
public sealed class TouchTests
{
    /// <summary>Two quick taps that a slow frame gets at once are still two taps.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void ATapThatFollowsInTheSameFrameWaitsForTheNext(bool takesSeveralFingers)
    {
        using var game = new TestHost();
        var taps = new SceneObject("taps").Add<Counter>();
        Input.TakesSeveralFingers = takesSeveralFingers;
        for (var tap = 1; tap <= 2; tap++)
        {
            Input.Touch(tap, new Vector2(100 * tap), down: true);
            Input.Touch(tap, new Vector2(100 * tap), down: false);
        }
        game.Step(3);
        Assert.Equal([new Vector2(100), new Vector2(200)], taps.Places);
    }

    /// <summary>
    /// Reads the position in the very update that sees the press, so a tap reported with the
    /// other's place would show.
    /// </summary>
    private sealed class Counter : Component
    {
        public List<Vector2> Places { get; } = [];

        protected internal override void OnUpdate()
        {
            if (Input.WentDown(PointerButton.Left)) Places.Add(Input.Position);
        }
    }
}
