using Farmstead.Levels;

namespace Farmstead.Economy;

/// <summary>What hangs above a station, with its level or price: whoever taps it means the station.</summary>
public sealed class StationPlate : Component, IClickComponent
{
    /// <summary>How far a station's plate reaches to each side, and up and down.</summary>
    private static readonly Vector2 HalfSize = new(1, 0.36f);

    /// <summary>The part of the level that the plate covers.</summary>
    public Area Area => new(new Vector2(Transform.Position.X, Transform.Position.Y) - HalfSize, 2 * HalfSize);

    public bool TakesTaps => Station is { TakesTaps: true };

    public Transform? Answering => Station?.Answering;

    private StationContainer? Station => Object.GetAbove<StationContainer>();

    public void ProcessInputClick() => Station?.ProcessInputClick();
}
