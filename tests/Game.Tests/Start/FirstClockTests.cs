using Farmstead.Services;

namespace Farmstead.Game.Tests.Start;

[Collection(RunningGame.Name)]
public sealed class FirstClockTests
{
    /// <summary>Somebody asks for the time before the farm is saved for the first time. West of Greenwich, the year 1 has no dawn.</summary>
    [Fact]
    public void ANewFarmBeginsInTheYearOfAClockThatHasLostTheTime()
    {
        using var game = new StartedGame(later: TimeSpan.FromDays(-20_000), zone: -5);
        Assert.Equal(Clock.UtcNow, CommonDateManager.Instance.Now, TimeSpan.FromSeconds(1));
    }
}
