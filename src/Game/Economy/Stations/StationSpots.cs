using Farmstead.Core;
using Farmstead.Levels;
using Farmstead.Services;

namespace Farmstead.Economy;

/// <summary>The workplaces of a station, and how more of them arrive.</summary>
public sealed class StationSpots(StationContainer station, StationLook look, StationTapArea tapArea, ContentBoxController boxes)
{
    /// <summary>
    /// Seconds after which a box with another workplace opens by itself: guests wait for what will be made there.
    /// </summary>
    private const float Patience = 5;

    /// <summary>Seconds until the very first box opens by itself: with it the player learns to open boxes.</summary>
    private const float FirstPatience = 25;

    private readonly List<StationEntity> _entities = [];
    private readonly List<Routine> _openings = [];

    /// <summary>How many workplaces are won, but come only when their place is cleaned up.</summary>
    private int _awaited;

    /// <summary>Raised when there is a new workplace.</summary>
    public event Action<StationEntity>? OnCreated;

    /// <summary>Raised when the player has opened a box with one more.</summary>
    public event Action? OnUnpacked;

    public IReadOnlyList<StationEntity> Entities => _entities;

    /// <summary>How many workplaces there are, with those that wait in a box or for their place to be cleaned up.</summary>
    public int Count => _entities.Count + boxes.Count + _awaited;

    /// <summary>Where the next cook will work. Those who still wait in a delivered box keep theirs.</summary>
    public StationPoint NextPoint => station.Points.GetElementSafeByIndex(_entities.Count + boxes.Count, takeNearest: true);

    /// <summary>The station cannot be tapped until its first delivery is there.</summary>
    public bool IsClickBlocked { get; set; }

    /// <summary>The first workplace at which nobody works.</summary>
    public StationEntity? FindFree() => _entities.Find(static entity => entity.IsFree);

    /// <summary>
    /// At the start of a level, puts up all that grades have added so far. The last deliveries may still be closed.
    /// </summary>
    /// <param name="closed">How many deliveries the player had left closed.</param>
    public void Restore(IReadOnlyCollection<StationGrade> grades, int closed, WholeChange change)
    {
        var open = grades.Count(static grade => grade.ShouldAddEntity) - closed;
        foreach (var grade in grades)
        {
            if (grade.GarbageIndex >= 0) look.Restore(grade.GarbageIndex);
            if (!grade.ShouldAddEntity) continue;
            if (_entities.Count < open) Create(NextPoint, change);
            else Deliver();
        }
    }

    /// <summary>Lets what a grade adds arrive before the player's eyes.</summary>
    public void Arrive(StationGrade grade)
    {
        if (grade.GarbageIndex >= 0)
        {
            if (!grade.ShouldAddEntity)
            {
                look.CleanUp(grade.GarbageIndex, null);
                return;
            }
            IsClickBlocked = grade.IsBlockClick;
            _awaited++;
            look.CleanUp(grade.GarbageIndex, () =>
            {
                _awaited--;
                Deliver();
            });
        }
        else if (grade.ShouldAddEntity) Deliver();
    }

    public StationEntity Create(StationPoint point)
    {
        var change = new WholeChange();
        var entity = Create(point, change);
        change.Finish();
        return entity;
    }

    /// <summary>Passes a tap on the station on to all workplaces.</summary>
    public void Click()
    {
        foreach (var entity in _entities) entity.Click();
    }

    public void Dispose()
    {
        foreach (var opening in _openings) opening.Stop();
        _openings.Clear();
        boxes.Dispose();
        _awaited = 0;
        foreach (var entity in _entities) entity.Dispose();
        _entities.Clear();
    }

    private StationEntity Create(StationPoint point, WholeChange change)
    {
        var template = point.OverrideEntityPrefab ?? station.StationConfig.EntityPrefab
            ?? throw new InvalidOperationException(
                $"{station.StationConfig.AssetPath} needs an \"entityPrefab\": the place where a cook works.");
        var entity = template.Instantiate(point.Point.Position, point.Point.Rotation, point.Point.Object);
        entity.Initialize(station, station.StationConfig, point);
        _entities.Add(entity);
        tapArea.Cover(_entities);
        change.Add(() => OnCreated?.Invoke(entity));
        return entity;
    }

    /// <summary>Brings the next one in a box, which the player opens unless it has waited for too long.</summary>
    private void Deliver()
    {
        var point = NextPoint;
        Routine? opening = null;
        ContentBox? box = null;
        box = boxes.CreateBox(station.FindParcelPlace(), station.Level.SpawnObjectsRoot, () =>
        {
            opening!.Stop();
            _openings.Remove(opening);
            box!.ShowLater(Create(point));
            OnUnpacked?.Invoke();
        });
        var isFirst = !station.Level.HasAnyStation.Value && LevelsManager.Instance.MainProvider.Save.CompletedLevelsCount.Value == 0;
        opening = DelayManager.Instance.ExecuteInTime(isFirst ? FirstPatience : Patience, box.Open);
        _openings.Add(opening);
        IsClickBlocked = false;
    }
}
