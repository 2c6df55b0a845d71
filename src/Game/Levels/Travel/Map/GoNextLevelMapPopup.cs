using Farmstead.Audio;
using Farmstead.Ui;

namespace Farmstead.Levels;

/// <summary>Lets the player drive to the next level of the location, which then opens.</summary>
public sealed class GoNextLevelMapPopup : GoNextMapPopupBase
{
    /// <summary>The car that drives along the map's road.</summary>
    [Authored] private Rectangle _movingRoot = null!;

    /// <summary>The points of the way; it ends one short of the level, beside it.</summary>
    [Authored] private int _resolution = 24;

    private LocationMapUiElement? _nextMapUi;
    private AudioSystemSource? _mapTransitionSound;

    protected override void FinishInitialize(TransitionLocationMapPopupShowInfo info)
    {
        base.FinishInitialize(info);
        if (Map.CurrentMapUiElement is not { } current
            || info.TransferInfo.CurrentLocationInfo.LocationImpl is not LocalLocationInfoImpl { MapConfig: { } map })
            throw new InvalidOperationException(
                $"There is no map on which to go on from {info.TransferInfo.CurrentLevelInfo.Name}.");
        _nextMapUi = Map.UIElements[current.Index + 1];
        _movingRoot.AnchoredPosition = current.Rect.AnchoredPosition;
        _movingRoot.Object.MoveToFront();

        var way = map.Splines[current.Index];
        var path = new Vector3[_resolution];
        for (var i = 0; i < path.Length; i++)
            path[i] = new Vector3(way.PointAt((float)i / _resolution) + new Vector2(0, Map.StartPosition), 0);
        foreach (var tween in TweenList)
            if (tween is AnchoredPathMoveUiAnimationTween { MoveUiSettings: { } move }) move.Path = path;

        _mapTransitionSound = AudioUtils.Play(map.TransferSound);
        PlayVehicle("walk");
        Journey.Show(FinishMove);
    }

    protected override void HideImpl()
    {
        base.HideImpl();
        StopSound();
        _nextMapUi = null;
    }

    private void FinishMove()
    {
        StopSound();
        PlayVehicle("idle");
        // The vehicle has come to a stand right on it.
        _nextMapUi?.Object.MoveToFront();
        _nextMapUi?.AnimationEnable(InvokeCallback);
    }

    private void PlayVehicle(string animation)
    {
        foreach (var vehicle in _movingRoot.Object.GetBelow<Skeleton>()) vehicle.Play(animation, loop: true);
    }

    private void StopSound()
    {
        AudioUtils.Stop(_mapTransitionSound);
        _mapTransitionSound = null;
    }
}
