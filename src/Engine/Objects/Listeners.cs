namespace Farmstead.Engine;

/// <summary>
/// Tells those who listen to an event, one after the other: a listener that fails is reported and silences nobody else.
/// </summary>
public static class Listeners
{
    /// <param name="teller">The object whose event it is, for the log when a listener fails.</param>
    public static void Tell(Action? listeners, object teller) => Tell(listeners, 0, static (listener, _) => listener(), teller);

    public static void Tell<TNews>(Action<TNews>? listeners, TNews news, object teller) =>
        Tell(listeners, news, static (listener, news) => listener(news), teller);

    /// <param name="call">Hands the news of the event to one of its listeners.</param>
    public static void Tell<TListener, TNews>(TListener? listeners, TNews news, Action<TListener, TNews> call, object teller)
        where TListener : Delegate
    {
        foreach (var listener in Delegate.EnumerateInvocationList(listeners))
        {
            try
            {
                call(listener, news);
            }
            catch (Exception exception)
            {
                Failures.Report(listener, exception, teller);
            }
        }
    }
}
