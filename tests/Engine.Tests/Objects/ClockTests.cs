/*
 * Checks how a frame's real time becomes game time and fixed steps. Each test sets the clock,
 * steps the host and reads both the clock and a component that notes the delta it sees in every
 * fixed update.
 */
namespace Farmstead.Engine.Tests.Objects;

[Collection(RunningGame.Name)]
public sealed class ClockTests : IDisposable
{
    private readonly TestHost _game = new();
    private readonly Ticker _ticker = new SceneObject("ticker").Add<Ticker>();

    public void Dispose() => _game.Dispose();

    [Theory]
    [InlineData(1, 0.1, 0.1, 5)]
    [InlineData(0.5, 0.1, 0.05, 2)]
    [InlineData(0, 0.1, 0, 0)]
    [InlineData(1, 3.5, 0.3333, 16)]
    [InlineData(4, 0.1, 0.3333, 16)]    // the limit comes after the scale
    public void GameTimeIsScaledThenLimitedAndRealTimeIsNeither(float scale, double real, float game, int fixedSteps)
    {
        // Scaling comes first: 4 times 0.1 is 0.4, cut to 0.3333. That holds 16 fixed steps of
        // 0.02, as a seventeenth would need 0.34.
        Clock.Scale = scale;
        _game.Step(1, real);
        Assert.Equal(game, Clock.Delta, 0.0001f);
        Assert.Equal(((float)real, real), (Clock.UnscaledDelta, Clock.UnscaledTime));
        Assert.Equal(Enumerable.Repeat(FrameClock.DefaultFixedDelta, fixedSteps), _ticker.Deltas);
        Assert.Equal(fixedSteps * 0.02, Clock.FixedTime, 0.0001);
    }

    /// <summary>A restart finds a game that stands still and must get it going again.</summary>
    [Fact]
    public void TheDefaultsLeadOutOfAStandstill()
    {
        (Clock.Scale, Clock.FixedDelta, Clock.MaximumDelta) = (0, 1, 0);
        _game.Step();
        (Clock.Scale, Clock.FixedDelta, Clock.MaximumDelta) =
            (FrameClock.DefaultScale, FrameClock.DefaultFixedDelta, FrameClock.DefaultMaximumDelta);
        _game.Step();
        // Five steps in total, so the standstill frame added none.
        Assert.Equal((0.1f, 5), (Clock.Delta, _ticker.Deltas.Count));
    }

    private sealed class Ticker : Component
    {
        public List<float> Deltas { get; } = [];

        /// <summary>
        /// Inside a fixed update the delta is the fixed one, not that of the frame.
        /// </summary>
        protected internal override void OnFixedUpdate() => Deltas.Add(Clock.Delta);
    }
}
