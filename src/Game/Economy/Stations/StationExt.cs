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

/// <summary>Lives with one station.</summary>
public abstract class StationExt
{
    public StationContainer Station { get; private set; } = null!;

    public void Create(StationContainer station)
    {
        Station = station;
        CreateImpl();
    }

    public void Initialize() => InitializeImpl();

    public void Dispose() => DisposeImpl();

    protected virtual void CreateImpl() { }

    protected virtual void InitializeImpl() { }

    protected virtual void DisposeImpl() { }
}

/// <summary>Does something when the player has built the station.</summary>
public interface ISuccessOpenExt
{
    void SuccessOpenStation();
}
