using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.Levels;

/// <summary>Shows the level's goals: all in a row, the current one in a panel of its own, or both.</summary>
public sealed class LevelQuestUiController : Component, IScreenComponent
{
    /// <summary>Bears the goal's panel; left out, there is none.</summary>
    [Authored] private SceneObject? _progressionRoot;

    /// <summary>Bears the row of goals; left out, there is none.</summary>
    [Authored] private SceneObject? _barRoot;

    private LevelQuestsController? _quests;
    private LevelQuestUiProgression? _uiProgression;
    private LevelQuestUiBar? _currentBar;

    public ICanvasVisual VisualRoot { get; set; } = null!;

    /// <summary>The panel of the current goal; none when all are done.</summary>
    public LevelQuestUiProgression? Progression => _uiProgression;

    private LevelQuestsController Quests => _quests!;

    public void Show()
    {
        // Only the level's own screen says which level it is about. Any other screen shows the goals of the current level.
        var level = (VisualRoot.ShowData as LevelScreenShowInfo)?.Level ?? Level.Current;
        if (level is null) return;
        _quests = level.QuestsController;
        if (_barRoot is { } root && Quests.UIBar is { } template)
        {
            _currentBar = PoolUtils.GetFromPool(template, root);
            _currentBar.Initialize(Quests);
        }
        this.Hear(Quests.CurrentQuest, ChangeQuest);
        ReplaceProgression(Quests.CurrentQuest.Value, isAnimated: false);
    }

    public void Hide()
    {
        RemoveProgression();
        if (_quests is null) return;
        _quests = null;
        if (_currentBar is not { } bar) return;
        _currentBar = null;
        bar.Dispose();
        PoolUtils.ReturnObject(bar);
    }

    /// <summary>Lets the old goal's panel leave before the next goal comes, which may be another one by then.</summary>
    private void ChangeQuest(LevelQuestEntity? quest)
    {
        if (_uiProgression is null) ReplaceProgression(quest, isAnimated: true);
        else _uiProgression.Leave(() => ReplaceProgression(Quests.CurrentQuest.Value, isAnimated: true));
    }

    private void ReplaceProgression(LevelQuestEntity? quest, bool isAnimated)
    {
        RemoveProgression();
        if (quest is null) return;
        _currentBar?.Focus(quest, isAnimated);
        if (_progressionRoot is not { } root || quest.Config.UiProgressionPrefab is not { } template) return;
        _uiProgression = PoolUtils.GetFromPool(template, root);
        _uiProgression.Initialize(quest, this, isAnimated);
    }

    private void RemoveProgression()
    {
        if (_uiProgression is not { } shown) return;
        _uiProgression = null;
        shown.Dispose();
        PoolUtils.ReturnObject(shown);
    }
}
