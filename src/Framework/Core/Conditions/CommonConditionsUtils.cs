using System.Diagnostics.CodeAnalysis;
using Farmstead.Ui;

namespace Farmstead.Core;

/// <summary>Asks and watches lists of conditions, and says why one fails.</summary>
public static class CommonConditionsUtils
{
    public static bool IsConditionsSuccess(IReadOnlyList<CommonConditionBase> conditions) =>
        IsConditionsSuccess(conditions, out _);

    /// <summary>Whether all conditions of a list hold; those behind the first that fails are not asked.</summary>
    public static bool IsConditionsSuccess(IReadOnlyList<CommonConditionBase> conditions, out CommonConditionBase? failCondition)
    {
        failCondition = null;
        for (var i = 0; i < conditions.Count; i++)
            if (!conditions[i].IsSuccess(ref failCondition)) return false;
        failCondition = null;
        return true;
    }

    /// <summary>The objects that tell when a condition's answer may have changed, each once.</summary>
    internal static HashSet<IConditionController> Controllers(IReadOnlyList<CommonConditionBase> conditions)
    {
        var controllers = new HashSet<IConditionController>(ReferenceEqualityComparer.Instance);
        foreach (var condition in conditions)
            if (condition.ConditionController is { } controller) controllers.Add(controller);
        return controllers;
    }

    /// <summary>Writes why a condition fails; nothing when it has no words for that.</summary>
    /// <param name="shouldSwitchText">Lets the text's object be there only with words.</param>
    public static void SetCondition(
        this TextUniversal text, CommonConditionBase condition, string failTag, bool shouldSwitchText = false)
    {
        var info = condition.FailInfo(failTag);
        if (info.TextFormat.Length == 0) text.SetText("", false);
        else if (info.TextValues is { } values) text.SetText(info.TextFormat, values);
        else text.SetText(info.TextFormat, info.TextValue);
        if (shouldSwitchText) text.Object.Active = info.TextFormat.Length > 0;
    }

    public static bool TryGetCondition<T>(IReadOnlyList<CommonConditionBase> conditions, [NotNullWhen(true)] out T? result)
        where T : class
    {
        result = conditions.OfType<T>().FirstOrDefault();
        return result is not null;
    }
}
