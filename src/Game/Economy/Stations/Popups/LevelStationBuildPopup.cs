namespace Farmstead.Economy;

/// <summary>A popup that sells a station which is not built yet.</summary>
public sealed class LevelStationBuildPopup : StationPopupBase
{
    protected override void ApplyInfo()
    {
        base.ApplyInfo();
        SetPrice(Info!.Station.BuildPrice);
    }

    protected override void SpendButtonOnOnSuccess()
    {
        Info!.Station.Upgrade(new StationUpgradeInfo(WithAnimation: true));
        ClosePopup();
    }
}
