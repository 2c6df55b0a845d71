using Farmstead.Configs;
using Farmstead.Services;

namespace Farmstead.Core;

public enum SocialUrlType
{
    None = 0,
    Facebook = 1,
    Instagram = 2,
    Twitter = 3,
}

/// <summary>The game's page on a social network.</summary>
[Authored]
public sealed class SocialUrlElement
{
    [Authored] private SocialUrlType _urlType;

    public SocialUrlType UrlType => _urlType;

    [Authored] public UrlConfig UrlConfig { get; private set; } = null!;
}

/// <summary>Where the game can be found on social networks.</summary>
public sealed class SocialConfig : ConfigAsset
{
    [Authored] public List<SocialUrlElement> SocialUrls { get; private set; } = [];

    public UrlConfig GetUrl(SocialUrlType socialUrlType) =>
        SocialUrls.Find(element => element.UrlType == socialUrlType)?.UrlConfig
        ?? throw new InvalidOperationException($"The game has no page for {socialUrlType}.");
}

/// <summary>Opens the game's pages on social networks.</summary>
public sealed class SocialManager : Singleton<SocialManager>
{
    private SocialConfig _config = null!;

    public override void Initialize()
    {
        base.Initialize();
        // A game without pages needs no config for them.
        _config = GameConfigsProvider.Instance.Configs.OfType<SocialConfig>().FirstOrDefault()
            ?? throw new InvalidOperationException("The content has no SocialConfig.");
    }

    public void OpenUrl(SocialUrlType urlType) => _config.GetUrl(urlType).OpenLink();
}
