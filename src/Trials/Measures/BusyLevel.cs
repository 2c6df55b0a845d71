using Farmstead.Economy;
using Farmstead.Levels;
using Farmstead.Money;

namespace Farmstead.Trials;

/// <summary>The café on its busiest day: forty people order, cook, carry and pay, and coins come in every second.</summary>
[NeedsAsset(Locations)]
internal sealed class BusyLevel
{
    public const string Locations = "Levels/BusyDay/Locations";

    /// <summary>The level of each station; with it, every place to cook is there.</summary>
    public const int StationLevel = 20;

    private const double FrameSeconds = 1 / 20.0;
    private const int FramesBetweenCoins = 60;

    private readonly Level _level;
    private readonly Text? _coins = Scenes.Find("coins")?.GetFirstBelow<Text>();

    // The amounts of coins are prepared as texts, so that only the game's own work is counted.
    private readonly string[] _amounts =
        [.. Enumerable.Range(0, 100).Select(n => Invariant($"{n * 37 % 1000 / 100f:0.00}K"))];

    private int _frame;

    private BusyLevel(Level level)
    {
        _level = level;
        level.OrdersController.OnOrderComplete += _ => GuestsServed++;
    }

    public int GuestsServed { get; private set; }

    public int People => CountPeople(_level);

    /// <summary>
    /// Counts the people in a level. Groups of people are made of smaller groups that list the same people, so each counts
    /// once.
    /// </summary>
    public static int CountPeople(Level level) => level.MainContainer!.CharactersEnumerable.Distinct().Count();

    /// <summary>Puts the busy level in the place of the level that the game has begun with.</summary>
    /// <param name="step">Takes a frame of so many seconds.</param>
    public static BusyLevel Open(Action<double> step)
    {
        var save = new LevelSaveData();
        for (var i = 0; i < 3; i++) save.StationsSaveData.Stations[i] = new StationSaveData { StationLevel = StationLevel };
        var made = LocalGameManager.Instance.CreateCustomLevel(new LocalCreateLevelInfo
        {
            ProviderConfig = Content.Load<CommonLocationsSettings>(Locations)!,
            SaveData = save,
            Screen = LocalGameManager.Instance.CurrentScreen!,
            CurrencyHandler = CoinsCurrencyHandler.Instance,
        });
        while (!made.IsCompleted) step(FrameSeconds);
        made.GetAwaiter().GetResult();
        var level = Level.Current!;
        while (!level.LaunchController.IsComplete) step(FrameSeconds);
        // The tutorial ends, since nobody follows its hand while the speed of the game is measured.
        level.LocalProvider?.TutorialController?.DisposeTutorial();
        return new BusyLevel(level);
    }

    /// <summary>Waits until the music is computed. At real speed the music is ready long before anything is measured.</summary>
    public void AwaitMusic()
    {
        foreach (var clip in _level.LevelMusic?.Unit?.Clips ?? []) clip.GetSamples();
    }

    /// <summary>
    /// Lets coins come in on the busy day with which the game's speed is measured. To be called before each frame.
    /// </summary>
    public void Prepare()
    {
        if (++_frame % FramesBetweenCoins == 0 && _coins is not null)
            _coins.Value = _amounts[_frame / FramesBetweenCoins % _amounts.Length];
    }
}
