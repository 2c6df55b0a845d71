using Farmstead.Life;

namespace Farmstead.Core;

/// <summary>Several conditions that count as one.</summary>
public abstract class GroupCondition : CommonConditionBase
{
    [Authored(Needed = true)] private List<CommonConditionBase> _conditions = [];

    protected GroupCondition() { }

    protected GroupCondition(IEnumerable<CommonConditionBase> conditions) => _conditions = [.. conditions];

    public IReadOnlyList<CommonConditionBase> Conditions => _conditions;

    public sealed override IConditionController ConditionController => field ??= new GroupConditionController(_conditions);

    /// <summary>
    /// Watches a group of conditions only while somebody listens: each level brings conditions of its own, which go with it.
    /// </summary>
    private sealed class GroupConditionController(IReadOnlyList<CommonConditionBase> conditions) : IConditionController, IFollower
    {
        private Action? _listeners;

        public event Action? OnConditionRefresh
        {
            add
            {
                if (_listeners is null) Begin();
                _listeners += value;
            }
            remove
            {
                _listeners -= value;
                if (_listeners is null) this.StopFollowing();
            }
        }

        private void Begin()
        {
            this.Hear(conditions, () => _listeners?.Invoke());
            GameManager.OnGameRestart += ForgetServices;
            this.AtEnd(() => GameManager.OnGameRestart -= ForgetServices);
        }

        // A condition in the content outlives a restart; the services that it watches do not.
        private void ForgetServices(GameRestartState phase)
        {
            if (phase != GameRestartState.Clear) return;
            _listeners = null;
            this.StopFollowing();
        }
    }
}

/// <summary>A condition that holds while all conditions in its group do.</summary>
public sealed class AndCondition : GroupCondition
{
    public AndCondition() { }

    public AndCondition(params IEnumerable<CommonConditionBase> conditions) : base(conditions) { }

    protected override bool IsSuccessWithLast(ref CommonConditionBase? last)
    {
        last = null;
        foreach (var condition in Conditions)
            if (!condition.IsSuccess(ref last)) return false;
        return true;
    }
}

/// <summary>Holds while one of the conditions in the group does, or when the group has none.</summary>
public sealed class OrCondition : GroupCondition
{
    public OrCondition() { }

    public OrCondition(params IEnumerable<CommonConditionBase> conditions) : base(conditions) { }

    protected override bool IsSuccessWithLast(ref CommonConditionBase? last)
    {
        last = null;
        foreach (var condition in Conditions)
            if (condition.IsSuccess(ref last)) return true;
        return Conditions.Count == 0;
    }
}
