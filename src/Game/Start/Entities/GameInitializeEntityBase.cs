using System.Globalization;
using Farmstead.Core;

namespace Farmstead.Start;

/// <summary>
/// One piece of work at the start of the game. It begins when the pieces that it waits for have ended; all others run beside it.
/// </summary>
public abstract class GameInitializeEntityBase : ConfigAsset, ISelfChecking, ICheckedAmongAll
{
    /// <summary>The share of the loading bar that this work fills, compared with the others.</summary>
    [Authored] public float Weight { get; private set; } = 1;

    /// <summary>How the statistics call the work; left out, the name follows from that of the asset.</summary>
    [Authored] private string _analyticsName = "";

    /// <summary>The work that must have ended before this begins.</summary>
    [Authored] private List<GameInitializeEntityBase> _awaitEntities = [];

    private Signal<bool>? _entityTask;
    private double _startLoadingTime;

    /// <summary>Raised once at the end of the work, then forgotten.</summary>
    public event Action<GameInitializeEntityBase>? OnLoaded;

    public string AnalyticsName => _analyticsName.Length > 0 ? _analyticsName : StringUtils.ToSnakeCase(Name);

    /// <summary>How many seconds the work took last time, without those in which it waited for others.</summary>
    public double LoadingTime { get; private set; }

    /// <summary>The name of the work in the log.</summary>
    public virtual string LoadingInfo => Name;

    /// <summary>Whether the game cannot be played without this work: when it fails, the game ends.</summary>
    protected virtual bool IsNeeded => false;

    /// <summary>Gets ready for another start: assets outlive scenes and restarts.</summary>
    public void Initialize() => _entityTask = new Signal<bool>();

    /// <summary>
    /// Waits for other work, then does its own. A failure is logged and counts as done: mostly the game starts all the same.
    /// </summary>
    public async Task TryLoad()
    {
        foreach (var entity in _awaitEntities)
        {
            if (entity._entityTask is { } task) await task;
            else Log.Warning($"{Name} does not wait for {entity.Name}, which was never started.");
        }
        _startLoadingTime = Clock.RealTime;
        try
        {
            await Load();
        }
        catch (Exception exception)
        {
            Log.Error(exception, $"Starting {LoadingInfo}");
            if (IsNeeded) Application.GiveUp();
        }
        FinishLoading();
    }

    public IEnumerable<string> FindMistakes()
    {
        if (WaitsFor(this, [])) yield return $"{Name} waits for itself, directly or through others.";
    }

    public IEnumerable<string> FindMistakes(IReadOnlyList<ConfigAsset> all)
    {
        foreach (var entity in _awaitEntities)
            if (!all.OfType<GameInitializeSettings>().Any(list => list.InitializeEntities.Contains(entity)))
                yield return $"{Name} waits for {entity.Name}, which is in no list of what is started.";
    }

    public override string ToString() =>
        string.Create(CultureInfo.InvariantCulture, $"{LoadingInfo}.\tWeight:{Weight}. Time: {LoadingTime:F5}");

    protected virtual Task Load() => Task.CompletedTask;

    private void FinishLoading()
    {
        LoadingTime = Clock.RealTime - _startLoadingTime;
        _entityTask!.Set(true);
        var listeners = OnLoaded;
        OnLoaded = null;
        Listeners.Tell(listeners, this, this);
    }

    private bool WaitsFor(GameInitializeEntityBase other, HashSet<GameInitializeEntityBase> seen) =>
        _awaitEntities.Exists(entity => entity == other || (seen.Add(entity) && entity.WaitsFor(other, seen)));
}

/// <summary>A group of services that start together.</summary>
public sealed class GameInitializeSettings : ConfigAsset
{
    [Authored] private List<GameInitializeEntityBase> _initializeEntities = [];

    public IReadOnlyList<GameInitializeEntityBase> InitializeEntities => _initializeEntities;
}
