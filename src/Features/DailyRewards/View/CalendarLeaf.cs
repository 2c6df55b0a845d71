using System.Collections;
using Farmstead.Core;

namespace Farmstead.DailyRewards;

/// <summary>
/// The next day of the calendar as a large leaf beside its week. When the player has taken the gift, the leaf falls, and the
/// one behind it comes to light.
/// </summary>
public sealed class CalendarLeaf : Component
{
    /// <summary>Seconds in which the player sees the stamp on a leaf of the calendar before it falls.</summary>
    private const float StampSeconds = 1.2f;

    private const float FallSeconds = 0.7f;
    private const float FallDegrees = -16;

    [Authored] private DailyRewardUiElement _dayPrefab = null!;

    /// <summary>The leaf of the calendar's last day, which brings several things.</summary>
    [Authored] private DailyRewardUiElement _lastDayPrefab = null!;

    /// <summary>The leaves of the calendar that hang here: one, and a second one while that falls.</summary>
    private readonly List<DailyRewardUiElement> _leaves = [];

    private DailyRewardPopup _popup = null!;
    private IReadOnlyList<DailyRewardEntity> _days = [];
    private Routine? _turning;

    /// <summary>The leaf of the calendar that hangs in front; none while the window shows no days.</summary>
    public DailyRewardUiElement? Front => _leaves.Count > 0 ? _leaves[0] : null;

    public void Show(IReadOnlyList<DailyRewardEntity> days, DailyRewardPopup popup)
    {
        Clear();
        (_days, _popup) = (days, popup);
        HangNext();
    }

    /// <summary>Lets the leaf of the calendar fall when its gift was taken. The last one of a week stays.</summary>
    public void TurnIfTaken()
    {
        if (_turning is null && Front?.Entity.State.Value == DailyRewardState.Completed && Front.Entity != _days[^1])
            _turning = StartRoutine(Turn());
    }

    public void Clear()
    {
        _turning?.Stop();
        _turning = null;
        while (_leaves.Count > 0) TakeDown(_leaves[0]);
    }

    private void HangNext()
    {
        var next = _days.FirstOrDefault(static day => day.State.Value != DailyRewardState.Completed) ?? _days[^1];
        var leaf = PoolUtils.GetFromPool(next == _days[^1] ? _lastDayPrefab : _dayPrefab, Object);
        leaf.Object.SiblingIndex = 0;
        leaf.Initialize(next, _popup);
        _leaves.Add(leaf);
        foreach (var day in _popup.UIElements) day.SwitchLeaf(day.Entity == next);
    }

    private IEnumerator Turn()
    {
        yield return Wait.RealSeconds(StampSeconds);
        var taken = Front!;
        HangNext();
        taken.Rectangle.MoveAnchoredTo(new Vector2(0, -Screen.Size.Y), FallSeconds).WithEase(Ease.InQuad);
        taken.Transform.TurnTo(new Vector3(0, 0, FallDegrees), FallSeconds);
        yield return Wait.RealSeconds(FallSeconds);
        TakeDown(taken);
        _turning = null;
    }

    private void TakeDown(DailyRewardUiElement leaf)
    {
        _leaves.Remove(leaf);
        EngineHost.Current.Tweens.Kill(leaf.Rectangle);
        EngineHost.Current.Tweens.Kill(leaf.Transform);
        (leaf.Rectangle.AnchoredPosition, leaf.Transform.LocalRotation) = (Vector2.Zero, Quaternion.Identity);
        leaf.Dispose();
        PoolUtils.ReturnObject(leaf);
    }
}
