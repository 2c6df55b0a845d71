namespace Farmstead.Core;

/// <summary>
/// A list of conditions whose common answer is always up to date. The list never stops listening: whoever ends before the game
/// does follows the conditions themselves.
/// </summary>
public sealed class ConditionsContainer
{
    private readonly List<IConditionController> _listeners = [];
    private readonly List<CommonConditionBase> _conditions = [];

    public ConditionsContainer() => Refresh();

    public ConditionsContainer(IReadOnlyList<CommonConditionBase> conditions) => AddConditions(conditions);

    public ChangeableValue<bool> IsSuccess { get; } = new();

    /// <summary>The condition that has failed; none while all conditions hold.</summary>
    public CommonConditionBase? FailCondition { get; private set; }

    public void AddCondition(CommonConditionBase condition) => AddConditions([condition]);

    public void AddConditions(IReadOnlyList<CommonConditionBase> conditions)
    {
        foreach (var condition in conditions) Add(condition);
        Refresh();
    }

    public void Refresh()
    {
        var isSuccess = IsConditionsSuccess(out var failCondition);
        FailCondition = failCondition;
        IsSuccess.Value = isSuccess;
    }

    /// <summary>Asks the conditions now and stores nothing.</summary>
    public bool IsConditionsSuccess(out CommonConditionBase? failCondition) =>
        CommonConditionsUtils.IsConditionsSuccess(_conditions, out failCondition);

    public bool IsConditionsSuccess() => IsConditionsSuccess(out _);

    private void Add(CommonConditionBase condition)
    {
        if (condition.ConditionController is { } controller && !_listeners.Contains(controller))
        {
            controller.OnConditionRefresh += Refresh;
            _listeners.Add(controller);
        }
        _conditions.Add(condition);
    }
}
