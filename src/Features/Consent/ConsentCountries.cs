using Farmstead.Outside;

namespace Farmstead.Consent;

/// <summary>The countries in which players are asked in detail about their data.</summary>
public sealed class ConsentCountries(IReadOnlyCollection<string> builtIn)
{
    private static readonly DailyAnswer Answer = new("/cmpregions", "CMP_CountryCodes", "CMP_CountryCodesDate");

    private IReadOnlyCollection<string> _codes = builtIn;

    public bool Contains(string region) => _codes.Contains(region);

    /// <summary>Takes a newer list of the countries from outside, if there is one.</summary>
    public async Task Update()
    {
        UserConsentManager.Report("Try update CMP countries list.");
        if (Answer.IsOfToday) Use(Answer.Kept, "Using cached CMP countries list, since last update was today");
        else if (await Download() is { Length: > 0 } list)
        {
            Use(list, $"Using downloaded country list: {list}");
            Answer.Keep(list);
            UserConsentManager.Report("CMP countries list is updated and saved");
        }
        else if (Answer.Kept is { Length: > 0 } kept) Use(kept, $"Using cached CMP countries list: {kept}");
        else UserConsentManager.Report("Using built-in CMP countries list");
    }

    private void Use(string list, string message)
    {
        UserConsentManager.Report(message);
        _codes = list.Split(',');
    }

    /// <summary>
    /// Asks for the list of countries. Without one, the log tells why; nobody is asked while no server is named.
    /// </summary>
    private static async Task<string> Download()
    {
        if (Answer.Address is not { } address) return "";
        if (!OutsideServices.Current.Network.IsReachable)
        {
            UserConsentManager.Report("Can't download CMP countries list, no internet connection, using cached one");
            return "";
        }
        var answer = await OutsideServices.Current.Web.Get(address);
        var list = answer.IsSuccess ? Read(answer.Text) : "";
        if (answer.Error == WebAnswer.Timeout) UserConsentManager.Report("UpdateCountries: manual timeout");
        else if (!answer.IsSuccess)
            UserConsentManager.Report($"Failed to download CMP countries list: http={answer.Status} {answer.Error}");
        else if (list.Length == 0) UserConsentManager.ReportWarning("Downloaded CMP countries list is empty");
        return list;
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
