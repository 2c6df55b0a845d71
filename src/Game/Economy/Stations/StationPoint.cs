namespace Farmstead.Economy;

/// <summary>A place of a station where a cook will work one day.</summary>
[Authored]
public sealed class StationPoint
{
    /// <summary>Where the spot stands.</summary>
    public Transform Point { get; set; } = null!;

    /// <summary>Where the cook stands.</summary>
    public Transform CookPoint { get; set; } = null!;

    /// <summary>Turns the figure of the spot to the other side.</summary>
    public bool IsSkeletonInitialFlipX { get; set; }

    /// <summary>Stands here in place of what the station's kind has everywhere else.</summary>
    public StationEntity? OverrideEntityPrefab { get; set; }
}

/// <summary>The stall itself.</summary>
[Authored]
public sealed class StationTable
{
    [Authored] private Picture? _contentSprite;
    [Authored] private Picture? _tableSprite;

    /// <summary>Shows what the station makes.</summary>
    public Picture? ContentSprite => _contentSprite;

    /// <summary>The stall, whose picture can be tapped.</summary>
    public Picture? TableSprite => _tableSprite;
}
