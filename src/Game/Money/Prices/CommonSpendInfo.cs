namespace Farmstead.Money;

/// <summary>A price as content files write it: how much of what.</summary>
[Authored]
public sealed class CommonSpendInfo : ISelfChecking
{
    public CommonSpendInfo() { }

    public CommonSpendInfo(CommonSpendInfo source) =>
        (Value, Settings, Sprite, DataConfig) = (source.Value, source.Settings, source.Sprite, source.DataConfig);

    public double Value { get; set; }

    public SpendSettingsBase? Settings { get; set; }

    /// <summary>The picture beside the price; left out, that of the currency.</summary>
    public Sprite? Sprite { get; set; }

    /// <summary>The currency whose picture stands beside a price; left out, the one that the price is paid with.</summary>
    public CurrencyDataConfig? DataConfig { get; set; }

    public bool CanSpend => Settings?.CanSpendValue(Value) == true;

    public IEnumerable<string> FindMistakes()
    {
        if (Value > 0 && Settings is null) yield return "A price needs \"settings\" that say what it is paid with: nobody could pay it.";
    }

    /// <summary>The picture beside a price, such as a coin.</summary>
    public Sprite? Picture(string tag) => Sprite ?? DataConfig?.DefaultReward?.UiInfo(tag).Sprite ?? Settings?.Sprite(tag);
}
