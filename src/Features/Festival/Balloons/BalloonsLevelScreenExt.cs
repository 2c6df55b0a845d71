/*
 * Gives each balloon of the level a pooled view while it flies. A tap adds a pooled reward view
 * and, for a top reward, a label with words. Three lists hold what is on the screen, so that
 * disposal can return it to the pools. Reward views and labels do not wait for their balloon: they
 * go back when their own animation ends.
 */
using Farmstead.Core;
using Farmstead.Levels;
using Farmstead.Rewards;

namespace Farmstead.Festival;

/// <summary>Shows the level's balloons, and what comes out of them.</summary>
public sealed class BalloonsLevelScreenExt : LevelExtLevelScreenExt<BalloonsMiniGameLevelExt>
{
    /// <summary>
    /// The area of the screen where balloons rise: below everything that the player must still be able to press.
    /// </summary>
    [Authored] private Rectangle _spawnRoot = null!;

    /// <summary>
    /// The view of the reward that appears in place of a balloon. The amount takes the colour of the words beside it.
    /// </summary>
    [Authored] private RewardView _rewardPrefab = null!;

    private readonly List<BalloonView> _balloonViews = [];
    private readonly List<RewardView> _rewardViews = [];
    private readonly List<RewardLabelView> _labelViews = [];
    /// <summary>
    /// The text colour of the first reward view, read before any tint. A reused view may still
    /// carry a label's colour, so ShowReward sets the colour each time.
    /// </summary>
    private Color? _defaultTextColor;

    protected override void InitLevelExtImpl()
    {
        LevelExt!.OnBalloonSpawned += Show;
        LevelExt.OnBalloonHidden += Hide;
        // Balloons that spawned before this screen listened are not announced again, so they are
        // taken from the list.
        foreach (var balloon in LevelExt.Balloons) Show(balloon);
    }

    protected override void DisposeLevelExtImpl()
    {
        LevelExt!.OnBalloonSpawned -= Show;
        LevelExt.OnBalloonHidden -= Hide;
        while (_balloonViews.Count > 0) Hide(_balloonViews[^1].Info);
        while (_rewardViews.Count > 0) Return(_rewardViews[^1]);
        while (_labelViews.Count > 0) Return(_labelViews[^1]);
    }

    private void Show(BalloonInfo balloon)
    {
        var view = PoolUtils.GetFromPool(balloon.BallonPrefab, _spawnRoot.Object);
        view.Initialize(balloon, MainScreen, _spawnRoot.Size);
        _balloonViews.Add(view);
        // The level subscribes Collect before it raises OnBalloonSpawned, so on a tap the reward
        // is already assigned when ShowReward reads it.
        balloon.OnClicked += ShowReward;
    }

    private void Hide(BalloonInfo balloon)
    {
        balloon.OnClicked -= ShowReward;
        if (_balloonViews.Find(shown => shown.Info == balloon) is not { } view) return;
        _balloonViews.Remove(view);
        view.Dispose();
        PoolUtils.ReturnObject(view);
    }

    private void ShowReward(BalloonInfo balloon, Vector3 position)
    {
        // When no reward could be drawn these are null, and the balloon bursts without a reward
        // view.
        if (balloon is not { RewardConfig: { } config, SourceReward: { } source, Rewards: { } given }) return;
        var view = PoolUtils.GetFromPool(_rewardPrefab, _spawnRoot.Object);
        _rewardViews.Add(view);
        view.Object.MoveToFront();
        view.Root.Position = position;
        view.Initialize(
            new CommonRewardEntity(config.IsSpawnTargetRewardView ? given.FirstReward ?? source : source), MainScreen, null);
        Color? greatColor = config.IsTopRarity ? ShowWords(balloon.ConfigExt, position) : null;
        if (view.GetExt<ValueRewardUiExt>()?.Text is { } text)
        {
            _defaultTextColor ??= text.Color;
            text.Color = greatColor ?? _defaultTextColor.Value;
        }
        if (view.GetExt<AnimateManualRewardUiExt>() is { } animation)
            animation.PlayShowAnimation(shown => shown.PlayHideAnimation(_ => Return(view)));
        else Return(view);
    }

    private Color ShowWords(BalloonsMiniGameConfigExt config, Vector3 position)
    {
        var label = PoolUtils.GetFromPool(config.RewardWinLabelViews.GetRandomElement()!, _spawnRoot.Object);
        _labelViews.Add(label);
        label.Object.MoveToFront();
        label.Transform.Position = position;
        // Balloons fly so near to the edge that words in their middle would be cut off there.
        var place = label.Object.Rectangle!;
        var room = (_spawnRoot.Size.X - place.Size.X) / 2;
        // With an area 1000 wide and a label 300 wide, room is 350, so an X of 450 becomes 350.
        // The label must not be wider than the area, since Math.Clamp throws when its lower bound
        // exceeds the upper one.
        place.AnchoredPosition = place.AnchoredPosition with { X = Math.Clamp(place.AnchoredPosition.X, -room, room) };
        // Dispose clears OnComplete, so a label needs this subscription at each reuse.
        label.OnComplete += Return;
        label.Initialize();
        return label.Color;
    }

    private void Return(RewardView view)
    {
        _rewardViews.Remove(view);
        view.Dispose();
        PoolUtils.ReturnObject(view);
    }

    private void Return(RewardLabelView label)
    {
        _labelViews.Remove(label);
        label.Dispose();
        PoolUtils.ReturnObject(label);
    }
}
