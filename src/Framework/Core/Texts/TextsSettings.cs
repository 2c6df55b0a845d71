namespace Farmstead.Core;

/// <summary>Texts that many screens share: names of levels and days, what a reward says, the units of time.</summary>
public sealed class TextsSettings : ConfigAsset
{
    [Authored(Text = true)] public string PlayerDefaultName { get; private set; } = "Player";
    [Authored(Text = true)] public string LevelFormat { get; private set; } = "Level {0}";
    [Authored(Text = true)] public string BonusLevel { get; private set; } = "Bonus Level";
    [Authored(Text = true)] public string BonusLevelFormat { get; private set; } = "Bonus Level {0}";
    [Authored(Text = true)] public string DayFormat { get; private set; } = "Day {0}";
    [Authored(Text = true)] public string CurrencyReward { get; private set; } = "Reward {0}";
    [Authored(Text = true)] public string CurrencyAdditionalReward { get; private set; } = "+{0}";
    [Authored(Text = true)] public string ChestText { get; private set; } = "Chest";
    [Authored(Text = true)] public string UnlockRandomFormat { get; private set; } = "Unlock random for {0}";
    [Authored(Text = true)] public string GetMoneyForAd { get; private set; } = "Get money\n{0}";
    [Authored(Text = true)] public string ChestRoomInfo { get; private set; } = "Get in chest room";
    [Authored(Text = true)] public string Unlocked { get; private set; } = "Unlocked";
    [Authored(Text = true)] public string Use { get; private set; } = "Use";
    [Authored(Text = true)] public string Used { get; private set; } = "Used";
    [Authored(Text = true)] public string Play { get; private set; } = "Play";
    [Authored(Text = true)] public string DaysTimeName { get; private set; } = "d";
    [Authored(Text = true)] public string HoursTimeName { get; private set; } = "h";
    [Authored(Text = true)] public string MinutesTimeName { get; private set; } = "m";
    [Authored(Text = true)] public string SecondsTimeName { get; private set; } = "s";

    public string PlayerDefaultNameTranslate => Texts.Get(PlayerDefaultName);

    public string DaysTimeNameTranslate => Texts.Get(DaysTimeName);

    public string HoursTimeNameTranslate => Texts.Get(HoursTimeName);

    public string MinutesTimeNameTranslate => Texts.Get(MinutesTimeName);

    public string SecondsTimeNameTranslate => Texts.Get(SecondsTimeName);

    /// <summary>The short name of one unit of time.</summary>
    public string GetTimeName(TimeSpanType span) => span switch
    {
        TimeSpanType.Days => DaysTimeNameTranslate,
        TimeSpanType.Hours => HoursTimeNameTranslate,
        TimeSpanType.Minutes => MinutesTimeNameTranslate,
        TimeSpanType.Seconds => SecondsTimeNameTranslate,
        _ => "",
    };
}
