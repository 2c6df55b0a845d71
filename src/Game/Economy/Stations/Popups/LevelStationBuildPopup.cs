using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.Economy;

/// <summary>A popup that sells a station which is not built yet.</summary>
public sealed class LevelStationBuildPopup : StationPopupBase
{
    /// <summary>How much room the side buttons take: from the side of the screen, and down from its upper edge.</summary>
    [Authored] private Vector2 _sideButtons;

    /// <summary>How much room the money and the goal take at the upper edge of the screen.</summary>
    [Authored] private float _upperBorder;

    /// <summary>How far a popup below the plot is from it: room for the arrow.</summary>
    [Authored] private float _plotDistance;

    /// <summary>Holds the arrow at its lower edge, and is turned over where the popup stands below the plot.</summary>
    [Authored] private Rectangle _pointer = null!;

    [Authored] private TextUniversal _stationName = null!;

    /// <summary>What one piece will bring.</summary>
    [Authored] private TextUniversal _income = null!;

    /// <summary>Says how much more or less the whole level earns with the station; there once another one is built.</summary>
    [Authored] private TextUniversal _gain = null!;

    /// <summary>{0} is how many times as much it is.</summary>
    [Authored(Text = true)] private string _gainFormat = "{0}";

    /// <summary>The same for a station whose first goods are no dearer than what guests would buy otherwise.</summary>
    [Authored(Text = true)] private string _lossFormat = "{0}";

    /// <summary>Says on which level the station begins, where that is not the first one.</summary>
    [Authored] private TextUniversal _begins = null!;

    /// <summary>{0} is the level.</summary>
    [Authored(Text = true)] private string _beginsFormat = "{0}";

    /// <summary>The popup hides none of the side buttons.</summary>
    protected override float SideBorder => FindHeight() + Size.Y > ScreenHeight - _sideButtons.Y ? _sideButtons.X : base.SideBorder;

    /// <summary>Whether the popup would hide the goal if it stood over its plot.</summary>
    private bool IsBelow => base.FindHeight() + Reach > ScreenHeight - _upperBorder;

    protected override float FindHeight() =>
        IsBelow ? ToRoot(new Vector3(Info!.Station.TapArea.Stall.Min, 0)).Y - _plotDistance - Reach : base.FindHeight();

    protected override void Place()
    {
        base.Place();
        if (Info is not null) _pointer.LocalScale = new Vector3(1, IsBelow ? -1 : 1, 1);
    }

    protected override void ApplyInfo()
    {
        base.ApplyInfo();
        _stationName.SetText(Info!.Station.StationConfig.Name, true);
        this.Follow(Info.Station.Worth.NextResultReward, ShowIncome);
        _begins.Object.Active = Info.Station.FirstLevel > 0;
        _begins.SetText(_beginsFormat, Info.Station.FirstLevel + 1);
        SetPrice(Info.Station.BuildPrice);
    }

    private void ShowIncome(double income)
    {
        _income.SetText(StringUtils.BigNumberToString(income), false);
        var (level, station) = (Info!.Station.Level, Info.Station);
        _gain.Object.Active = level.StationsController.BuiltCount > 0;
        var times = Math.Round(1 + level.Earnings.FindGain(station, station.FirstLevel), 1);
        _gain.SetText(times > 1 ? _gainFormat : _lossFormat, StringUtils.FloatingToString((float)times, 1));
    }

    protected override void SpendButtonOnOnSuccess()
    {
        Info!.Station.Upgrade(new StationUpgradeInfo(WithAnimation: true));
        ClosePopup();
    }
}
