/*
 * Spins a wheel of eight slices in a hosted game, stepped frame by frame, and checks where it
 * halts and when it lets a jackpot through. Three private classes close the generic bases; the
 * wheel's own one records each halt in Stops, which the test reads after stepping. Initialize
 * comes before the first spin, and the later checks build on the stops already recorded.
 */
using Farmstead.Offers;

namespace Farmstead.Game.Tests.Offers;

[Collection(RunningGame.Name)]
public sealed class WheelTests : IDisposable
{
    private readonly TestHost _game = new();

    public void Dispose() => _game.Dispose();

    [Fact]
    public void AWheelStopsOnItsSliceAndKeepsJackpotsForThoseWhoLost()
    {
        // Slice 1 is the only one without an exceptional reward, so a 1 in Stops is a loss.
        var slices = Enumerable.Range(0, 8).Select(static i => new BaseWheelSliceConfiguration { ExceptionalReward = i != 1 }).ToList();
        var configuration = new WheelConfiguration().With("slicesCount", 8).With("sliceConfigurations", slices)
            .With("rotationStartSpeed", 45f).With("timesToRotate", 2f).With("curve", new Curve(new CurveKey(0, 0)))
            .With("useMinLoseStreakForExceptional", true).With("minLoseStreak", 3);
        var wheel = new SceneObject("wheel").Add<Wheel>().With("wheelConfiguration", configuration)
            .With("wheelSlicePrefab", new SceneObject("slice").Add<Slice>());
        wheel.Initialize(6);
        Assert.Equal(67.5f, AngleOf(6), 0.01f);

        // Two turns and three slices are 19 frames of 45 degrees; the first one passes at once.
        wheel.StartSpin(1);
        // Dropped, because the wheel is still turning: Stops later holds the 1 alone and no 4.
        wheel.StartSpin(4);
        _game.Step(18);
        Assert.Empty(wheel.Stops);
        _game.Step();
        Assert.Equal([1], wheel.Stops);
        Assert.Equal(67.5f, AngleOf(1), 0.01f);

        // A wheel that has lost all its speed still creeps to its end.
        configuration.With("timesToRotate", 0.1f).With("curve", new Curve(new CurveKey(0.5f, 0), new CurveKey(1, 1)));
        for (var spin = 0; spin < 40; spin++)
        {
            wheel.StartSpin(-1);
            for (var frame = 0; frame < 500 && wheel.Stops.Count < spin + 2; frame++) _game.Step();
            Assert.Equal(67.5f, AngleOf(wheel.Stops[spin + 1]), 0.01f);
        }
        // Each jackpot needs at least three losses after it: 01115111 fits, 0115 breaks the
        // pattern. Only the last one may have fewer, as the spins end there.
        Assert.Matches("^(1*[^1]111){5,}1*([^1]1*)?$", string.Concat(wheel.Stops.Skip(1)));

        slices[1].ExceptionalReward = true;
        Assert.Throws<InvalidOperationException>(() => wheel.Initialize(0));

        float AngleOf(int slice) => wheel.WheelSlices[slice].Transform.WorldAngles.Z;
    }

    private sealed class WheelConfiguration : BaseWheelConfiguration<BaseWheelSliceConfiguration>;

    private sealed class Slice : BaseWheelSlice<BaseWheelSliceConfiguration>;

    private sealed class Wheel : BaseWheel<Slice, WheelConfiguration, BaseWheelSliceConfiguration>
    {
        public List<int> Stops { get; } = [];

        protected override void OnStoppedOnIndex(int index) => Stops.Add(index);
    }
}
