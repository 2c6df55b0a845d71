using Farmstead.Core;

namespace Farmstead.Levels;

/// <summary>
/// A place on the map to which the player has not come yet. A press says what is missing on the way there; once the road is
/// open, it leads to the window in which one sets out.
/// </summary>
public sealed class ClosedPlaceButton : ClosedButton
{
    /// <summary>The answer of the next place: {0} of the {1} stalls where the player is are finished.</summary>
    [Authored(Text = true)] private string _unfinished = "";

    /// <summary>The answer of places further on, with {0} for the name of the next one.</summary>
    [Authored(Text = true)] private string _later = "";

    /// <summary>The answer once the road there is open, where the window in which one sets out lies open already.</summary>
    [Authored(Text = true)] private string _open = "";

    /// <summary>The answer there while the price of the way, {0}, is still missing.</summary>
    [Authored(Text = true)] private string _saving = "";

    /// <summary>Gone when the road there is open.</summary>
    [Authored] private SceneObject _lock = null!;

    private LocationTransferInfo _way;

    /// <summary>Whether the player travels along the map, where no closed place answers.</summary>
    private bool _isOnTheWay;

    /// <summary>Whether the road leads here next. What is no place on the map stands for the next country.</summary>
    private bool IsNext => Object.GetAbove<LocationMapUiElement>() is { } place
        ? place.LevelInfo == _way.NextLevelInfo
        : _way.ChangeType == LocationChangeType.NextLocation;

    public override void Show()
    {
        base.Show();
        _way = LocationTransferManager.GetTransferInfo();
        _isOnTheWay = Object.GetAbove<GoNextMapPopupBase>() is not null;
        _lock.Active = _isOnTheWay || !IsNext || Level.Current is not { CanChangeLocation.Value: true };
    }

    protected override void Click()
    {
        if (_isOnTheWay || Level.Current is not { } level) return;
        var isOpen = level.CanChangeLocation.Value;
        if (IsNext && isOpen && Object.GetAbove<DefaultLocationMapPopup>() is { } map)
        {
            map.ClosePopup();
            LocationTransferManager.OpenWindow();
            return;
        }
        var all = level.StationsController.Stations.Count;
        Words = !IsNext ? Texts.Format(_later, Texts.Get(_way.NextLevelInfo.GetInfoImpl<LocalLevelInfoImpl>()?.Name ?? ""))
            : !isOpen ? Texts.Format(_unfinished, all - level.StationsController.NotMaxStations.Count, all)
            : level.ChangeLocationReady.Value ? _open
            : Texts.Format(_saving, StringUtils.PriceToString(level.GoNextLocationPrice.Value));
        base.Click();
    }
}
