using Farmstead.Audio;
using Farmstead.Core;
using Farmstead.Outside;
using Farmstead.Services;

namespace Farmstead.Effects;

/// <summary>A sound and a knock in the hand that belong together. Those with the same key are not repeated in a burst.</summary>
public class GameImpactInfo
{
    [Authored] public ImpactFeedback Taptic { get; private set; } = ImpactFeedback.None;

    /// <summary>Several knocks that are felt in place of the single one.</summary>
    [Authored] private HapticPattern? _tapticId;

    [Authored] public AudioSystemUnit? SfxUnit { get; private set; }

    /// <summary>
    /// Under which key a sound and its vibration count as the same, and for how many seconds they are not repeated.
    /// </summary>
    [Authored] private MulticallInfo _multicall = MulticallInfo.Default;

    public void SetSfxUnit(AudioSystemUnit? unit) => SfxUnit = unit;

    /// <summary>
    /// Lets something that happens in the game be felt and heard; false when the game is not ready for that, or the last time
    /// was just now.
    /// </summary>
    public virtual bool Impact()
    {
        if (!ConfigCacheManager.IsCreated || !MulticallLockerUtils.TryPlay(_multicall)) return false;
        ConfigCacheManager.Instance.AudioSystemManager.Play(SfxUnit);
        ConfigCacheManager.Instance.TapticManager.Impact(Taptic, _tapticId);
        return true;
    }

    public override string ToString() => $"{_tapticId?.Name ?? Taptic.ToString()}, {SfxUnit?.Name ?? "no sound"}";
}

/// <summary>A sound with a vibration that is described once and used by several owners.</summary>
public sealed class ScriptableImpactInfo : ConfigAsset
{
    [Authored] private GameImpactInfo _impactInfo = new();

    public bool Impact() => _impactInfo.Impact();
}
