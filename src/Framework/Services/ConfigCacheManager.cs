/*
 * Copies references to shared services into properties when Initialize runs, so that callers read
 * them from one object. Until then each property is null, and an instance replaced later is not
 * noticed here.
 */
using Farmstead.Audio;
using Farmstead.Core;
using Farmstead.Life;
using Farmstead.Outside;

namespace Farmstead.Services;

/// <summary>Services that are needed all the time, at hand without looking them up.</summary>
public sealed class ConfigCacheManager : Singleton<ConfigCacheManager>
{
    public TextsSettings? TextsSettings { get; private set; }

    public MulticallLockerManager MulticallLockerManager { get; private set; } = null!;

    public DelayManager DelayManager { get; private set; } = null!;

    public AudioSystemManager AudioSystemManager { get; private set; } = null!;

    public TapticManager TapticManager { get; private set; } = null!;

    public override void Initialize()
    {
        // Right of the equals sign the name means the class, as Instance is static; the property
        // of the same name is still null.
        DelayManager = DelayManager.Instance;
        TextsSettings = GameContainer.Instance.TextsSettings;
        TapticManager = TapticManager.Instance;
        MulticallLockerManager = MulticallLockerManager.Instance;
        AudioSystemManager = AudioSystemManager.Instance;
    }
}
