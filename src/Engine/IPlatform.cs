namespace Farmstead.Engine;

/// <summary>The machine that the game runs on, and the few things that only the machine can do.</summary>
public interface IPlatform
{
    /// <summary>The id of the machine, which stays the same for this player on this machine.</summary>
    string DeviceId { get; }

    /// <summary>The player's language and country, such as "es-MX".</summary>
    string Locale { get; }

    int MemoryMegabytes { get; }

    void CopyToClipboard(string text);

    /// <summary>Opens a page in the system's browser; http and https only.</summary>
    void OpenLink(Uri link);
}

/// <summary>Stands in for the player's machine in tests: it remembers nothing and opens no web pages.</summary>
public sealed class NoPlatform : IPlatform
{
    public string DeviceId => "none";

    public string Locale { get; init; } = "en";

    public int MemoryMegabytes => 8192;

    public void CopyToClipboard(string text) { }

    public void OpenLink(Uri link) { }
}
