using System.Text;

namespace Farmstead.Outside;

/// <summary>What a web address answered. Without a status nothing was reached.</summary>
public readonly record struct WebAnswer(int Status, string Text, string Error = "")
{
    /// <summary>What an answer that was too long in coming says of itself.</summary>
    public const string Timeout = "timeout";

    public bool IsSuccess => Status is >= 200 and < 300 && Error.Length == 0;
}

/// <summary>Fetches small texts from the web.</summary>
public interface IWeb
{
    /// <summary>Asks an address on the web and never fails: what went wrong stands in the answer.</summary>
    Task<WebAnswer> Get(Uri address);
}

/// <summary>
/// Fetches texts from safe addresses only, also when one leads on to another, and gives up when an answer is long in coming or
/// long in itself.
/// </summary>
public sealed class SmallWeb : IWeb
{
    public const double RequestTimeoutSeconds = 7;
    public const int LongestAnswer = 64 * 1024;
    private const int MostRedirects = 5;

    private static readonly Lazy<HttpClient> Client = new(static () =>
        new HttpClient(new SocketsHttpHandler { AllowAutoRedirect = false }) { Timeout = Timeout.InfiniteTimeSpan });

    /// <summary>
    /// Whether an address is safe: nobody on the way can read or change the connection, and one that never leaves this machine
    /// needs no protection.
    /// </summary>
    public static bool IsSafe(Uri address) =>
        address.IsAbsoluteUri
            && (address.Scheme == Uri.UriSchemeHttps || (address.Scheme == Uri.UriSchemeHttp && address.IsLoopback));

    public async Task<WebAnswer> Get(Uri address)
    {
        var patience = new CancellationTokenSource();
        var token = patience.Token;
        var fetching = Task.Run(() => Fetch(address, token), token);
        for (var start = Clock.RealTime; !fetching.IsCompleted; await Clock.NextFrame())
        {
            if (Clock.RealTime - start <= RequestTimeoutSeconds) continue;
            // A web request that takes too long is cancelled later, on another thread, so that nobody waits until its
            // connection is closed.
            patience.CancelAfter(TimeSpan.Zero);
            return new WebAnswer(0, "", WebAnswer.Timeout);
        }
        return await fetching;
    }

    private static async Task<WebAnswer> Fetch(Uri address, CancellationToken patience)
    {
        try
        {
            for (var hop = 0; hop <= MostRedirects; hop++)
            {
                if (!IsSafe(address)) return new WebAnswer(0, "", "The address is not safe.");
                using var answer = await Client.Value.GetAsync(address, HttpCompletionOption.ResponseHeadersRead, patience);
                if ((int)answer.StatusCode is < 300 or >= 400 || answer.Headers.Location is not { } next)
                    return await Read(answer, patience);
                address = new Uri(address, next);
            }
            return new WebAnswer(0, "", "The address leads round in circles.");
        }
        catch (Exception failure)
            when (failure is HttpRequestException or IOException or OperationCanceledException or UriFormatException)
        {
            return new WebAnswer(0, "", failure.Message);
        }
    }

    private static async Task<WebAnswer> Read(HttpResponseMessage answer, CancellationToken patience)
    {
        var bytes = new byte[LongestAnswer + 1];
        await using var body = await answer.Content.ReadAsStreamAsync(patience);
        var length = await body.ReadAtLeastAsync(bytes, bytes.Length, throwOnEndOfStream: false, patience);
        var status = (int)answer.StatusCode;
        return length > LongestAnswer
            ? new WebAnswer(status, "", "The answer is too long.")
            : new WebAnswer(status, Encoding.UTF8.GetString(bytes, 0, length));
    }
}
