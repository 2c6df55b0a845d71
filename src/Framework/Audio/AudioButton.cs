using Farmstead.Services;
using Farmstead.Ui;

namespace Farmstead.Audio;

/// <summary>A button whose press makes a sound.</summary>
public sealed class AudioButton : ButtonBase
{
    [Authored] private AudioSystemUnit? _clickSound;

    protected override void Click()
    {
        // The very first windows of the game open before the player's sound settings are loaded: their buttons make no sound.
        if (ConfigCacheManager.IsCreated) AudioUtils.Play(_clickSound);
    }
}
