using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.Offers;

/// <summary>Keeps the content of a screen clear of what the system and the adverts cover.</summary>
public sealed class AutoResizeRectUiController : Component, IScreenComponent
{
    /// <summary>The rectangle that is kept clear; left out, the one on this same object.</summary>
    [Authored(Own = true)] private Rectangle? _rectTransform;

    /// <summary>The part of the screen that is covered, such as by an advert, and that the rectangle stays clear of.</summary>
    [Authored] private RectType _rectType = RectType.All;

    [Authored] private bool _isResizeX = true;
    [Authored] private bool _isResizeY = true;

    /// <summary>The room that is given back at the upper edge of the screen where the system covers something.</summary>
    [Authored(Signed = true)] private float _topOffset;

    /// <summary>The room that is taken at the lower edge of the screen where the system covers something.</summary>
    [Authored(Signed = true)] private float _bottomOffset;

    /// <summary>
    /// How far the upper right corner of a window's content moves while something covers a part of the screen.
    /// </summary>
    [Authored] private Vector2 _offsets;

    /// <summary>How far the whole content moves while an advert covers a part of the screen.</summary>
    [Authored] private Vector2 _positionOffsets;

    private Vector2 _baseAnchorMin;
    private Vector2 _baseAnchorMax;
    private Vector2 _baseOffsetMin;
    private Vector2 _baseOffsetMax;

    [Flags]
    public enum RectType
    {
        None = 0,
        Banner = 1,
        SafeArea = 2,
        All = -1,
    }

    public ICanvasVisual VisualRoot { get; set; } = null!;

    private Rectangle Fitted => _rectTransform ?? Rectangle;

    public void Create()
    {
        (_baseAnchorMin, _baseAnchorMax) = (Fitted.AnchorMin, Fitted.AnchorMax);
        (_baseOffsetMin, _baseOffsetMax) = (Fitted.OffsetMin, Fitted.OffsetMax);
    }

    public void Show()
    {
        var banner = BannerShowInfo.Current;
        banner.OnChanged += Refresh;
        this.AtEnd(() => banner.OnChanged -= Refresh);
        this.HearScreenSize(Refresh);
        Refresh();
    }

    public void Refresh()
    {
        var screen = Screen.Size;
        var area = FindFreeArea(screen);
        var (min, max) = (area.Min / screen, area.Max / screen);
        Fitted.AnchorMin = new Vector2(_isResizeX ? min.X : _baseAnchorMin.X, _isResizeY ? min.Y : _baseAnchorMin.Y);
        Fitted.AnchorMax = new Vector2(_isResizeX ? max.X : _baseAnchorMax.X, _isResizeY ? max.Y : _baseAnchorMax.Y);
        (Fitted.OffsetMin, Fitted.OffsetMax) = (_baseOffsetMin, _baseOffsetMax);
        if (area.Size == screen) return;
        Fitted.OffsetMax += _offsets;
        Fitted.AnchoredPosition += _positionOffsets;
    }

    /// <summary>The strip of adverts outlives a restart, which takes screens away without closing them.</summary>
    protected override void OnDestroyed() => this.StopFollowing();

    private Area FindFreeArea(Vector2 screen)
    {
        var area = new Area(Vector2.Zero, screen);
        if (_rectType.HasFlag(RectType.SafeArea))
            area = ComponentUtils.ApplyOffsets(ScreensManager.Instance.SafeArea(screen), screen, _topOffset, _bottomOffset);
        var banner = BannerShowInfo.Current;
        if (!_rectType.HasFlag(RectType.Banner) || !banner.IsActive || banner.HeightLocation == CommonBannerHeightLocation.Center)
            return area;
        var bottom = banner.HeightLocation == CommonBannerHeightLocation.Bottom ? banner.Height : 0;
        return new Area(area.Min.X, area.Min.Y + bottom, area.Width, area.Height - banner.Height);
    }
}
