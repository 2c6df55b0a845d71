using Farmstead.Money;
using Farmstead.Outside;

namespace Farmstead.Desktop.Tests.Playing;

/// <summary>The real game, played by the automatic player as fast as it goes.</summary>
[Collection(RunningGame.Name)]
public sealed class TenMinutesTests : IDisposable
{
    private const double Frame = 1 / 20.0;

    private readonly TestFolder _folder = new();
    private readonly SteppedTime _calendar = new(new DateTimeOffset(2026, 5, 4, 10, 0, 0, TimeSpan.Zero));
    private readonly List<string> _errors = [];
    private readonly Ledger _ledger = new();

    public TenMinutesTests() => Log.ErrorReported += _errors.Add;

    public void Dispose()
    {
        Log.ErrorReported -= _errors.Add;
        _folder.Dispose();
    }

    /// <summary>
    /// The ten minutes are played once without a break, and once with the game closed and opened again in the middle.
    /// </summary>
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void GuestsAreServedMoneyAddsUpAndNothingIsLost(int sittings)
    {
        var watch = new Watch();
        string? left = null;
        for (var i = 0; i < sittings; i++)
        {
            using var game = Open();
            if (left is not null) Assert.Equal(left, Describe());
            for (var time = 0.0; time < 600.0 / sittings; time += Frame)
            {
                game.Step(Frame);
                watch.Look();
            }
            left = Describe();
            game.Host.Application.Quit();
        }

        Assert.Empty(_errors);
        Assert.Empty(watch.Complaints);
        Assert.InRange(watch.GuestsServed, 60, int.MaxValue);
    }

    private SteppedGame Open()
    {
        var game = new SteppedGame(CommandLine.Parse(["pace", "--seed", "1"]), _folder.Path, _calendar) { Player = new AutomaticPlayer() };
        OutsideServices.Current.Analytics.Add(_ledger);
        for (var time = 0.0; !GameStart.IsPlayable; time += Frame)
        {
            Assert.True(time < 60, "The game did not start.");
            game.Step(Frame);
        }
        return game;
    }

    /// <summary>What the player owns, and that the books say the same.</summary>
    private string Describe()
    {
        Assert.Equal(_ledger.Balance("coins"), LevelCurrencyHandler.Instance.Balance);
        Assert.Equal(_ledger.Balance("gems"), PremiumMoneyHandler.Instance.Balance);
        return Belongings.Describe();
    }
}
