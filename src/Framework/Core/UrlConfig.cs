namespace Farmstead.Core;

/// <summary>A page of the web that the game can open.</summary>
public sealed class UrlConfig : ConfigAsset, ISelfChecking
{
    [Authored] private MultiPlatformStringInfo _link = new("", "");

    public string Link => _link.Value;

    /// <summary>Opens the web page of this link in the system's browser; without a link nothing happens.</summary>
    public void OpenLink()
    {
        if (Link.Length > 0) Platform.OpenLink(new Uri(Link));
    }

    public IEnumerable<string> FindMistakes()
    {
        if (Link.Length > 0 && !Uri.IsWellFormedUriString(Link, UriKind.Absolute))
            yield return $"\"{Link}\" is no page of the web.";
    }
}
