using Farmstead.Audio;
using Farmstead.Ui;

namespace Farmstead.Levels;

/// <summary>Lets the player drive to the next level of the location, which then opens.</summary>
public sealed class GoNextLevelMapPopup : GoNextMapPopupBase
{
    /// <summary>The car that drives along the map's road.</summary>
    [Authored] private Rectangle _movingRoot = null!;

    /// <summary>The number of points that make up the car's way.</summary>
    [Authored(Least = 2)] private int _resolution = 24;

    /// <summary>How far before the next level the car stops, beside it.</summary>
    [Authored] private float _stopDistance = 235;

    /// <summary>Seconds until the level opens: the car is still on its way there.</summary>
    [Authored] private float _openDelay = 2;

    /// <summary>Seconds for which the player sees the open level after the arrival.</summary>
    [Authored] private float _stay = 1.1f;

    private AudioSystemSource? _mapTransitionSound;
    private Tween? _opening;
    private Tween? _staying;

    protected override void FinishInitialize(TransitionLocationMapPopupShowInfo info)
    {
        if (Map.CurrentMapUiElement is not { } current
            || info.TransferInfo.CurrentLocationInfo.LocationImpl is not LocalLocationInfoImpl { MapConfig: { } map })
            throw new InvalidOperationException(
                $"There is no map on which to go on from {info.TransferInfo.CurrentLevelInfo.Name}.");
        current.Complete();
        _movingRoot.AnchoredPosition = current.Rect.AnchoredPosition;
        _movingRoot.Object.MoveToFront();

        var way = map.Splines[current.Index];
        var path = new Vector3[_resolution];
        var reach = 1 - _stopDistance / way.Length;
        for (var i = 0; i < path.Length; i++)
            path[i] = new Vector3(way.PointAt(reach * i / (path.Length - 1)) + new Vector2(0, Map.StartPosition), 0);
        foreach (var tween in TweenList)
            if (tween is AnchoredPathMoveUiAnimationTween { MoveUiSettings: { } move }) move.Path = path;

        _mapTransitionSound = AudioUtils.Play(map.TransferSound);
        PlayVehicle("walk");
        var next = Map.UIElements[current.Index + 1];
        _opening = Tween.Wait(_openDelay, () => next.AnimationEnable(null)).InRealTime();
        Journey.Show(FinishMove);
    }

    protected override void HideImpl()
    {
        base.HideImpl();
        StopSound();
        _opening?.Kill();
        _staying?.Kill();
    }

    private void FinishMove()
    {
        StopSound();
        PlayVehicle("idle");
        _staying = Tween.Wait(_stay, InvokeCallback).InRealTime();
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
