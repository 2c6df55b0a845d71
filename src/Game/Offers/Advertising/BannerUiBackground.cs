/*
 * Lays a coloured sheet behind the advert strip by copying BannerShowInfo at the start and on each
 * OnChanged; only its Show and Hide raise that event, so colour and location must be set before
 * Show.
 */
using Farmstead.Ui;

namespace Farmstead.Offers;

/// <summary>The background of the strip of adverts, as wide as the screen.</summary>
public sealed class BannerUiBackground : Component
{
    /// <summary>On while there is a strip of adverts.</summary>
    [Authored] private SwitchableUiElementBase _switchable = null!;

    [Authored] private Image _paper = null!;

    protected override void OnStarted()
    {
        // The event tells only of later changes, so a strip that is already shown needs the direct
        // call to Refresh.
        BannerShowInfo.Current.OnChanged += Refresh;
        Refresh();
    }

    protected override void OnDestroyed() => BannerShowInfo.Current.OnChanged -= Refresh;

    private void Refresh()
    {
        var banner = BannerShowInfo.Current;
        _switchable.SwitchActivity(banner.IsActive);
        if (!banner.IsActive) return;
        _paper.Color = banner.Color;
        var edge = banner.HeightLocation switch
        {
            CommonBannerHeightLocation.Bottom => 0,
            CommonBannerHeightLocation.Top => 1,
            _ => 0.5f,
        };
        // Both anchors share one height, so SizeDelta.Y is the full strip height; with the pivot
        // there too, edge 0 grows upwards from the bottom and 1 downwards from the top.
        var rect = _paper.Rectangle;
        (rect.AnchorMin, rect.AnchorMax, rect.Pivot) = (new Vector2(0, edge), new Vector2(1, edge), new Vector2(0.5f, edge));
        (rect.SizeDelta, rect.AnchoredPosition) = (new Vector2(0, banner.Height), Vector2.Zero);
    }
}
