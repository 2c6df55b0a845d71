using Farmstead.Ui;

namespace Farmstead.Levels;

/// <summary>A request to show the map of the location that the player is in.</summary>
public class LocationMapPopupShowInfo : PopupShowInfo
{
    public LocationTransferInfo TransferInfo { get; set; }
}

/// <summary>A request to show the way to the next level.</summary>
public sealed class TransitionLocationMapPopupShowInfo : LocationMapPopupShowInfo
{
    /// <summary>Called when the player has arrived at the next level.</summary>
    public Action? Callback { get; set; }
}

/// <summary>A popup with the map of a location.</summary>
public class LocationMapPopupBase : PopupBase
{
    [Authored] private LocationMapUiController _currentMapUiController = null!;

    private bool _hasMap;

    protected LocationMapUiController Map => _currentMapUiController;

    protected override void ShowImpl()
    {
        if (ShowData is not LocationMapPopupShowInfo info) return;
        var (level, location) = info.TransferInfo.GetData(LocationInfoType.Current);
        _hasMap = true;
        _currentMapUiController.Initialize(level, location, this);
    }

    /// <summary>The map fades away with the window.</summary>
    protected override void HideFinishImpl()
    {
        if (!_hasMap) return;
        _hasMap = false;
        _currentMapUiController.Dispose();
    }
}

/// <summary>A map on which the player looks around.</summary>
public sealed class DefaultLocationMapPopup : LocationMapPopupBase;

/// <summary>A map that shows how the player travels, and calls back on arrival.</summary>
public abstract class GoNextMapPopupBase : LocationMapPopupBase
{
    /// <summary>Moves the map's picture along on the journey.</summary>
    [Authored] private DynamicShowHideUiElementsSequence _dynamic = new();

    private TransitionLocationMapPopupShowInfo? _showInfo;

    /// <summary>Whether the journey along the map has begun. False when something of the map is missing.</summary>
    public bool IsUnderWay { get; private set; }

    protected DynamicShowHideUiElementsSequence Journey => _dynamic;

    /// <summary>The animations that move the first of the pictures which travel along the map.</summary>
    protected IReadOnlyList<UiAnimationTweenBase> TweenList =>
        _dynamic.ShowAnimation?.SequenceInfo.ElementInfos[0].AnimationTween.AnimationTweens ?? [];

    public override void Create()
    {
        base.Create();
        _dynamic.Create();
    }

    protected override void ShowImpl()
    {
        base.ShowImpl();
        if (ShowData is not TransitionLocationMapPopupShowInfo info) return;
        _showInfo = info;
        FinishInitialize(info);
        IsUnderWay = true;
    }

    protected override void HideImpl()
    {
        _showInfo = null;
        IsUnderWay = false;
        _dynamic.Close();
    }

    /// <summary>The map is set up, and the journey may begin.</summary>
    protected virtual void FinishInitialize(TransitionLocationMapPopupShowInfo info) { }

    protected void InvokeCallback() => _showInfo?.Callback?.Invoke();
}
