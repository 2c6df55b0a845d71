namespace Farmstead.Core;

/// <summary>A page of the web that the game can open.</summary>
public sealed class UrlConfig : ConfigAsset
{
    [Authored] private MultiPlatformStringInfo _link = new("", "");

    public string Link => _link.Value;

    /// <summary>Opens the page in the system's browser; without a link nothing happens.</summary>
    public void OpenLink()
    {
        if (Link.Length > 0) Platform.OpenLink(new Uri(Link));
    }
}
