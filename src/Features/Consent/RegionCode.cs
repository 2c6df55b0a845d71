using System.Text.Json;
using System.Text.Json.Serialization;
using Farmstead.Outside;

namespace Farmstead.Consent;

/// <summary>The country in which the player is, as the network sees it.</summary>
public static class RegionCode
{
    public const string PrefKey = "CMP_region_code";
    public const string DateKey = "CMP_date_country_fetched";

    /// <summary>How much of an answer that makes no sense is written into the log.</summary>
    private const int LogBodyPreviewChars = 300;

    private static readonly DailyAnswer Answer = new("/mycountry", PrefKey, DateKey);

    /// <summary>The two small letters of the player's country; empty when nobody knows.</summary>
    public static async Task<string> Get()
    {
        if (Answer.IsOfToday)
        {
            UserConsentManager.Report("Not fetching geoip, since last successful fetch was less than 1 day ago.");
            return Answer.Kept;
        }
        if (Answer is { Kept.Length: > 0, HasDate: false })
            UserConsentManager.Report("No date saved for last successful geoip fetch.");
        if (Answer.Address is not { } address) return Answer.Kept;
        var outside = OutsideServices.Current;
        var answer = outside.Network.IsReachable ? await outside.Web.Get(address) : new WebAnswer(0, "", "no internet connection");
        var code = Read(address, answer);
        if (code.Length == 0) return Answer.Kept;
        Answer.Keep(code);
        return code;
    }

    /// <summary>Finds the country in an answer. Without one, the log tells why.</summary>
    private static string Read(Uri address, WebAnswer answer)
    {
        var reason = answer.Error == WebAnswer.Timeout ? "timeout"
            : !answer.IsSuccess ? "request_failed"
            : string.IsNullOrWhiteSpace(answer.Text) ? "empty_body" : "";
        var where = $"url={address} http={answer.Status}";
        var body = $"bodyPreview={Preview(answer.Text)}";
        if (reason.Length > 0)
        {
            var error = answer.Error.Length > 0 ? answer.Error : "unknown";
            UserConsentManager.Report($"GeoIP failure. reason={reason} {where} error={error} {body}");
            return "";
        }
        try
        {
            var code = JsonSerializer.Deserialize<GeoIpResponse>(answer.Text)?.CountryCode?.Trim().ToLowerInvariant();
            if (code?.Length == 2) return code;
            UserConsentManager.ReportError($"GeoIP missing country_code. {where} {body}");
        }
        catch (JsonException failure)
        {
            UserConsentManager.ReportError($"GeoIP parse error. url={address} msg={failure.Message} {body}");
        }
        return "";
    }

    /// <summary>The beginning of a text, in one line of the log.</summary>
    private static string Preview(string text)
    {
        if (text.Length == 0) return "<empty>";
        var line = text.ReplaceLineEndings(" ");
        return line.Length > LogBodyPreviewChars ? line[..LogBodyPreviewChars] + "..." : line;
    }

    private sealed record GeoIpResponse([property: JsonPropertyName("country_code")] string? CountryCode);
}
