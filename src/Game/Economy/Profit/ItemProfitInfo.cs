namespace Farmstead.Economy;

/// <summary>A bonus to one of the economy's numbers, such as a speed or a chance.</summary>
[Authored(Needed = true)]
public record struct ItemProfitInfo(float Value, ItemProfitConfig Config)
{
    public readonly string GetUiValue => Config.ValueConvert.GetUiValue(Value);
}

/// <summary>A bonus to one of the economy's numbers that grows with a level.</summary>
[Authored]
public sealed class UpgradableItemProfitInfo
{
    /// <summary>What the piece of clothing adds on each level, from 0 on: 0.1 is a tenth more.</summary>
    [Authored(Most = 2, Rising = true)] public Curve ValueCurveByLevel { get; set; } = new();

    public ItemProfitConfig Config { get; set; } = null!;
}
