using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.Levels;

/// <summary>Shows the level's goals on the main screen: all in a row, and the current one in a panel of its own.</summary>
public sealed class LevelQuestUiController : Component, IScreenComponent
{
    /// <summary>Bears the panel.</summary>
    [Authored] private SceneObject _progressionRoot = null!;

    /// <summary>Bears the row.</summary>
    [Authored] private SceneObject _barRoot = null!;

    private LevelScreenShowInfo? _showInfo;
    private LevelQuestUiProgression? _uiProgression;
    private LevelQuestUiBar? _currentBar;

    public ICanvasVisual VisualRoot { get; set; } = null!;

    /// <summary>The panel of the current goal; none when all are done.</summary>
    public LevelQuestUiProgression? Progression => _uiProgression;

    private LevelQuestsController Quests => _showInfo!.Level.QuestsController;

    public void Show()
    {
        if (VisualRoot.ShowData is not LevelScreenShowInfo info) return;
        _showInfo = info;
        if (Quests.UIBar is { } template)
        {
            _currentBar = PoolUtils.GetFromPool(template, _barRoot);
            _currentBar.Initialize(Quests);
        }
        this.Hear(Quests.CurrentQuest, ChangeQuest);
        ReplaceProgression(Quests.CurrentQuest.Value, isAnimated: false);
    }

    public void Hide()
    {
        RemoveProgression();
        if (_showInfo is null) return;
        _showInfo = null;
        if (_currentBar is not { } bar) return;
        _currentBar = null;
        bar.Dispose();
        PoolUtils.ReturnObject(bar);
    }

    /// <summary>The old goal leaves before the next one comes, which may be another one by then.</summary>
    private void ChangeQuest(LevelQuestEntity? quest)
    {
        if (_uiProgression is null) ReplaceProgression(quest, isAnimated: true);
        else _uiProgression.Leave(() => ReplaceProgression(Quests.CurrentQuest.Value, isAnimated: true));
    }

    private void ReplaceProgression(LevelQuestEntity? quest, bool isAnimated)
    {
        RemoveProgression();
        if (quest?.Config.UiProgressionPrefab is not { } template) return;
        _uiProgression = PoolUtils.GetFromPool(template, _progressionRoot);
        _uiProgression.Initialize(quest, this, isAnimated);
        _currentBar?.Focus(quest, isAnimated);
    }

    private void RemoveProgression()
    {
        if (_uiProgression is not { } shown) return;
        _uiProgression = null;
        shown.Dispose();
        PoolUtils.ReturnObject(shown);
    }
}
