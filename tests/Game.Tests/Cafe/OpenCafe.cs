/*
 * Starts the real game on the Meadow1 level and brings it to a state a test can use: stations
 * built, staff hired, parcels opened. The constructor does all of this by stepping the game's
 * host, so a test has a running level as soon as it holds an instance. Afterwards the test drives
 * time itself in frames of 0.05 seconds through Step, StepUntil and Wait. Disposing ends the game
 * and removes the changed content, if there was any.
 */
using System.Runtime.CompilerServices;
using Farmstead.Cafe;
using Farmstead.Economy;
using Farmstead.Levels;

namespace Farmstead.Game.Tests.Cafe;

/// <summary>The first level of the real game, with as many stations and hands as a test asks for.</summary>
internal sealed class OpenCafe : IDisposable
{
    public const double Frame = 0.05;

    private readonly TestFolder? _content;
    private readonly StartedGame _game;

    /// <param name="levelChanges">What the level is like besides, written as a variant of it.</param>
    public OpenCafe(int stations, int waiters = 0, int cooks = 0, string? levelChanges = null)
    {
        // The changed level must be on disk before the game starts, since the game is given that
        // folder when it is created.
        if (levelChanges is not null) _content = WriteContent(levelChanges);
        _game = new StartedGame(contentFolder: _content?.Path);
        _game.Host.Step(5);
        Level = Player.Level;
        // Counting begins here, so an order completed during the first five steps is not included.
        Level.OrdersController.OnOrderComplete += _ => GuestsServed++;
        for (var i = 0; i < stations; i++) Stations[i].Upgrade(new StationUpgradeInfo());
        Hire<WaitersContainer>(waiters);
        Hire<ChefsContainer>(cooks);
        _game.Host.Step(2);
        // People who are hired arrive in parcels and do not count as staff until these are opened.
        foreach (var station in Stations) station.BoxController.OpenAllBoxes();
        foreach (var staff in Level.Employees) staff.BoxController.OpenAllBoxes();
    }

    public TestHost Host => _game.Host;

    public Hand Hand => _game.Hand;

    public Level Level { get; }

    public int GuestsServed { get; private set; }

    public IReadOnlyList<StationContainer> Stations => Level.StationsController.Stations;

    public DefaultCustomerContainer Guests => Find<DefaultCustomerContainer>();

    /// <summary>Everybody who is in the level now.</summary>
    public List<Character> Everybody => [.. Level.MainContainer!.CharactersEnumerable.Distinct()];

    /// <summary>
    /// Throws when the level has no container of this kind.
    /// </summary>
    public T Find<T>() where T : LevelCharactersContainer => Level.MainContainer!.ContainersEnumerable<T>().First();

    public void Step() => _game.Host.Step(1, Frame);

    /// <summary>
    /// The text of the condition is filled in by the compiler and handed on as the description of
    /// what was awaited.
    /// </summary>
    public void StepUntil(Func<bool> condition, [CallerArgumentExpression(nameof(condition))] string what = "") =>
        _game.Host.StepUntil(condition, Frame, what);

    public void Wait(double seconds)
    {
        // Time runs in whole frames, and rounding can add one: ten times 0.05 adds up to slightly
        // less than 0.5, so Wait(0.5) takes 11 steps.
        for (var time = 0.0; time < seconds; time += Frame) Step();
    }

    public void LeaveFor(string time) => _game.LeaveFor(time);

    public void Dispose()
    {
        // The game goes first, because it was started on the folder that is removed next.
        _game.Dispose();
        _content?.Dispose();
    }

    private static TestFolder WriteContent(string levelChanges)
    {
        var content = new TestFolder();
        content.CopyGameContent();
        const string Level = "Resources/Levels/Meadow1.jsonc";
        File.Move(content.PathOf(Level), content.PathOf("Resources/Levels/Meadow1Plain.jsonc"));
        // The new file takes the path of the level and builds on the moved one. The changes stand
        // between the braces of "set", so they are written as its members, without braces of their
        // own.
        content.Write(Level, $$"""{ "use": "@Levels/Meadow1Plain", "set": { {{levelChanges}} } }""");
        return content;
    }

    private void Hire<T>(int count) where T : EmployeeContainer
    {
        for (var i = 0; i < count; i++) Find<T>().CreateEmployee();
    }
}
