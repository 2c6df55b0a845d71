using Farmstead.Core;
using Farmstead.Levels;
using Farmstead.Rewards;
using Farmstead.Services;

namespace Farmstead.Cafe;

/// <summary>
/// Lets the sums that guests pay rise as numbers above the counter. What is paid close by soon after one of them
/// has risen is added up for the next: in between, no number hides the people behind it.
/// </summary>
public sealed class PaidSums
{
    private const float JoinDistance = 1.8f;

    private readonly List<Sum> _sums = [];

    public void Show(
        CollectOrderInfo template, SceneObject? root, Vector3 place, CommonRewardEntity paid, Sprite? sprite, bool isBoost)
    {
        var sum = _sums.Find(other => other.Paid.Reward == paid.Reward && Vector3.Distance(other.Place, place) < JoinDistance);
        if (sum is null) _sums.Add(sum = new Sum(template, root, place, new CommonRewardEntity(paid) { Value = 0 }));
        sum.Add(paid.Value, sprite, isBoost);
    }

    /// <summary>Lets the number of a gift rise where it comes from, as what guests pay does.</summary>
    public void ShowGift(CollectOrderInfo template, Level level, Vector3 place, CommonRewardEntity gift) =>
        Show(template, level.CanvasUiSpawnObjectsRoot?.Object, place, gift, gift.UiInfo("Small").Sprite, isBoost: false);

    /// <summary>Takes away the numbers of paid money when the level ends.</summary>
    public void Clear()
    {
        foreach (var sum in _sums) sum.End();
        _sums.Clear();
    }

    private sealed class Sum(CollectOrderInfo template, SceneObject? root, Vector3 place, CommonRewardEntity paid)
    {
        /// <summary>
        /// Seconds from one number of paid money above the counter to the next; for about half of them no number is seen.
        /// </summary>
        private const float Pause = 2.2f;

        private Routine? _next;
        private Sprite? _sprite;
        private bool _isBoost;

        public Vector3 Place => place;

        /// <summary>What guests have paid and the number that rises above the counter has not shown yet.</summary>
        public CommonRewardEntity Paid => paid;

        public void Add(double value, Sprite? sprite, bool isBoost)
        {
            paid.Value += value;
            _sprite = sprite;
            _isBoost |= isBoost;
            if (_next is null) Rise();
        }

        public void End() => _next?.Stop();

        private void Rise()
        {
            _next = null;
            if (paid.Value <= 0) return;
            var info = PoolUtils.GetFromPool(template, place, Quaternion.Identity, root);
            info.Initialize(null);
            info.SetText(paid.ValueText);
            info.SetData(_sprite, _isBoost);
            (paid.Value, _isBoost) = (0, false);
            _next = DelayManager.Instance.ExecuteInTime(Pause, Rise);
        }
    }
}
