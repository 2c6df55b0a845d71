/*
 * Opens the game's current level with a chosen number of working stations, waiters and cooks, for
 * tests that watch guests being served. The constructor steps the game until the level is there,
 * upgrades and hires, steps again and then opens all boxes. Tests then advance time with Step or
 * Wait.
 */
using Farmstead.Economy;
using Farmstead.Game.Tests.App;
using Farmstead.Levels;
using Farmstead.Service;

namespace Farmstead.Game.Tests.Service;

/// <summary>The first level of the real game, with as many stations and hands as a test asks for.</summary>
internal sealed class OpenCafe : IDisposable
{
    public const double Frame = 0.05;

    private readonly StartedGame _game = new();

    public OpenCafe(int stations, int waiters = 0, int cooks = 0)
    {
        _game.Host.Step(5);
        Level = LevelsManager.Instance.GetCurrentLevel<Level>()!;
        // One upgrade for each station, from the first on. Asking for more stations than the level
        // has fails at the index.
        for (var i = 0; i < stations; i++) Stations[i].Upgrade(new StationUpgradeInfo());
        Hire<WaitersContainer>(waiters);
        Hire<ChefsContainer>(cooks);
        _game.Host.Step(2);
        foreach (var station in Stations) station.BoxController.OpenAllBoxes();
        foreach (var staff in Level.Employees) staff.BoxController.OpenAllBoxes();
    }

    public Level Level { get; }

    public IReadOnlyList<StationContainer> Stations => Level.StationsController.Stations;

    public DefaultCustomerContainer Guests => Find<DefaultCustomerContainer>();

    /// <summary>Everybody who is in the level now.</summary>
    public List<Character> Everybody => [.. Level.MainContainer!.CharactersEnumerable.Distinct()];

    /// <summary>
    /// Throws when the level has no container of this type.
    /// </summary>
    public T Find<T>() where T : LevelCharactersContainer => Level.MainContainer!.ContainersEnumerable<T>().First();

    public void Step() => _game.Host.Step(1, Frame);

    public void Wait(double seconds)
    {
        // Time moves in whole frames and is rounded up: 0.12 seconds take three steps of 0.05.
        for (var time = 0.0; time < seconds; time += Frame) Step();
    }

    public void Dispose() => _game.Dispose();

    private void Hire<T>(int count) where T : EmployeeContainer
    {
        for (var i = 0; i < count; i++) Find<T>().CreateEmployee();
    }
}
