namespace Farmstead.Offers;

/// <summary>Where on the screen an advert's strip lies.</summary>
public enum CommonBannerHeightLocation
{
    Bottom = 0,
    Center = 1,
    Top = 2,
}

/// <summary>
/// The advert's strip as the interface sees it: one record for the whole game, which whoever shows adverts keeps up to date.
/// </summary>
public sealed class BannerShowInfo
{
    private static readonly PerHost<BannerShowInfo> Kept = new();

    /// <summary>Raised when the strip of adverts was shown or hidden.</summary>
    public event Action? OnChanged;

    public static BannerShowInfo Current => Kept.Value;

    public bool IsActive { get; private set; }

    public CommonBannerHeightLocation HeightLocation { get; set; }

    /// <summary>The height of the advert's strip in units; 0 while it is hidden.</summary>
    public float Height { get; private set; }

    public Color Color { get; set; } = Color.White;

    public void Show(float height) => Change(true, height);

    public void Hide() => Change(false, 0);

    private void Change(bool isActive, float height)
    {
        (IsActive, Height) = (isActive, height);
        OnChanged?.Invoke();
    }
}
