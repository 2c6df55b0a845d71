namespace Farmstead.Levels;

/// <summary>One of the two levels between which the player travels.</summary>
public enum LocationInfoType
{
    None = 0,
    Current = 1,
    Next = 2,
}

/// <summary>A way from one level to another.</summary>
public readonly record struct LocationTransferInfo(
    CommonLevelInfo CurrentLevelInfo,
    CommonLocationInfo CurrentLocationInfo,
    CommonLevelInfo NextLevelInfo,
    CommonLocationInfo NextLocationInfo,
    LocationChangeType ChangeType,
    TransitionType TransitionType)
{
    public (CommonLevelInfo Level, CommonLocationInfo Location) GetData(LocationInfoType type) =>
        type == LocationInfoType.Next ? (NextLevelInfo, NextLocationInfo) : (CurrentLevelInfo, CurrentLocationInfo);
}
