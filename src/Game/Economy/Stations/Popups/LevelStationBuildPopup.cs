using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.Economy;

/// <summary>A popup that sells a station which is not built yet.</summary>
public sealed class LevelStationBuildPopup : StationPopupBase
{
    /// <summary>How much room the side buttons take: from the side of the screen, and down from its upper edge.</summary>
    [Authored] private Vector2 _sideButtons;

    [Authored] private TextUniversal _stationName = null!;

    /// <summary>What one piece will bring.</summary>
    [Authored] private TextUniversal _income = null!;

    /// <summary>The popup hides none of the side buttons.</summary>
    protected override float SideBorder => FindHeight() + Size.Y > ScreenHeight - _sideButtons.Y ? _sideButtons.X : base.SideBorder;

    protected override void ApplyInfo()
    {
        base.ApplyInfo();
        _stationName.SetText(Info!.Station.StationConfig.Name, true);
        this.Follow(Info.Station.Worth.NextResultReward, income => _income.SetText(StringUtils.BigNumberToString(income), false));
        SetPrice(Info.Station.BuildPrice);
    }

    protected override void SpendButtonOnOnSuccess()
    {
        Info!.Station.Upgrade(new StationUpgradeInfo(WithAnimation: true));
        ClosePopup();
    }
}
