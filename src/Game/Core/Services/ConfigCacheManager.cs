using Farmstead.App;

namespace Farmstead.Core;

/// <summary>Services that are asked for all the time, at hand without looking them up.</summary>
public sealed class ConfigCacheManager : Singleton<ConfigCacheManager>
{
    public TextsSettings? TextsSettings { get; private set; }

    public MulticallLockerManager MulticallLockerManager { get; private set; } = null!;

    public DelayManager DelayManager { get; private set; } = null!;

    public override void Initialize()
    {
        base.Initialize();
        DelayManager = DelayManager.Instance;
        TextsSettings = GameContainer.Instance.TextsSettings;
        MulticallLockerManager = MulticallLockerManager.Instance;
    }
}
