using Farmstead.Core;
using Farmstead.Economy;
using Farmstead.Levels;

namespace Farmstead.Cafe;

/// <summary>A thing on the counter. One that a stall of the level sells appears with the stall.</summary>
public sealed class GoodsOnCounter : LevelControllerMB
{
    [Authored] private Picture _thing = null!;

    private StationContainer? _station;

    protected override void InitializeImpl()
    {
        _station = Level.StationsController.Stations.FirstOrDefault(
            station => _thing.Sprite == station.StationConfig.CounterSprite || _thing.Sprite == station.StationConfig.OrderSprite);
        if (_station is null) return;
        _station.OnStateChanged += OnStateChanged;
        this.AtEnd(() => _station.OnStateChanged -= OnStateChanged);
        Show(_station.State);
    }

    protected override void DisposeImpl() => _station = null;

    private void OnStateChanged(StationContainer station, StationState last, StationState state) => Show(state);

    private void Show(StationState state) => _thing.Object.Active = state >= StationState.Default;
}
