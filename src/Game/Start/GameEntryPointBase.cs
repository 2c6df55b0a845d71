using System.Globalization;
using System.Text;
using Farmstead.Core;
using Farmstead.Outside;
using Farmstead.Services;
using Keys = Farmstead.Outside.AnalyticsKeys.Loading;

namespace Farmstead.Start;

/// <summary>Runs the work that a scene needs before it can be played, and reports each piece that has ended.</summary>
public abstract class GameEntryPointBase<T> : SingletonComponent<T> where T : GameEntryPointBase<T>, new()
{
    public const string Tag = "GameLoading: ";
    public const string FirstStartKey = "is_first_start";

    private static readonly PerHost<StepCounter> Counter = new();

    /// <summary>Whether the log tells how long all work at the start took.</summary>
    [Authored] private bool _isLogAvailable;
    [Authored] private List<GameInitializeSettings> _initializeSettings = [];

    private readonly StringBuilder _loadingData = new();
    private readonly List<GameInitializeEntityBase> _initializeEntities = [];
    private Action<GameInitializeEntityBase>? _finishInitializeEntityCallback;
    private int _awaitEntities;
    private double _startLoadingTime;

    /// <summary>Raised once when all work at the start has ended, then forgotten.</summary>
    public event Action? OnLoadedEvent;

    /// <summary>How many steps of the game's start were reported as done.</summary>
    public static int LoadStepIndex
    {
        get => Counter.Value.Index;
        protected set => Counter.Value.Index = value;
    }

    /// <summary>Whether the player has never come so far that the game was playable.</summary>
    public static bool IsFirstStart
    {
        get => CustomPrefs.Bool.ReadValue(FirstStartKey, true);
        set => CustomPrefs.Bool.WriteValue(FirstStartKey, value);
    }

    /// <summary>The services that are started when the game loads.</summary>
    public virtual IReadOnlyList<GameInitializeSettings> InitializeSettings => _initializeSettings;

    /// <summary>The share of the loading bar for all services together.</summary>
    public float LoadingWeight { get; private set; }

    /// <summary>Seconds that had passed before the work at the start of the game began.</summary>
    public double LoadingTimeOffset { get; set; }

    public override void Initialize()
    {
        foreach (var settings in InitializeSettings) _initializeEntities.AddRange(settings.InitializeEntities);
        LoadingWeight = _initializeEntities.Sum(e => e.Weight);
    }

    /// <summary>
    /// Starts every piece of work that belongs to the game's start. Some of it waits for other pieces to end first.
    /// </summary>
    public void StartLoading(Action<GameInitializeEntityBase>? finishEntityCallback)
    {
        _finishInitializeEntityCallback = finishEntityCallback;
        _awaitEntities = _initializeEntities.Count;
        _startLoadingTime = Clock.RealTime;
        if (_awaitEntities == 0) FinishLoadEntities();
        foreach (var entity in _initializeEntities) entity.Initialize();
        foreach (var entity in _initializeEntities)
        {
            entity.OnLoaded += EntityOnLoaded;
            entity.TryLoad().Forget();
        }
    }

    /// <summary>
    /// Adds a line to the log's report about the loading of the game, or puts a text at a given index of the report.
    /// </summary>
    public void AddLoadingData(string text, int index = -1)
    {
        if (index < 0) _loadingData.AppendLine(text);
        else _loadingData.Insert(index, text);
    }

    public bool HasInitializeEntity<TEntity>(string key) where TEntity : GameInitializeEntityBase =>
        InitializeSettings.SelectMany(s => s.InitializeEntities)
            .Any(e => e is TEntity && e.LoadingInfo.Contains(key, StringComparison.Ordinal));

    protected virtual void FinishLoadEntities()
    {
        // The callback for finished loading steps is forgotten: its loading scene need not live as long as the game.
        _finishInitializeEntityCallback = null;
        var listeners = OnLoadedEvent;
        OnLoadedEvent = null;
        Listeners.Tell(listeners, this);
    }

    protected void TryAddLoadingData(string text)
    {
        if (_isLogAvailable) AddLoadingData(text);
    }

    private void EntityOnLoaded(GameInitializeEntityBase entity)
    {
        _finishInitializeEntityCallback?.Invoke(entity);
        _awaitEntities--;
        Report(entity);
        if (_awaitEntities > 0) return;
        WriteLog();
        FinishLoadEntities();
    }

    private void Report(GameInitializeEntityBase entity)
    {
        TryAddLoadingData(entity.ToString());
        LoadStepIndex++;
        var parameters = new Dictionary<string, object>
        {
            [Keys.StepNameParam] = string.Create(CultureInfo.InvariantCulture, $"{LoadStepIndex:00}_{entity.AnalyticsName}"),
            [Keys.FirstStartParam] = IsFirstStart,
        };
        AnalyticsManager.SendWhenActiveEvent(Keys.EventName, parameters, forceSend: true);
    }

    private void WriteLog()
    {
        if (!_isLogAvailable) return;
        var seconds = Clock.RealTime - _startLoadingTime + LoadingTimeOffset;
        AddLoadingData(string.Create(CultureInfo.InvariantCulture, $"Game Loaded. Time:{seconds:0.###}\n"), 0);
        Log.Info(Tag + _loadingData);
    }

    private sealed class StepCounter
    {
        public int Index { get; set; }
    }
}
