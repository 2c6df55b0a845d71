/*
 * Runs the treasure hunts of a festival level, one after another. The entity extension creates the
 * gameplay extension, which takes its zones from the setup extension and waits for a station
 * before it lays out any hunts. From then on the activity timer ticks the scheduler, and each
 * request from it becomes a TreasureController. A completed hunt raises the saved count and
 * schedules the next one; a finished hunt is removed and disposed, which makes room for another.
 */
using Farmstead.Cameras;
using Farmstead.Core;
using Farmstead.Levels;

namespace Farmstead.Festival;

/// <summary>The places in the level where treasures can lie.</summary>
public sealed class FoundTreasuresSetupLevelExt : LocalLevelExt
{
    [Authored] private List<BoundsContainer> _spawnZones = [];

    public IReadOnlyList<BoundsContainer> SpawnZones => _spawnZones;

    public IReadOnlyList<BoundsContainer> ActiveZones { get; private set; } = [];

    public override IEnumerable<SceneObject> PlacesToPress => _spawnZones.Select(static zone => zone.Object);

    /// <summary>
    /// Taken once: a zone that is switched on or off later does not change the choice.
    /// </summary>
    protected override void InitializeImpl() => ActiveZones = [.. _spawnZones.Where(static zone => zone.Object.Active)];
}

public sealed class FoundTreasuresMiniGameEntityExt(FoundTreasuresMiniGameConfigExt configExt) : FestivalEntityAddLevelExt
{
    public FoundTreasuresMiniGameConfigExt ConfigExt => configExt;

    public FoundTreasureMiniGameSave Save => Entity.Manager.SaveData.FoundTreasureMiniGameSaves.ExtractValue(Entity.Id);

    protected override LocalLevelExt CreateLevelExt() => new FoundTreasuresGameplayLevelExt(this);
}

/// <summary>Lets treasure hunts begin, and says where their treasures lie.</summary>
public sealed class FoundTreasuresGameplayLevelExt : LocalLevelExt
{
    private readonly FollowPhase _beforeStation = new();
    private readonly List<TreasureController> _controllers = [];
    private readonly SpawnScheduler _scheduler;
    private FoundTreasuresSetupLevelExt? _setup;
    private BoundsContainer? _previousZone;

    /// <summary>The time for which hunts are laid out.</summary>
    private TimeSpan _duration;

    public FoundTreasuresGameplayLevelExt(FoundTreasuresMiniGameEntityExt entityExt)
    {
        EntityExt = entityExt;
        // Both rules are asked anew at each use. A hunt that falls due while another is in the
        // list stays scheduled, and a later tick starts it.
        _scheduler = new SpawnScheduler(ConfigExt.SchedulerConfig, () => _controllers.Count == 0, () => AvailableSpawnCount);
    }

    public event Action<TreasureController>? OnControllerCreated;

    public event Action<TreasureController>? OnControllerFinished;

    public FoundTreasuresMiniGameEntityExt EntityExt { get; }

    public FoundTreasuresMiniGameConfigExt ConfigExt => EntityExt.ConfigExt;

    /// <summary>The treasure hunts that go on in the level: one at most.</summary>
    public IReadOnlyList<TreasureController> Controllers => _controllers;

    private ActivateEntityExt Activity => EntityExt.Entity.ActivateExt;

    /// <summary>How many treasure hunts are still to come in this festival time.</summary>
    private int AvailableSpawnCount => ConfigExt.SchedulerConfig.SpawnWindows.Count - EntityExt.Save.CompleteCount;

    private float CurrentTime => (float)Activity.TimeFromStart.TotalSeconds;

    public override void StartLevel()
    {
        _setup = LocalLevel.Exts.GetExt<FoundTreasuresSetupLevelExt>();
        // Without a setup extension no hunt ever begins, so the methods that place treasures can
        // count on _setup.
        if (_setup is not null) _beforeStation.Follow(LocalLevel.HasAnyStation, WaitForStation);
    }

    public override void Update()
    {
        // Goes backwards because a hunt that finishes during its update is taken out of the list.
        for (var i = _controllers.Count - 1; i >= 0; i--) _controllers[i].Update();
    }

    /// <summary>The place for a treasure that is nearest to where the player looks.</summary>
    public Vector3 GetNearestZonePosition()
    {
        var view = LocalLevel.CameraController?.CurrentCamera?.Transform.Position ?? Vector3.Zero;
        // The zone is the nearest one, but the point within it is random.
        return GetPosition(_setup!.ActiveZones.MinBy(zone => DistanceTo(zone.Bounds, new Vector2(view.X, view.Y))));
    }

