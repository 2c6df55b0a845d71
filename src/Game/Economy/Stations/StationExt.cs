using Farmstead.Core;

namespace Farmstead.Economy;

/// <summary>An addition that only some stations of a level have, as the level's content describes it.</summary>
[Authored]
public abstract class StationConfigExt;

/// <summary>An addition to a station's settings that makes a part which works for as long as the station is there.</summary>
public interface ICreateExt
{
    /// <summary>Makes the part that adds something to one station, a new one with each call.</summary>
    StationExt CreateExt { get; }
}

/// <summary>A part with behaviour of its own that belongs to one station, and lives as long as the station.</summary>
public abstract class StationExt : OwnedPart<StationContainer>
{
    public StationContainer Station => Owner;
}

/// <summary>An extension that does something when the player has built the station.</summary>
public interface ISuccessOpenExt
{
    void SuccessOpenStation();
}
