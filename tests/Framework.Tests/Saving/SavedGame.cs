using System.Text.Json.Serialization;
using Farmstead.Saving;

namespace Farmstead.Framework.Tests.Saving;

/// <summary>A record of what was paid.</summary>
[SaveName("Farm.Purse")]
internal sealed class Purse : StovanicSaveData
{
    [StovanicSave] public int Money { get; set; } = 100;
}

/// <summary>A record of what was bought.</summary>
[SaveName("Barn")]
internal sealed class Barn : StovanicSaveData
{
    [StovanicSave] public List<string> Stations { get; private set; } = [];
}

/// <summary>Writes down what the store asks of it.</summary>
[SaveName("Diary")]
internal sealed class Diary : StovanicSaveData
{
    [JsonIgnore] public List<string> Lines { get; } = [];

    protected override int CurrentVersion => 2;

    public override void LoadFinish() => Lines.Add("loaded");

    public override void Create() => Lines.Add("created");

    public override void SaveMigrate() => Lines.Add("migrated");

    public override void ProcessApplicationUpdate(AppVersion old, AppVersion next) => Lines.Add($"from game {old}");

    protected override void ProcessLocalUpdate(int oldVersion, int newVersion) =>
        Lines.Add($"from form {oldVersion} to {newVersion}");
}

/// <summary>A running game that has loaded what its player owns.</summary>
internal sealed class SavedGame : IDisposable
{
    private readonly TestHost _game;

    /// <param name="prepare">Runs before anything is loaded.</param>
    public SavedGame(IDisk disk, Action<TestHost>? prepare = null)
    {
        _game = new TestHost(disk: disk);
        prepare?.Invoke(_game);
        _game.LoadSaves();
    }

    public StovanicSave Store => StovanicSave.Instance;

    public Purse Purse => Store.GetData<Purse>()!;

    public Barn Barn => Store.GetData<Barn>()!;

    public static string Look(IDisk disk)
    {
        using var game = new SavedGame(disk);
        return game.ToString();
    }

    public override string ToString() => $"{Purse.Money} {string.Join('+', Barn.Stations)}";

    public void Buy(string station, int price)
    {
        Purse.Money -= price;
        Barn.Stations.Add(station);
    }

    public void Play(int seconds) => _game.Step(seconds, 1);

    public void Wait(Task task) => _game.Wait(task);

    /// <summary>Closes the game as its window does.</summary>
    public void Close()
    {
        _game.Host.Application.Quit();
        Dispose();
    }

    /// <summary>Closes a game that had something to complain about.</summary>
    public string CloseWithErrors()
    {
        _game.Host.Application.Quit();
        _game.Host.Dispose();
        var errors = string.Join('\n', _game.TakeErrors());
        Dispose();
        return errors;
    }

    /// <summary>Ends without a last save.</summary>
    public void Dispose() => _game.Dispose();
}
