namespace Farmstead.Outside;

/// <summary>Knows by which id outside services may know this installation of the game.</summary>
public interface IApplicationIdentity
{
    /// <returns>The id of this installation. The request may fail, or take for ever.</returns>
    Task<string> Request(CancellationToken patience);
}

/// <summary>Finds the id of this installation: the one that the system gives it, or else that of the machine.</summary>
public static class ApplicationIdentity
{
    private static readonly PerHost<Listeners> Heard = new();

    /// <summary>Raised with the id of the machine each time that some code has asked for it.</summary>
    public static event Action<string>? Completed
    {
        add => Heard.Value.Completed += value;
        remove => Heard.Value.Completed -= value;
    }

    /// <summary>
    /// Asks for the machine's id. Never fails, and takes two seconds at most unless the options say otherwise.
    /// </summary>
    public static async Task<string> RequestAsync(Options? options = null)
    {
        var id = await RetrieveAsync(options ?? new Options());
        Heard.Value.Completed?.Invoke(id);
        return id;
    }

    private static async Task<string> RetrieveAsync(Options options)
    {
        if (OutsideServices.Current.Identity is not { } source) return Platform.DeviceId;
        var start = Clock.Now;
        var attempts = Math.Max(options.RetryAttempts, 1);
        for (var attempt = 1; attempt <= attempts; attempt++)
        {
            if (attempt > 1) await Clock.Delay((int)options.RetryInterval.TotalMilliseconds);
            if (await Try(source, attempt, options) is not { } id) continue;
            Log.Info($"[ApplicationIdentity]: {id}");
            Log.Info($"[ApplicationIdentity]: Time to retrieve identity: {Clock.Now - start}");
            return id;
        }
        Log.Info($"[ApplicationIdentity]: Failed to request application identity after {attempts} attempts. "
            + $"[{nameof(Platform.DeviceId)}] was requested as fallback");
        return Platform.DeviceId;
    }

    /// <summary>
    /// Whether an id tells one machine from others. Systems that keep their ids to themselves answer with zeros.
    /// </summary>
    private static bool IsValid(string id) =>
        id.Any(static sign => !char.IsWhiteSpace(sign) && sign is not ('0' or '-' or (>= '\u2010' and <= '\u2015')));

    private static async Task<string?> Try(IApplicationIdentity source, int attempt, Options options)
    {
        var patience = CancellationTokenSource.CreateLinkedTokenSource(options.Token);
        try
        {
            var request = source.Request(patience.Token);
            if (await Task.WhenAny(request, Clock.Delay((int)options.Timeout.TotalMilliseconds, patience.Token)) != request)
                throw new TimeoutException("No answer");
            var id = await request;
            return IsValid(id) ? id : throw new InvalidDataException($"Invalid identity [{id}] received");
        }
        catch (Exception failure)
        {
            Log.Info($"[ApplicationIdentity]: ({attempt}) {failure.Message}");
            return null;
        }
        finally
        {
            patience.CancelAfter(TimeSpan.Zero);
        }
    }

    /// <summary>How long and how often the system is asked for the machine's id.</summary>
    public sealed record Options
    {
        /// <summary>The longest time of one attempt.</summary>
        public TimeSpan Timeout { get; init; } = TimeSpan.FromMilliseconds(500);

        /// <summary>Ends the request for the machine's id when it is cancelled.</summary>
        public CancellationToken Token { get; init; }

        /// <summary>The time between two attempts.</summary>
        public TimeSpan RetryInterval { get; init; } = TimeSpan.FromMilliseconds(100);

        /// <summary>How often to try; less than one counts as one.</summary>
        public int RetryAttempts { get; init; } = 3;
    }

    private sealed class Listeners
    {
        public Action<string>? Completed { get; set; }
    }
}
