using System.Globalization;
using Farmstead.Cafe;
using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.Economy;

/// <summary>A place of a station where a cook will work one day.</summary>
[Authored]
public sealed class StationPoint
{
    /// <summary>The point where the station's workplace stands.</summary>
    public Transform Point { get; set; } = null!;

    /// <summary>Where the cook stands.</summary>
    public Transform CookPoint { get; set; } = null!;

    /// <summary>Where guests cook for themselves.</summary>
    public SelfServeStationPoint? SelfServePoint { get; set; }

    /// <summary>Whether the figure that belongs to this point of the station is turned to the other side.</summary>
    public bool IsSkeletonInitialFlipX { get; set; }

    /// <summary>
    /// The template of the workplace at this point of the station, in place of the one that such stations use everywhere else.
    /// </summary>
    public StationEntity? OverrideEntityPrefab { get; set; }
}

/// <summary>The stall of a station, with the pictures of its table and its goods.</summary>
[Authored]
public sealed class StationTable
{
    /// <summary>The picture of what the station makes.</summary>
    [Authored] public Picture? ContentSprite { get; private set; }
    /// <summary>The stall, whose picture can be tapped.</summary>
    [Authored] public Picture? TableSprite { get; private set; }
}

/// <summary>What is written on the station itself.</summary>
[Authored]
public sealed class StationSign
{
    /// <summary>The smallest size of the price sign, as a share of that on a stall of full size.</summary>
    private const float SmallestPrice = 0.7f;

    /// <summary>
    /// The board above the stall. It does not shrink with the stall, so that small stalls can be read as well.
    /// </summary>
    [Authored] private StationPlate? _board;

    /// <summary>The price above the plot. On a small plot it shrinks only as far as it can still be read.</summary>
    [Authored] private StationPlate? _priceBoard;

    /// <summary>The text of the station's level, written on the stall.</summary>
    [Authored] private TextUniversal? _levelText;

    /// <summary>The text on the plot that tells what the station costs to build.</summary>
    [Authored] private TextUniversal? _priceText;

    /// <summary>The icon before the station's price, off where nothing has to be paid.</summary>
    [Authored] private SceneObject? _priceIcon;

    /// <summary>The mark beside the station's level when there is no higher one.</summary>
    [Authored] private SceneObject? _maxMark;

    /// <summary>The plate that hangs at the station now, with its level or price.</summary>
    public StationPlate? Plate => _board is { Object.ActiveInHierarchy: true } ? _board : _priceBoard;

    public void Fit(Transform station)
    {
        _board?.Transform.LocalScale = Vector3.One / station.LocalScale;
        _priceBoard?.Transform.LocalScale = Vector3.One * Math.Max(1, SmallestPrice / station.LocalScale.X);
    }

    public void Write(int level, double buildPrice, bool isMax)
    {
        if (_priceIcon is not null) _priceIcon.Active = buildPrice > 0;
        if (_maxMark is not null) _maxMark.Active = isMax;
        if (level >= 0) _levelText?.SetText((level + 1).ToString(CultureInfo.InvariantCulture), false);
        else if (buildPrice > 0) _priceText?.SetText(StringUtils.PriceToString(buildPrice), false);
        else _priceText?.SetText("price_free", true);
    }
}

/// <summary>The place of a guest who cooks at a station without a cook.</summary>
public sealed class SelfServeStationPoint : Component
{
    [Authored] public CustomerCounterPoint CounterPoint { get; private set; } = new();
}
