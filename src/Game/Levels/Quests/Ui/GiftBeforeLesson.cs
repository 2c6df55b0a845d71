using Farmstead.Ui;

namespace Farmstead.Levels;

/// <summary>
/// Keeps the gift of a goal bright and within reach while a lesson covers the screen that the player cannot put off.
/// </summary>
public sealed class GiftBeforeLesson : Component
{
    [Authored(Own = true)] private LevelQuestUiProgression _goal = null!;

    /// <summary>The canvas that bears the goal, and is lifted above the lesson.</summary>
    [Authored(Own = true)] private Canvas _canvas = null!;

    private bool IsReady => _goal.Quest?.AnimatedState.Value == LevelQuestState.ReadyToCollect;

    protected override void OnLateUpdate()
    {
        _canvas.SortingOrder = IsReady && CommonTutorialManager.Instance.LastingCover is { } cover
            && ScreensManager.Instance.IsWithinReach(LocalGameManager.Instance.CurrentScreen!, except: cover)
            ? cover.SortingOrder + 1 : 0;
    }
}
