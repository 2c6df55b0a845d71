using Farmstead.Configs;
using Farmstead.Core;
using Farmstead.Money;
using Farmstead.Outside;
using Farmstead.Saving;
using Farmstead.Services;
using Farmstead.Skins;

namespace Farmstead.Rewards;

/// <summary>The web links by which players can come, each with its promise.</summary>
public sealed class DeepLinksConfig : ConfigAsset
{
    [Authored] public List<DeepLinkImplementation> Implementations { get; private set; } = [];
}

/// <summary>Keeps what web links have promised to those who come by them.</summary>
public sealed class DeepLinkHandler : Singleton<DeepLinkHandler>
{
    private IReadOnlyList<DeepLinkImplementation> _implementations = [];

    public override void Initialize()
    {
        _implementations = GameConfigsProvider.Instance.GetConfig<DeepLinksConfig>()?.Implementations ?? [];
        var links = AppsflyerProvider.Instance;
        links.OnDeepLinkFetch += HandleDeepLink;
        this.AtEnd(() => links.OnDeepLinkFetch -= HandleDeepLink);
        foreach (var link in links.TakeEarlyLinks()) HandleDeepLink(link);
    }

    /// <summary>Does what a web link into the game has promised to the player. An unknown link does nothing.</summary>
    public void HandleDeepLink(string deepLink) => GetImplementation(deepLink)?.Apply();

    public DeepLinkImplementation? GetImplementation(string key) => _implementations.FirstOrDefault(link => link.Key == key);
}

/// <summary>What is saved of links: those that the player has come by.</summary>
[SaveName("ResourceDeepLinkSaveData")]
public sealed class ResourceDeepLinkSaveData : StovanicSaveData
{
    [StovanicSave] public SafeDictionary<string, bool> CollectedList { get; private set; } = [];
}

/// <summary>What the game promises to players who come by one certain web link.</summary>
public abstract class DeepLinkImplementation : ConfigAsset
{
    /// <summary>The word in a web link by which the game finds what the link promises to the player.</summary>
    [Authored, Guid] public string Key { get; private set; } = "";

    protected bool IsCollected
    {
        get => Data.CollectedList.GetValueSave(Key, false);
        set => Data.CollectedList[Key] = value;
    }

    private static ResourceDeepLinkSaveData Data => StovanicSave.Instance.GetData<ResourceDeepLinkSaveData>()!;

    public abstract void Apply();
}

/// <summary>A web link that gives something to the player, once.</summary>
public sealed class ResourceDeepLinkImplementation : DeepLinkImplementation
{
    private const string Placement = "deep_link";

    [Authored] private CommonRewardEntity _reward = null!;

    /// <summary>Whether a piece of clothing from the link is worn at once if it is better.</summary>
    [Authored] private bool _shouldUse = true;

    public override void Apply()
    {
        if (IsCollected) return;
        IsCollected = true;
        new CommonRewardEntity(_reward).Collect(new ResourceChangeInfo(Placement));
        if (_shouldUse && _reward.Reward is ISkinReward skin) LocalSkinsHandler.Instance.WearIfBetter(skin);
    }
}
