using Farmstead.Core;
using Farmstead.Rewards;

namespace Farmstead.Cafe;

/// <summary>
/// Lets what guests pay rise above the counter. What comes soon after and close by joins the number that is there.
/// </summary>
public sealed class PaidSums
{
    /// <summary>So long a number can be read.</summary>
    private const double JoinSeconds = 0.9;

    private const float JoinDistance = 1.8f;

    private readonly List<Sum> _fresh = [];

    public void Show(
        CollectOrderInfo template, SceneObject? root, Vector3 place, CommonRewardEntity paid, Sprite? sprite, bool isBoost)
    {
        _fresh.RemoveAll(static sum => Clock.Time - sum.Since > JoinSeconds);
        var sum = _fresh.Find(other => other.Paid.Reward == paid.Reward && Vector3.Distance(other.Place, place) < JoinDistance);
        if (sum is null)
        {
            var info = PoolUtils.GetFromPool(template, place, Quaternion.Identity, root);
            _fresh.Add(sum = new Sum(info, place, new CommonRewardEntity(paid) { Value = 0 }));
        }
        sum.Since = Clock.Time;
        sum.Paid.Value += paid.Value;
        sum.IsBoost |= isBoost;
        sum.Info.Initialize(null);
        sum.Info.SetText(sum.Paid.ValueText);
        sum.Info.SetData(sprite, sum.IsBoost);
    }

    /// <summary>The numbers go with the level.</summary>
    public void Clear() => _fresh.Clear();

    private sealed record Sum(CollectOrderInfo Info, Vector3 Place, CommonRewardEntity Paid)
    {
        /// <summary>When it began to rise, or began anew.</summary>
        public double Since { get; set; }

        public bool IsBoost { get; set; }
    }
}
