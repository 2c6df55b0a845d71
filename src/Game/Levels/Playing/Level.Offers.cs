using Farmstead.Economy;

namespace Farmstead.Levels;

public sealed partial class Level
{
    /// <summary>What the level earns in a minute while the game is closed.</summary>
    public double OfflineIncomeInMinute => _stationsController.IncomeInMinute * ProfitService.Instance.OfflineIncome.Value;

    public bool IsTravelling => !IsSaveAvailable || IsWelcome.Value;

    /// <summary>A visitor has made an offer.</summary>
    public void ShowLimitedOffer(string key) => SaveData.LimitedOffers.GetLimitedOfferSave(key).ShowCount++;

    /// <summary>The player has taken a visitor's offer.</summary>
    public void CollectLimitedOffer(string key) => SaveData.LimitedOffers.GetLimitedOfferSave(key).CollectCount++;

}
