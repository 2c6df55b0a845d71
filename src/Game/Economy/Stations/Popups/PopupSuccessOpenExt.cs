using Farmstead.Core;
using Farmstead.Levels;
using Farmstead.Offers;
using Farmstead.Rewards;
using Farmstead.Start;
using Farmstead.Ui;

namespace Farmstead.Economy;

/// <summary>Congratulates on the station when the player has built it, with a gift.</summary>
public sealed class PopupSuccessOpenConfigExt : StationConfigExt, ICreateExt
{
    /// <summary>
    /// The gift for a new station. Money of the level in it is always half the price of the station, whatever amount stands
    /// here.
    /// </summary>
    [Authored] public List<CommonRewardEntity> Rewards { get; private set; } = [];

    /// <summary>
    /// The advert break for players who do without the larger gift for a new station; left out, there is none.
    /// </summary>
    [Authored] public InterstitialBreakConfig? Interstitial { get; private set; }

    /// <summary>Congratulates on a new station; left out, the level's own popup does.</summary>
    [Authored, ResourceLink(typeof(SuccessOpenPopup))] public ResourceAssetLink Popup { get; private set; } = new();

    public StationExt CreateExt => new PopupSuccessOpenExt(this);
}

/// <summary>Lets the popup that congratulates on a station wait for its turn.</summary>
public sealed class PopupSuccessOpenExt(PopupSuccessOpenConfigExt config) : StationExt, ISuccessOpenExt
{
    public void SuccessOpenStation()
    {
        Station.SaveData.HasOpeningGift = true;
        // First one sees the new stall spring up, and opens what was delivered.
        LocalGameManager.Instance.GameSequential.AddInCalm(new PopupSequentialExec(Show));
    }

    /// <summary>
    /// A player who left the game before the congratulation on a station came, or without an answer to it, finds it again.
    /// </summary>
    protected override void InitializeImpl()
    {
        if (Station.SaveData.HasOpeningGift) LocalGameManager.Instance.GameSequential.Add(new PopupSequentialExec(Show));
    }

    /// <summary>The player may have gone on to another level before its turn came.</summary>
    private PopupBase? Show() => !Station.Exists() || !Station.SaveData.HasOpeningGift
        ? null : ScreensManager.Instance.ShowPopup<SuccessOpenPopup>(
        config.Popup.IsEmpty ? Station.Level.StationsController.SuccessOpenPopup : config.Popup,
        new SuccessOpenPopupShowInfo { StationContainer = Station, PopupSuccessOpenConfigExt = config });
}
