using System.Diagnostics.CodeAnalysis;
using Farmstead.Core;
using Farmstead.Money;
using Farmstead.Rewards;

namespace Farmstead.Economy;

/// <summary>
/// A bonus to a number of the economy as a reward. It is not saved: whoever has given it gives it again after a start.
/// </summary>
public sealed class ProfitServiceReward : RewardSO
{
    /// <summary>The number of the economy that the bonus raises.</summary>
    [Authored] public ItemProfitConfig Profit { get; private set; } = null!;

    /// <summary>
    /// The key of a bonus to the economy: a new bonus takes the place of the one before it under the same key.
    /// </summary>
    [Authored] public string Key { get; private set; } = "";

    public override string RewardType => Profit.Name;

    public override IHandler BaseHandler => TryGetChannel(out var channel) ? channel : ProfitService.Instance;

    /// <summary>Whether this bonus to a number of the economy counts at the moment.</summary>
    public bool IsActive =>
        TryGetChannel(out var channel) && channel.TryGetValue(Key, out var bonus) && !MathUtils.IsEquals(bonus, 0);

    protected override void CollectValueImpl(double value, ResourceChangeInfo changeInfo) => Write((float)value);

    protected override void UnCollectValueImpl(double value, ResourceChangeInfo changeInfo) => Write(0);

    private void Write(float bonus)
    {
        if (TryGetChannel(out var channel)) channel.WriteValue(Key, Key, bonus);
    }

    private bool TryGetChannel([NotNullWhen(true)] out LevelProfitImpl? channel) =>
        ProfitService.Instance.GetLevelProfitImpl(Profit, out channel);
}
