/*
 * Treats a list of conditions as one: it holds when all of them hold, and it is watched through
 * the controllers behind them. The class keeps no state, so RemoveListener works out the
 * controllers again and needs the same conditions and action that AddListener was given.
 */
using System.Diagnostics.CodeAnalysis;

namespace Farmstead.Core;

/// <summary>Asks and watches lists of conditions.</summary>
public static class CommonConditionsUtils
{
    public static bool IsConditionsSuccess(IReadOnlyList<CommonConditionBase> conditions) =>
        IsConditionsSuccess(conditions, out _);

    /// <summary>Whether all hold; those behind the first that fails are not asked.</summary>
    public static bool IsConditionsSuccess(IReadOnlyList<CommonConditionBase> conditions, out CommonConditionBase? failCondition)
    {
        failCondition = null;
        for (var i = 0; i < conditions.Count; i++)
            if (!conditions[i].IsSuccess(ref failCondition)) return false;
        // A condition gets this by reference and may have written to it although it held, so
        // success clears it again.
        failCondition = null;
        return true;
    }

    /// <summary>Calls back when an answer may have changed, once for each source of changes.</summary>
    public static void AddListener(IReadOnlyList<CommonConditionBase> conditions, Action action)
    {
        foreach (var controller in Controllers(conditions)) controller.OnConditionRefresh += action;
    }

    public static void RemoveListener(IReadOnlyList<CommonConditionBase> conditions, Action action)
    {
        foreach (var controller in Controllers(conditions)) controller.OnConditionRefresh -= action;
    }

    public static bool TryGetCondition<T>(IReadOnlyList<CommonConditionBase> conditions, [NotNullWhen(true)] out T? result)
        where T : class
    {
        // The first match in list order wins, and T may also be an interface that conditions
        // implement.
        result = conditions.OfType<T>().FirstOrDefault();
        return result is not null;
    }

    private static HashSet<IConditionController> Controllers(IReadOnlyList<CommonConditionBase> conditions)
    {
        // Compared by identity, so conditions that share a controller add it once. With A and B on
        // one controller and C without any, the action is attached a single time.
        var controllers = new HashSet<IConditionController>(ReferenceEqualityComparer.Instance);
        foreach (var condition in conditions)
            if (condition.ConditionController is { } controller) controllers.Add(controller);
        return controllers;
    }
}
