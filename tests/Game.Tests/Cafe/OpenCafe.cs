using Farmstead.Cafe;
using Farmstead.Economy;
using Farmstead.Levels;

namespace Farmstead.Game.Tests.Cafe;

/// <summary>The first level of the real game, with as many stations and hands as a test asks for.</summary>
internal sealed class OpenCafe : IDisposable
{
    public const double Frame = 0.05;

    private readonly string? _folder;
    private readonly StartedGame _game;

    /// <param name="levelChanges">What the level is like besides, written as a variant of it.</param>
    public OpenCafe(int stations, int waiters = 0, int cooks = 0, string? levelChanges = null)
    {
        if (levelChanges is not null) _folder = WriteContent(levelChanges);
        _game = new StartedGame(contentFolder: _folder);
        _game.Host.Step(5);
        Level = LevelsManager.Instance.GetCurrentLevel<Level>()!;
        Level.OrdersController.OnOrderComplete += _ => GuestsServed++;
        for (var i = 0; i < stations; i++) Stations[i].Upgrade(new StationUpgradeInfo());
        Hire<WaitersContainer>(waiters);
        Hire<ChefsContainer>(cooks);
        _game.Host.Step(2);
        foreach (var station in Stations) station.BoxController.OpenAllBoxes();
        foreach (var staff in Level.Employees) staff.BoxController.OpenAllBoxes();
    }

    public TestHost Host => _game.Host;

    public Level Level { get; }

    public int GuestsServed { get; private set; }

    public IReadOnlyList<StationContainer> Stations => Level.StationsController.Stations;

    public DefaultCustomerContainer Guests => Find<DefaultCustomerContainer>();

    /// <summary>Everybody who is in the level now.</summary>
    public List<Character> Everybody => [.. Level.MainContainer!.CharactersEnumerable.Distinct()];

    public T Find<T>() where T : LevelCharactersContainer => Level.MainContainer!.ContainersEnumerable<T>().First();

    public void Step() => _game.Host.Step(1, Frame);

    public void Wait(double seconds)
    {
        for (var time = 0.0; time < seconds; time += Frame) Step();
    }

    public void Dispose()
    {
        _game.Dispose();
        if (_folder is not null) Directory.Delete(_folder, recursive: true);
    }

    private static string WriteContent(string levelChanges)
    {
        var folder = Directory.CreateTempSubdirectory("farmstead-cafe-").FullName;
        foreach (var file in Directory.EnumerateFiles(TestHost.GameContent, "*", SearchOption.AllDirectories))
        {
            var copy = Path.Combine(folder, Path.GetRelativePath(TestHost.GameContent, file));
            Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
            File.Copy(file, copy);
        }
        var level = Path.Combine(folder, "Resources", "Levels", "Meadow1.jsonc");
        File.Move(level, level.Replace("Meadow1", "Meadow1Plain", StringComparison.Ordinal));
        File.WriteAllText(level, $$"""{ "use": "@Levels/Meadow1Plain", "set": { {{levelChanges}} } }""");
        return folder;
    }

    private void Hire<T>(int count) where T : EmployeeContainer
    {
        for (var i = 0; i < count; i++) Find<T>().CreateEmployee();
    }
}
