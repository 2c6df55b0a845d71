using Farmstead.Services;
using Farmstead.Ui;

namespace Farmstead.Audio;

/// <summary>A button whose press makes a sound.</summary>
public sealed class AudioButton : ButtonBase
{
    [Authored] private AudioSystemUnit? _clickSound;

    protected override void Click()
    {
        base.Click();
        // The first windows stand before the player's settings are loaded.
        if (ConfigCacheManager.IsCreated) AudioUtils.Play(_clickSound);
    }
}
