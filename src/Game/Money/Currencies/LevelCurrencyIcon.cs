using Farmstead.Core;

namespace Farmstead.Money;

/// <summary>A picture of the currency that the current level earns.</summary>
public sealed class LevelCurrencyIcon : Component, IFollower
{
    [Authored] private Image _image = null!;

    /// <summary>Whether the picture is a pile of the level's currency, not a single piece.</summary>
    [Authored] private bool _isPile;

    protected override void OnCreated() => this.Follow(LevelCurrencyHandler.Instance.CurrentHandler, Refresh);

    protected override void OnDestroyed() => this.StopFollowing();

    private void Refresh(ICurrencyHandler? currency)
    {
        if (currency?.CurrencyData.DefaultReward is { } reward)
            _image.Sprite = reward.UiInfo("").SpriteFor(_isPile ? double.MaxValue : 1);
    }
}
