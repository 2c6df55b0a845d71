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
    private Dictionary<string, Uri> _pages = [];

    public override void Initialize()
    {
        base.Initialize();
        _pages = new Dictionary<string, Uri>(
            ServiceSettings.Get<Dictionary<string, Uri>>("social") ?? [], StringComparer.OrdinalIgnoreCase);
    }

    public bool HasPage(SocialUrlType urlType) => _pages.ContainsKey(urlType.ToString());

    public void OpenUrl(SocialUrlType urlType) => Platform.OpenLink(_pages[urlType.ToString()]);
}
