using Farmstead.Core;
using Farmstead.Effects;
using Farmstead.Levels;
using Farmstead.Money;
using Farmstead.Tasks;
using Farmstead.Ui;

namespace Farmstead.Economy;

/// <summary>A request to show the popup of a station.</summary>
public sealed class StationPopupInfoBase : PopupShowInfo, IAboutPlace
{
    public required StationContainer Station { get; init; }

    /// <summary>The camera of the level.</summary>
    public required Camera Camera { get; init; }

    public Area? Place => Station.TapArea.Stall;
}

/// <summary>A popup that points at its station, also while the view moves, and sells its next step.</summary>
public abstract class StationPopupBase : PopupBase
{
    /// <summary>The part that moves. It hangs on the lower left corner of its parent.</summary>
    [Authored] private Rectangle _contentRoot = null!;

    /// <summary>Pays for the next step.</summary>
    [Authored] public MultiStateUiController SpendButton { get; private set; } = null!;

    [Authored] private GameImpactInfo _showImpact = new();
    [Authored] private GameImpactInfo _hideImpact = new();

    /// <summary>How far the popup stays away from the sides of the screen.</summary>
    [Authored(Signed = true)] private float _popupBorderOffset;

    /// <summary>Points at the station, from below or above.</summary>
    [Authored] private Rectangle? _arrowPoint;

    /// <summary>How far to the side the arrow may lie before it begins to lean.</summary>
    [Authored(Signed = true)] private float _defaultArrowOffset;

    /// <summary>How far from the middle the arrow goes at most.</summary>
    [Authored] private float _maxArrowOffset;

    /// <summary>Degrees by which the arrow leans, where it begins to lean and where it goes no further.</summary>
    [Authored(Signed = true)] private MinMaxFloat _arrowRotation;

    private Rectangle? _root;
    private bool _shouldUpdate;

    public StationPopupInfoBase? Info { get; private set; }

    public Vector2 Size => _contentRoot.Size;

    public override bool CoversScreen => true;

    /// <summary>How far the popup reaches up from its pivot.</summary>
    protected float Reach => (1 - _contentRoot.Pivot.Y) * Size.Y;

    protected float ScreenHeight => _root!.Size.Y;

    protected float ScreenWidth => _root!.Size.X;

    protected virtual float SideBorder => _popupBorderOffset;

    /// <summary>
    /// On which side of the station the popup stands: 1 on the right, -1 on the left, 0 where it has its place above or below.
    /// </summary>
    protected int Side => IsBeside
        ? Math.Sign(_contentRoot.Position.X - Camera.Level!.WorldToScreen(Info!.Station.PopupPoint.Position).X) : 0;

    private bool IsBeside => _contentRoot.Object.Get<BesidePlace>() is { Enabled: true };

    public override void Create()
    {
        base.Create();
        _root = Object.Parent?.Rectangle ?? Rectangle;
        _shouldUpdate = false;
    }

    public void SetPrice(double value) => SpendButton.SpendImpl!.SetSpendValue(value, true);

    protected override void PreShowImpl()
    {
        Info = ShowData as StationPopupInfoBase;
        Place();
    }

    protected override void ShowImpl()
    {
        if (Info is null) return;
        // The popup with the hint about a task would cover the text.
        TaskInfoPopup.FallSilent();
        this.Hear(SpendButton, SpendButtonOnOnSuccess);
        ApplyInfo();
        _showImpact.Impact();
        _shouldUpdate = true;
    }

    protected override void HideImpl()
    {
        _shouldUpdate = false;
        if (Info is null) return;
        if (HideData is { ShouldHideWithAnimation: true }) _hideImpact.Impact();
        DisposeInfo();
        Info = null;
    }

    protected override void OnLateUpdate()
    {
        if (_shouldUpdate) Place();
    }

    protected virtual void ApplyInfo() => SpendButton.SpendImpl!.SetSpendSettings(Info!.Station.SpendSettings, false);

    protected virtual void DisposeInfo() { }

    protected virtual void SpendButtonOnOnSuccess() { }

    /// <summary>The height of the pivot over the lower edge of the screen.</summary>
    protected virtual float FindHeight() => ToRoot(Info!.Station.PopupPoint.Position).Y;

    /// <summary>Finds where a place of the level is seen, from the lower left corner of the popup's parent.</summary>
    protected Vector2 ToRoot(Vector3 place)
    {
        var seen = Info!.Camera.WorldToViewport(place);
        return new Vector2(seen.X, seen.Y) * _root!.Size;
    }

    protected virtual void Place()
    {
        if (Info is null || _root is null) return;
        // In a wide window it stands where that places it.
        if (IsBeside) return;
        var (width, reach) = (_root.Size.X, Size.X / 2 + SideBorder);
        var wanted = ToRoot(Info.Station.PopupPoint.Position).X;
        var x = wanted > width / 2 ? Math.Min(wanted, width - reach) : Math.Max(wanted, reach);
        _contentRoot.AnchoredPosition = new Vector2(x, FindHeight());
        PlaceArrow(wanted - x);
    }

    /// <param name="distance">How far to the side the station stands from the middle of its popup.</param>
    private void PlaceArrow(float distance)
    {
        if (_arrowPoint is null) return;
        var offset = Math.Min(Math.Abs(distance), _maxArrowOffset);
        var lean = offset > _defaultArrowOffset
            ? _arrowRotation.ValueByRatio((offset - _defaultArrowOffset) / (_maxArrowOffset - _defaultArrowOffset))
            : _arrowRotation.Min;
        var side = distance < 0 ? -1 : 1;
        _arrowPoint.LocalAngles = new Vector3(0, 0, side * lean);
        _arrowPoint.AnchoredPosition = _arrowPoint.AnchoredPosition with { X = side * offset };
    }
}
