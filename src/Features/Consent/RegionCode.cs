using System.Globalization;
using System.Text.Json;
using System.Text.Json.Serialization;
using Farmstead.DebugMenu;
using Farmstead.Outside;

namespace Farmstead.Consent;

/// <summary>An answer of an outside service that holds for a day. When no new one comes, the last one goes on.</summary>
internal static class DailyAnswer
{
    private static string Today => Clock.Now.ToString("yyyy-MM-dd", CultureInfo.InvariantCulture);

    /// <param name="read">Finds the region's code in the outside service's answer; an empty text when there is none.</param>
    public static async Task<string> Get(string path, string key, string dateKey, Func<string, string> read)
    {
        var kept = Preferences.GetText(key);
        // Whoever works on the game sees at once what the service answers.
        if (kept.Length > 0 && Preferences.GetText(dateKey) == Today && !DebugStart.IsWanted) return kept;
        if (ConsentAddresses.Read().Regions is not { IsAbsoluteUri: true } server) return kept;
        if (!OutsideServices.Current.Network.IsReachable) return kept;
        var answer = await OutsideServices.Current.Web.Get(new Uri(server, path));
        var value = answer.IsSuccess ? read(answer.Text.Trim()) : "";
        if (value.Length == 0)
        {
            UserConsentManager.Report($"{path} brought nothing: http={answer.Status} error={answer.Error}");
            return kept;
        }
        Preferences.Set(key, value);
        Preferences.Set(dateKey, Today);
        return value;
    }
}

/// <summary>The country in which the player is, as the network sees it.</summary>
public static class RegionCode
{
    public const string PrefKey = "CMP_region_code";
    public const string DateKey = "CMP_date_country_fetched";

    /// <summary>The two small letters of the player's country; empty when nobody knows.</summary>
    public static Task<string> Get() => DailyAnswer.Get("/mycountry", PrefKey, DateKey, Read);

    private static string Read(string text)
    {
        try
        {
            var code = JsonSerializer.Deserialize<GeoIpResponse>(text)?.CountryCode?.Trim().ToLowerInvariant();
            return code?.Length == 2 ? code : "";
        }
        catch (JsonException)
        {
            return "";
        }
    }

    private sealed record GeoIpResponse([property: JsonPropertyName("country_code")] string? CountryCode);
}

/// <summary>The countries in which players are asked in detail about their data.</summary>
public sealed class ConsentCountries(IReadOnlyCollection<string> builtIn)
{
    private IReadOnlyCollection<string> _codes = builtIn;

    public bool Contains(string region) => _codes.Contains(region);

    public async Task Update()
    {
        var list = await DailyAnswer.Get("/cmpregions", "CMP_CountryCodes", "CMP_CountryCodesDate", Read);
        if (list.Length > 0) _codes = list.Split(',');
    }

    /// <summary>
    /// Reads small country codes with a comma between them; nothing when anything else is in the text, such as a page that asks
    /// to log in.
    /// </summary>
    private static string Read(string text)
    {
        var codes = text.ToLowerInvariant().Split([',', '\n'], StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries);
        return codes.All(static code => code.Length == 2 && code.All(char.IsAsciiLetter)) ? string.Join(',', codes) : "";
    }
}
