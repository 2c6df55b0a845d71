/*
 * Gives the strings that tie a request for a reward's look to the looks authored for that place.
 * AdditionalUiInfoSetups applies a look only when its Tag equals the requested tag, and
 * UiInfoContainer keeps one finished look for each pair of id and tag. The comparison is exact, so
 * changing a value here cuts off looks already authored with the old text, with no error: the
 * reward just falls back to what its other setups give.
 */
namespace Farmstead.Rewards;

/// <summary>The places of the interface that ask for rewards in a look of their own.</summary>
public static class RewardUiElementTag
{
    public const string Empty = "";
    /// <summary>
    /// Case counts in the match: a look tagged "Locked" is not found by this value.
    /// </summary>
    public const string Locked = "locked";
    /// <summary>
    /// Inside this class the plain name RewardView means this string, not the view class of the
    /// same name.
    /// </summary>
    public const string RewardView = "RewardView";
    public const string Universal = "Universal";
    public const string Spend = "Spend";
    public const string Station = "Station";
    public const string RewardPopup = "RewardPopup";
    public const string RewardPopupChest = "RewardPopupChest";
    public const string RewardPopupOneByOne = "RewardPopupOneByOne";
    public const string ChestRewardPopupFinish = "ChestRewardPopupFinish";
    public const string LevelReward = "LevelReward";
    public const string QuestReward = "QuestReward";
    public const string DailyRewardsMain = "DailyRewardsMain";
    public const string DailyMissionsMainReward = "DailyMissionsMainReward";
    public const string DailyMissionsBubble = "DailyMissionsBubble";
    public const string InfoBubble = "InfoBubble";
    public const string Tip = "Tip";
    public const string TipBonus = "TipBonus";
    public const string Small = "Small";
    public const string ShopFreePack = "ShopFreePack";
    public const string FestivalBuildingReward = "FestivalBuildingReward";
    public const string TransferPopup = "TransferPopup";
    public const string Investor = "Investor";
    public const string Vip = "Vip";
    public const string Bonus = "Bonus";
    public const string BundleShop = "BundleShop";
    public const string RegularCompetition = "RegularCompetition";
    public const string MarathonMissionsMain = "MarathonMissionsMain";
    public const string MarathonTaskReward = "MarathonTaskReward";
    public const string LadderReward = "LadderReward";
    /// <summary>
    /// No look is inherited through a shared beginning: one tagged "LadderReward" is not applied
    /// when "LadderReward_Small" is asked for.
    /// </summary>
    public const string LadderReward_Small = "LadderReward_Small";
    /// <summary>
    /// Authored looks must carry the value, not the constant's name: "Pass_default" matches, "Pass"
    /// does not.
    /// </summary>
    public const string Pass = "Pass_default";
    public const string PassRare = "Pass_rare";
    public const string PassLeg = "Pass_leg";
    public const string PassLevel = "Pass_Level_default";
    public const string PassLevelRare = "Pass_Level_rare";
    public const string PassLevelLeg = "Pass_Level_leg";
    public const string Offers = "Offers";
    public const string Banners = "Banners";
    public const string Offers_Big = "Offers_Big";
    public const string BoosterX2 = "BoosterX2";
    public const string OfferX2 = "Offer_X2";
    public const string OfferX2Trial = "Offer_X2_trial";
    public const string OfferX2Shop = "Offer_X2_shop";
    public const string BarnOfferBanner = "barn_offer_banner";
    public const string EmptyResourceController = "EmptyResourceController";
}
