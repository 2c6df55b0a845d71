/*
 * Checks how a ratio is matched to a kind of action, and how a marker sweeps over the range from 0
 * to 1 until it is stopped. Both tests share one settings object with three stretches. xUnit
 * builds the class anew for each case and disposes it afterwards, so no case sees the markers of
 * another.
 */
using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.Framework.Tests.Ui;

[Collection(RunningGame.Name)]
public sealed class SuccessfulActionTests : IDisposable
{
    private readonly TestHost _game = new();
    /// <summary>
    /// Each fraction is the upper end of its stretch and belongs to it: 0.3 is still Bad, 0.45
    /// falls to Perfect, and 0.95 lies past the last end, 0.9, and gives null.
    /// </summary>
    private readonly SuccessfulActionSettings _settings = new SuccessfulActionSettings().With("actions", new[]
    {
        new SuccessfulActionInfo(SuccessfulActionType.Bad, 0.3f, 1), new SuccessfulActionInfo(SuccessfulActionType.Perfect, 0.6f, 5),
        new SuccessfulActionInfo(SuccessfulActionType.Medium, 0.9f, 2),
    });

    public void Dispose() => _game.Dispose();

    [Theory]
    [InlineData(0.3f, SuccessfulActionType.Bad)]
    [InlineData(0.45f, SuccessfulActionType.Perfect)]
    [InlineData(0.95f, null)]
    public void AnEndBelongsToWhatEndsThere(float ratio, SuccessfulActionType? expected) =>
        Assert.Equal(expected, _settings.TypeForRatio(ratio)?.ActionType);

    /// <summary>Two seconds from end to end, and it starts at three quarters.</summary>
    [Theory]
    [InlineData(0.5, 1)]
    [InlineData(1.5, 0.5)]
    [InlineData(2.5, 0)]
    [InlineData(3.5, 0.5)]
    public void TheMarkerRunsToAndFroUntilItIsStopped(double seconds, float ratio)
    {
        var canvas = Hand.MakeCanvas();
        var bar = Hand.MakeArea("bar", canvas, new Vector2(400, 40));
        var needle = Hand.MakeArea("needle", bar, new Vector2(10, 40));
        SuccessfulActionUiController[] kinds =
        [
            needle.Add<AnchoredPositionSuccessfulActionUiController>().With("arrowRootRect", bar.Rectangle!),
            needle.Add<RotationSuccessfulActionUiController>().With("angles", new MinMaxFloat(270, 360)),
        ];
        _game.Step();
        foreach (var marker in kinds) marker.With("movingTransform", needle.Rectangle!).With("settings", _settings).With("runSpeed", 2f).Show();
        // The marker covers 0.5 a second, so 1.5 seconds take it from 0.75 up to 1 and back to
        // 0.5. That is 75 frames of 0.01 each, and the tolerance below is worth three of them.
        _game.Step((int)(seconds * 50), 0.02);
        foreach (var marker in kinds)
        {
            marker.Stop();
            Assert.Equal(ratio, marker.CurrentRatio, 0.03f);
        }
        _game.Step(20);
        Assert.All(kinds, marker => Assert.Equal(ratio, marker.CurrentRatio, 0.03f));
    }
}
