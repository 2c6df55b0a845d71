using Farmstead.Life;

namespace Farmstead.Core;

/// <summary>Several conditions that count as one.</summary>
public abstract class GroupCondition : CommonConditionBase
{
    [Authored] private List<CommonConditionBase> _conditions = [];

    private GroupConditionController? _resultCondition;

    protected GroupCondition() { }

    protected GroupCondition(IEnumerable<CommonConditionBase> conditions) => _conditions = [.. conditions];

    public IReadOnlyList<CommonConditionBase> Conditions => _conditions;

    public sealed override IConditionController ConditionController
    {
        get
        {
            if (_resultCondition is not null) return _resultCondition;
            GameManager.OnGameRestart += ForgetServices;
            return _resultCondition = new GroupConditionController(_conditions);
        }
    }

    // Content outlives a restart; the services that it watches do not.
    private void ForgetServices(GameRestartState phase)
    {
        if (phase != GameRestartState.Clear) return;
        _resultCondition = null;
        GameManager.OnGameRestart -= ForgetServices;
    }

    private sealed class GroupConditionController : IConditionController
    {
        public GroupConditionController(IReadOnlyList<CommonConditionBase> conditions) =>
            CommonConditionsUtils.AddListener(conditions, () => OnConditionRefresh?.Invoke());

        public event Action? OnConditionRefresh;
    }
}

/// <summary>Holds while all of its conditions do.</summary>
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

/// <summary>Holds while one of its conditions does, or when it has none.</summary>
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
