using Farmstead.Core;
using Farmstead.Effects;
using Farmstead.Money;
using Farmstead.Tasks;
using Farmstead.Ui;

namespace Farmstead.Economy;

/// <summary>A request to show the popup of a station, and the camera that sees the station.</summary>
public sealed class StationPopupInfoBase : PopupShowInfo
{
    public required StationContainer Station { get; init; }

    /// <summary>The camera of the level.</summary>
    public required Camera Camera { get; init; }
}

/// <summary>A popup that points at its station, also while the view moves, and sells its next step.</summary>
public abstract class StationPopupBase : PopupBase
{
    /// <summary>
    /// Up to here, as a share of the screen's width, a station stands on the left: those in the middle have their popup on the
    /// right.
    /// </summary>
    private const float EndOfLeft = 0.45f;

    /// <summary>How far the tip of a popup beside the farm reaches into the popup's frame.</summary>
    private const float Frame = 12;

    /// <summary>How much of a popup's edge is round, and bears no tip.</summary>
    private const float Corner = 56;

    /// <summary>How long the tip of a popup beside the farm is at least: it may reach over the edge of the station.</summary>
    private const float ShortestTip = 76;
    /// <summary>The part of a station's popup that moves. It hangs on the lower left corner of its parent.</summary>
    [Authored] private Rectangle _contentRoot = null!;

    /// <summary>The button that pays for the station's next step.</summary>
    [Authored] private MultiStateUiController _spendButton = null!;

    [Authored] private GameImpactInfo _showImpact = new();
    [Authored] private GameImpactInfo _hideImpact = new();

    /// <summary>How far the station's popup stays away from the sides of the screen.</summary>
    [Authored] private float _popupBorderOffset;

    /// <summary>The arrow that points from the station's popup at the station, below or above the popup.</summary>
    [Authored] private Rectangle? _arrowPoint;

    /// <summary>How far to the side the arrow of a station's popup may lie before it begins to lean.</summary>
    [Authored] private float _defaultArrowOffset;

    /// <summary>How far from the middle of the station's popup the arrow goes at most.</summary>
    [Authored] private float _maxArrowOffset;

    /// <summary>
    /// Degrees by which the arrow of the station's popup leans, where it begins to lean and where it goes no further.
    /// </summary>
    [Authored] private MinMaxFloat _arrowRotation;

    /// <summary>
    /// How far beside the farm a station's popup stands, at the height of the station, where the window has room for that. 0 for
    /// a popup that stands over the farm.
    /// </summary>
    [Authored] private float _sideDistance;

    /// <summary>
    /// The tip that leads from a popup beside the farm to the station: a child of the popup, drawn as it points to the right.
    /// </summary>
    [Authored] private Rectangle? _sideTip;

    private Rectangle? _root;
    private bool _shouldUpdate;

    public StationPopupInfoBase? Info { get; private set; }

    public MultiStateUiController SpendButton => _spendButton;

    public Vector2 Size => _contentRoot.Size;

    public override bool CoversScreen => true;

    /// <summary>Whether the popup stands beside the farm, where it covers no station.</summary>
    protected bool StandsBeside => _sideDistance > 0;

    private Vector3 StallCenter => new(Info!.Station.StallArea.Center, 0);

    protected float ScreenHeight => _root!.Size.Y;

    protected float ScreenWidth => _root!.Size.X;

    public override void Create()
    {
        base.Create();
        _root = Object.Parent?.Rectangle ?? Rectangle;
        _shouldUpdate = false;
    }

    public void SetPrice(double value) => _spendButton.SpendImpl!.SetSpendValue(value, true);

    protected override void PreShowImpl()
    {
        base.PreShowImpl();
        Info = ShowData as StationPopupInfoBase;
        Place();
    }

    protected override void ShowImpl()
    {
        base.ShowImpl();
        if (Info is null) return;
        // The popup with the hint about a task would cover the text of the station's popup.
        TaskInfoPopup.FallSilent();
        this.Hear(_spendButton, SpendButtonOnOnSuccess);
        ApplyInfo();
        _showImpact.Impact();
        _shouldUpdate = true;
    }

    protected override void HideImpl()
    {
        base.HideImpl();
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

    protected virtual void ApplyInfo() => _spendButton.SpendImpl!.SetSpendSettings(Info!.Station.SpendSettings, false);

    protected virtual void DisposeInfo() { }

    /// <summary>Called when the player has paid for the station.</summary>
    protected virtual void SpendButtonOnOnSuccess() { }

    /// <summary>The height of the pivot of the station's popup over the lower edge of the screen.</summary>
    protected virtual float FindHeight() => ToRoot(StandsBeside ? StallCenter : Info!.Station.PopupPoint.Position).Y;

    /// <summary>Finds where a place of the level is seen, from the lower left corner of the popup's parent.</summary>
    protected Vector2 ToRoot(Vector3 place)
    {
        var seen = Info!.Camera.WorldToViewport(place);
        return new Vector2(seen.X, seen.Y) * _root!.Size;
    }

    protected virtual void Place()
    {
        if (Info is null || _root is null) return;
        if (StandsBeside) PlaceBeside();
        else PlaceOver();
    }

    /// <summary>Stations on the left have their popup on the left, all others on the right.</summary>
    private void PlaceBeside()
    {
        var (stall, width) = (Info!.Station.StallArea, ScreenWidth);
        var isLeft = ToRoot(StallCenter).X < width * EndOfLeft;
        var side = isLeft ? -1 : 1;
        var distance = Math.Min(_sideDistance, Screen.Beside - Size.X - _popupBorderOffset);
        var edge = isLeft ? -distance : width + distance;
        _contentRoot.AnchoredPosition = new Vector2(edge + side * Size.X / 2, FindHeight());
        if (_sideTip is null) return;
        var way = Math.Abs(edge - ToRoot(new Vector3(isLeft ? stall.Min : stall.Max, 0)).X);
        _sideTip.SetSize(0, Math.Max(way, ShortestTip));
        _sideTip.LocalScale = new Vector3(-side, 1, 1);
        var height = ToRoot(StallCenter).Y - _contentRoot.AnchoredPosition.Y;
        var reach = Math.Max(0, (Size.Y - _sideTip.Size.Y) / 2 - Corner);
        _sideTip.AnchoredPosition = new Vector2(side * (Frame - Size.X / 2), Math.Clamp(height, -reach, reach));
    }

    private void PlaceOver()
    {
        var (width, reach) = (ScreenWidth, Size.X / 2 + _popupBorderOffset);
        var wanted = ToRoot(Info!.Station.PopupPoint.Position).X;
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
