namespace Farmstead.Outside;

/// <summary>Knows by which id outside services may know this installation of the game.</summary>
public interface IApplicationIdentity
{
    /// <returns>The id. It may fail, or take for ever.</returns>
    Task<string> Request(CancellationToken patience);
}

/// <summary>Finds the id of this installation: the one that the system gives it, or else that of the machine.</summary>
public static class ApplicationIdentity
{
    private const int Attempts = 3;
    private const int AttemptMilliseconds = 500;
    private const int PauseMilliseconds = 100;

    /// <summary>Never fails, and takes two seconds at most.</summary>
    public static async Task<string> RequestAsync()
    {
        if (OutsideServices.Current.Identity is not { } source) return Platform.DeviceId;
        for (var attempt = 1; attempt <= Attempts; attempt++)
        {
            if (attempt > 1) await Clock.Delay(PauseMilliseconds);
            if (await Try(source, attempt) is { } id) return id;
        }
        Log.Info(
            $"[ApplicationIdentity]: Failed to request application identity after {Attempts} attempts. The machine's own is taken.");
        return Platform.DeviceId;
    }

    /// <summary>Systems that keep their ids to themselves answer with zeros.</summary>
    private static bool IsValid(string id) =>
        id.Any(static sign => !char.IsWhiteSpace(sign) && sign is not ('0' or '-' or (>= '\u2010' and <= '\u2015')));

    private static async Task<string?> Try(IApplicationIdentity source, int attempt)
    {
        var patience = new CancellationTokenSource();
        try
        {
            var request = source.Request(patience.Token);
            if (await Task.WhenAny(request, Clock.Delay(AttemptMilliseconds, patience.Token)) != request)
                throw new TimeoutException("No answer");
            return IsValid(await request) ? await request : throw new InvalidDataException("Invalid identity received");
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
}
