using Farmstead.Core;

namespace Farmstead.Money;

/// <summary>A picture of the currency that the current level earns.</summary>
public sealed class LevelCurrencyIcon : Component, IFollower
{
    [Authored] private Image _image = null!;

    /// <summary>Whether the picture is a pile of the level's currency, not a single piece.</summary>
    [Authored] private bool _isPile;

    /// <summary>A piece of the currency within a text.</summary>
    public static string TextTag => Find(LevelCurrencyHandler.Instance.CurrentHandler.Value, 1)?.TextTag ?? "";

    protected override void OnCreated() => this.Follow(LevelCurrencyHandler.Instance.CurrentHandler, Refresh);

    protected override void OnDestroyed() => this.StopFollowing();

    private static Sprite? Find(ICurrencyHandler? currency, double amount) =>
        currency?.CurrencyData.DefaultReward?.UiInfo("").SpriteFor(amount);

    private void Refresh(ICurrencyHandler? currency)
    {
        if (Find(currency, _isPile ? double.MaxValue : 1) is { } sprite) _image.Sprite = sprite;
    }
}
