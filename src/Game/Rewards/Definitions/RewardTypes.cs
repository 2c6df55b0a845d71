/*
 * Gives code fixed strings to compare with a reward's RewardType, which is plain text and may also
 * be empty.
 */
namespace Farmstead.Rewards;

/// <summary>Words for kinds of rewards, by which features tell them apart.</summary>
public static class RewardTypes
{
    /// <summary>
    /// Not the same as no type: DummyReward and GroupRewardSO return "", which does not equal this
    /// word.
    /// </summary>
    public const string None = "None";
    /// <summary>
    /// The text is "Main", unlike the constant's name.
    /// </summary>
    public const string CurrencyMain = "Main";
    public const string AdSkip = "AdSkip";
    public const string Premium = "Premium";
    public const string Skin = "Skin";
    public const string Key = "Key";
    public const string Chest = "Chest";
    public const string DailyMissionsCurrency = "DailyMissionsCurrency";
    public const string Feedable = "Feedable";
    public const string RegularEvent = "RegularEvent";
    public const string BarnCard = "BarnCard";
    public const string BarnCurrency = "BarnCurrency";
    public const string FestivalTicket = "FestivalTicket";
}
