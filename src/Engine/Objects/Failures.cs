using System.Reflection;
using System.Runtime.CompilerServices;

namespace Farmstead.Engine;

/// <summary>
/// Reports failures of callbacks that are called again and again, often in every frame: each failure once, or the log would
/// hold nothing else.
/// </summary>
public static class Failures
{
    private static readonly PerHost<ConditionalWeakTable<object, HashSet<(Type Kind, MethodBase? Place)>>> Reported = new();

    /// <param name="where">What the log names as the place of the failure.</param>
    public static void Report(object culprit, Exception exception, object where)
    {
        if (Reported.Value.GetOrCreateValue(culprit).Add((exception.GetType(), exception.TargetSite)))
            Log.Error(exception, $"{where}");
    }
}
