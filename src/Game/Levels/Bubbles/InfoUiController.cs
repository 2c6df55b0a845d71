using Farmstead.Core;

namespace Farmstead.Levels;

/// <summary>The info button of a widget: a click explains the widget in a bubble, until the player has read it.</summary>
[Authored]
public sealed class InfoUiController : IFollower
{
    [Authored] private Button _infoButton = null!;

    /// <summary>The rectangle in which the bubble appears.</summary>
    [Authored] private Rectangle _rewardInfoRoot = null!;

    [Authored] private InfoUiBubble _uiInfoPrefab = null!;

    private Component _owner = null!;
    private Canvas? _rootCanvas;
    private InfoUiBubble? _currentRewardInfo;

    /// <param name="owner">The part of the screen that the speech bubble explains.</param>
    public void Create(Component owner) => (_owner, _rootCanvas) = (owner, owner.Object.GetAbove<Canvas>());

    public void Initialize() => this.Hear(_infoButton, OnInfoButtonClicked);

    public void Dispose()
    {
        this.StopFollowing();
        ClearCurrentInfo();
    }

    private void OnInfoButtonClicked()
    {
        // The same touch may have reached the bubble first, and sent it away.
        if (_currentRewardInfo is { } shown)
        {
            shown.Return();
            return;
        }
        var bubble = _currentRewardInfo = PoolUtils.GetFromPool(_uiInfoPrefab, _rootCanvas?.Object);
        bubble.Root.Position = _rewardInfoRoot.PointToWorld(new Vector3(_rewardInfoRoot.Area.Center, 0));
        bubble.Initialize(ClearCurrentInfo);
        bubble.Setup(_owner);
    }

    private void ClearCurrentInfo()
    {
        if (_currentRewardInfo is not { } bubble) return;
        _currentRewardInfo = null;
        bubble.Dispose();
        PoolUtils.ReturnObject(bubble);
    }
}
