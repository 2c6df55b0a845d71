/*
 * Loads page addresses from the publisher's settings, then finds and opens them by the enum name
 * of a network.
 */
using Farmstead.Services;

namespace Farmstead.Outside;

public enum SocialUrlType
{
    None = 0,
    Facebook = 1,
    Instagram = 2,
    Twitter = 3,
}

/// <summary>Opens the game's pages on social networks, of which the publisher sets the addresses.</summary>
public sealed class SocialManager : Singleton<SocialManager>
{
    /// <summary>
    /// Case is ignored, so "facebook" in the settings matches SocialUrlType.Facebook.
    /// </summary>
    private readonly Dictionary<string, Uri> _pages = new(StringComparer.OrdinalIgnoreCase);

    public override void Initialize()
    {
        foreach (var (name, page) in ServiceSettings.Get<Dictionary<string, Uri?>>("social") ?? [])
            if (page is not null) _pages[name] = page;
    }

    public bool HasPage(SocialUrlType urlType) => _pages.ContainsKey(urlType.ToString());

    /// <summary>
    /// Throws KeyNotFoundException when the network has no page, so ask HasPage first.
    /// </summary>
    public void OpenUrl(SocialUrlType urlType) => Platform.OpenLink(_pages[urlType.ToString()]);
}
