/*
 * Answers what the game asks of the machine: memory, language, clipboard, browser and a lasting
 * id. The language is looked up at construction, the id only when somebody first asks, and both
 * then stay the same for the run. A clipboard or browser that refuses only leaves a warning in the
 * log.
 */
using System.Runtime.InteropServices;
using System.Text;
using static SDL.SDL3;

namespace Farmstead.Window;

/// <summary>The player's computer, and the few things that only it can do for the game.</summary>
internal sealed unsafe class DesktopPlatform(string dataFolder) : IPlatform
{
    private const string IdFile = "device-id";

    private readonly Lazy<string> _deviceId = new(() => ReadOrMakeId(new FolderDisk(dataFolder)));

    public string DeviceId => _deviceId.Value;

    public string Locale { get; } = FindLocale();

    public int MemoryMegabytes => SDL_GetSystemRAM();

    public void CopyToClipboard(string text)
    {
        if (!SDL_SetClipboardText(text)) Log.Warning($"The clipboard took nothing: {SDL_GetError()}");
    }

    public void OpenLink(Uri link)
    {
        // IsAbsoluteUri must come first, because Scheme throws for a relative address.
        if (!link.IsAbsoluteUri || (link.Scheme != Uri.UriSchemeHttps && link.Scheme != Uri.UriSchemeHttp))
            Log.Warning($"Not opened, since it is no page of the web: {link}");
        else if (!SDL_OpenURL(link.AbsoluteUri)) Log.Warning($"No browser opened {link}: {SDL_GetError()}");
    }

    private static string ReadOrMakeId(FolderDisk disk)
    {
        // Made before the try, so that there is an id to return even when the disk fails; it then
        // holds for this run only.
        var id = Guid.NewGuid().ToString("N");
        try
        {
            // A file that is missing or holds no Guid falls through to Replace.
            if (disk.Read(IdFile) is { } kept && Guid.TryParse(Encoding.UTF8.GetString(kept), out var known))
                return known.ToString("N");
            disk.Replace(IdFile, Encoding.UTF8.GetBytes(id));
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"This machine will be taken for another one at the next start: {exception.Message}");
        }
        return id;
    }

    private static string FindLocale()
    {
        using var locales = SDL_GetPreferredLocales();
        if (locales is null || locales.Count == 0) return "en";
        var first = locales[0];
        var (language, country) = (Marshal.PtrToStringUTF8((nint)first.language), Marshal.PtrToStringUTF8((nint)first.country));
        // Language de with country AT gives de-AT; without a country it is just de.
        return string.IsNullOrEmpty(country) ? language ?? "en" : $"{language}-{country}";
    }
}
