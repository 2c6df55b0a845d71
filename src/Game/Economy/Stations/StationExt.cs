using Farmstead.Core;

namespace Farmstead.Economy;

/// <summary>What a level's station has beyond the others, as it is written.</summary>
[Authored]
public abstract class StationConfigExt;

/// <summary>Brings something that lives with the station.</summary>
public interface ICreateExt
{
    /// <summary>A new one with each call.</summary>
    StationExt CreateExt { get; }
}

/// <summary>A part that lives with one station.</summary>
public abstract class StationExt : OwnedPart<StationContainer>
{
    public StationContainer Station => Owner;
}

/// <summary>An extension that does something when the player has built the station.</summary>
public interface ISuccessOpenExt
{
    void SuccessOpenStation();
}
