namespace Farmstead.Engine;

/// <summary>Tells those who listen to an event, one after the other: one that fails is reported and silences nobody else.</summary>
public static class Listeners
{
    /// <param name="teller">Whose event it is, for the log.</param>
    public static void Tell<T>(T? listeners, Action<T> call, object teller) where T : Delegate
    {
        foreach (var listener in Delegate.EnumerateInvocationList(listeners))
        {
            try
            {
                call(listener);
            }
            catch (Exception exception)
            {
                Failures.Report(listener, exception, teller);
            }
        }
    }

    public static void Tell(Action? listeners, object teller) => Tell(listeners, static listener => listener(), teller);
}
