using Farmstead.Life;
using Farmstead.Rewards;

namespace Farmstead.Economy;

// Where people work, what is delivered for them, and what of all that can be tapped.
public sealed partial class StationContainer
{
    private Area _defaultBounds;
    private ClickTween? _clickTween;
    private bool _isClickBlocked;

    /// <summary>What the stall covers of the level.</summary>
    public Area StallArea => _defaultBounds;

    /// <summary>The first spot at which nobody works.</summary>
    public StationEntity? GetFreeStation()
    {
        foreach (var entity in _entities)
            if (entity.IsFree) return entity;
        return null;
    }

    /// <summary>Adds a spot at the next free point.</summary>
    public StationEntity CreateStation() => CreateStation(CurrentPoint);

    public StationEntity CreateStation(StationPoint point)
    {
        var template = point.OverrideEntityPrefab ?? _config.EntityPrefab
            ?? throw new InvalidOperationException($"{_config.AssetPath} needs an \"entityPrefab\": the place where a cook works.");
        var entity = template.Instantiate(point.Point.Position, point.Point.Rotation, point.Point.Object);
        entity.Initialize(this, _config, point);
        _entities.Add(entity);
        RefreshCollider();
        OnCreateEntity?.Invoke(entity);
        StationListener.RefreshStation();
        return entity;
    }

    /// <summary>How many pieces the next guest orders. A young station is not asked for many.</summary>
    public int GenerateOrderAmount() =>
        Math.Min(_orderAmount.RandomValue, Math.Max(_orderAmount.Min, (CurrentGrade.Value?.Index ?? -1) + 1));

    public void ProcessInputClick()
    {
        if (_isClickBlocked) return;
        _clickTween?.Play();
        foreach (var entity in _entities) entity.Click();
        OnStationClick?.Invoke(this);
    }

    public void ResetBlockClick() => _isClickBlocked = false;

    /// <summary>A spot arrives in a box that the player opens.</summary>
    private void Deliver()
    {
        var point = CurrentPoint;
        _boxController.CreateBox(point.Point.Position + _boxPositionOffset, Level.SpawnObjectsRoot, () => Unpack(point));
        ResetBlockClick();
    }

    private void Unpack(StationPoint point)
    {
        CreateStation(point);
        if (_spotAnimation is null) return;
        // Over the middle of the stall: at its end the words would leave the screen.
        var place = new Vector3(_defaultBounds.Center, Transform.Position.Z);
        LocalUtils.PlayLocalAnimatedNumber(_spotAnimation, place, GameContainer.Instance.DefaultUiSpawnObjectsRoot)
            .SetResultText(_entities.Count == 1 ? _firstSpotText : _spotText);
    }

    private void CreateBounds()
    {
        var size = new Vector2(_defaultBoundsSizeOffset.X, _defaultBoundsSizeOffset.Y);
        var table = _table.TableSprite?.WorldBounds ?? new Area(new Vector2(Transform.Position.X, Transform.Position.Y), Vector2.Zero);
        _defaultBounds = new Area(table.Min - size / 2, table.Size + size);
    }

    /// <summary>The stall and all its spots can be tapped.</summary>
    private void RefreshCollider()
    {
        var (min, max) = (_defaultBounds.Min, _defaultBounds.Max);
        foreach (var entity in _entities)
            (min, max) = (Vector2.Min(min, entity.Bounds.Min), Vector2.Max(max, entity.Bounds.Max));
        var lower = Transform.PointToLocal(new Vector3(min, Transform.Position.Z));
        var upper = Transform.PointToLocal(new Vector3(max, Transform.Position.Z));
        _collider.Offset = new Vector2(lower.X + upper.X, lower.Y + upper.Y) / 2;
        _collider.Size = Vector2.Abs(new Vector2(upper.X - lower.X, upper.Y - lower.Y));
    }
}