    /// <summary>Finds a place for the next treasure, other than the last one.</summary>
    public Vector3 GetRandomSpawnPosition() => GetPosition(
        _setup!.ActiveZones.Count > 1
            ? _setup.ActiveZones.GetRandomElement(_previousZone!)
            : _setup.ActiveZones.FirstOrDefault());

    protected override void DisposeImpl()
    {
        _beforeStation.StopFollowing();
        // A hunt cut short here is not counted as complete, so it is still available when the
        // level starts again.
        _scheduler.OnSpawnRequested -= SpawnSchedulerOnSpawnRequested;
        while (_controllers.Count > 0) Remove(_controllers[^1]);
    }

    /// <summary>
    /// Squared distance to the closest point of the area, 0 inside it. For an area from (0, 0) to
    /// (4, 4), the point (7, 8) is clamped to (4, 4) and gives 9 + 16 = 25.
    /// </summary>
    private static float DistanceTo(Area area, Vector2 point) =>
        Vector2.DistanceSquared(Vector2.Clamp(point, area.Min, area.Max), point);

    private void WaitForStation(bool hasStation)
    {
        if (!hasStation) return;
        // One station is enough. A second call would subscribe to the scheduler twice and create
        // two hunts for one request.
        _beforeStation.StopFollowing();
        InitializeFoundTreasures();
    }

    private void InitializeFoundTreasures()
    {
        _scheduler.OnSpawnRequested += SpawnSchedulerOnSpawnRequested;
        _duration = Activity.SaveDuration.Value;
        // A different start number means a new run of the festival. The count must be right before
        // ApplyFinishTimer, which keeps only as many windows as hunts are left.
        if (EntityExt.Save.StartsCount != Activity.SaveData.StartsCount) CountAnew();
        this.Hear(Activity.SaveData.FinishTime, FinishTimeOnValueChanged);
        ApplyFinishTimer();
        this.Follow(Activity.ActivityTimer, () => _scheduler.Tick(CurrentTime));
    }

    /// <summary>Lays out the treasure hunts anew: a player who buys time gets all hunts of that time.</summary>
    private void FinishTimeOnValueChanged()
    {
        // The very first festival waits for the player: it ends later then, and is no longer.
        var duration = Activity.SaveData.FinishTime.Value - Activity.SaveData.StartTime.Value;
        // If start and finish both move by 60 seconds, the length is the same and the layout
        // stays.
        if (duration == _duration) return;
        _duration = duration;
        CountAnew();
        ApplyFinishTimer();
    }

    private void CountAnew() =>
        (EntityExt.Save.StartsCount, EntityExt.Save.CompleteCount) = (Activity.SaveData.StartsCount, 0);

    /// <summary>
    /// Windows are laid from now on: at 300 seconds, one that opens after 50 opens at 350.
    /// </summary>
    private void ApplyFinishTimer() => _scheduler.Setup(CurrentTime, (float)Activity.ActivityTimer.Value.TotalSeconds);

    private void SpawnSchedulerOnSpawnRequested()
    {
        var hunt = new TreasureController(this);
        hunt.OnCompleted += ControllerOnCompleted;
        hunt.OnFinished += ControllerOnFinished;
        // Listed and heard before Initialize, which can already raise both events.
        _controllers.Add(hunt);
        hunt.Initialize();
        OnControllerCreated?.Invoke(hunt);
    }

    private void ControllerOnCompleted(TreasureController hunt)
    {
        EntityExt.Save.CompleteCount++;
        // Completed at 200 with a delay of 30 and a window from 150 to 400, the next hunt is due
        // between 230 and 400.
        _scheduler.TryScheduleNext(CurrentTime, applyMinDelay: true);
    }

    private void ControllerOnFinished(TreasureController hunt)
    {
        // Listeners get a disposed hunt: its treasures are gone, but its result can still be read.
        Remove(hunt);
        OnControllerFinished?.Invoke(hunt);
    }

    private void Remove(TreasureController hunt)
    {
        hunt.OnCompleted -= ControllerOnCompleted;
        hunt.OnFinished -= ControllerOnFinished;
        _controllers.Remove(hunt);
        hunt.Dispose();
    }

    private Vector3 GetPosition(BoundsContainer? zone)
    {
        // Remembered for the first treasure too, so that the second lies in another zone if there
        // are several.
        _previousZone = zone;
        if (zone is null)
        {
            Log.Error("FoundTreasuresGameplayLevelExt requires spawn zones");
            return Vector3.Zero;
        }
        var area = zone.Bounds;
        return new Vector3(Chance.Range(area.Min.X, area.Max.X), Chance.Range(area.Min.Y, area.Max.Y), 0);
    }
}
