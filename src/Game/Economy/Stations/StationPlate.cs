using Farmstead.Levels;

namespace Farmstead.Economy;

/// <summary>What hangs above a station, with its level or price: whoever taps it means the station.</summary>
public sealed class StationPlate : Component, IClickComponent
{
    public void ProcessInputClick() => Object.GetAbove<StationContainer>()?.ProcessInputClick();
}
