using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.Levels;

/// <summary>The widget of a goal in the row of all goals: what it asks for, how far it is, and whether it is done.</summary>
public sealed class LevelQuestUiElement : Component, IFollower
{
    /// <summary>The image of what the goal is about.</summary>
    [Authored] private Image _questImage = null!;

    [Authored] private TextUniversal? _nameText;

    /// <summary>Fills with the goal's progress.</summary>
    [Authored] private Image _progressionImage = null!;

    /// <summary>The rectangle of the goal's widget; left out, that of the component's own object.</summary>
    [Authored(Own = true)] public Rectangle Root { get; private set; } = null!;

    /// <summary>What is seen when the goal is done.</summary>
    [Authored] private SwitchableUiElementBase? _completeSwitcher;

    /// <summary>Sets the goal apart that the player is at.</summary>
    [Authored] private SwitchableUiElementBase? _currentSwitcher;

    /// <summary>
    /// On while something was done for the goal, but not all: an empty bar tells nothing, and a full one no more than the mark of a
    /// goal that is done.
    /// </summary>
    [Authored] private SwitchableUiElementBase? _begunSwitcher;

    /// <summary>The object with the goal's pictures, which a row without pictures hides.</summary>
    [Authored] public SceneObject IconsRoot { get; private set; } = null!;

    public LevelQuestEntity? Entity { get; private set; }

    public void Initialize(LevelQuestEntity quest)
    {
        Entity = quest;
        ShowProgress(0);
        IconsRoot.Active = true;
        _questImage.Sprite = quest.Config.MainSprite;
        _nameText?.SetText(quest.Config.Name, quest.NameValue);
        this.Hear(quest.AnimatedProgress, ApplyProgress);
        this.Follow(quest.AnimatedState, ApplyState);
        this.Hear(quest.IsFinished, OnTurnChanged);
        this.Hear(quest.IsCurrent, OnTurnChanged);
        this.Follow(quest.IsCurrent, isCurrent => _currentSwitcher?.SwitchActivity(isCurrent));
        Refresh();
    }

    public void Dispose()
    {
        this.StopFollowing();
        Entity = null;
    }

    private void ApplyState(LevelQuestState state)
    {
        if (state == LevelQuestState.Completed) Refresh();
        _completeSwitcher?.SwitchActivity(state == LevelQuestState.Completed);
    }

    private void OnTurnChanged(bool isOn)
    {
        if (isOn) Refresh();
    }

    /// <summary>Shows the goal's progress. Goals that are still to come show nothing, however far they are.</summary>
    private void Refresh()
    {
        if (Entity!.IsCurrent.Value || Entity.IsFinished.Value) ApplyProgress(Entity.AnimatedProgress.Value);
    }

    private void ApplyProgress(double progress) =>
        ShowProgress(Entity!.IsCurrent.Value ? Entity.ProgressRatio : Entity.IsComplete ? 1 : 0);

    private void ShowProgress(float share)
    {
        _progressionImage.Amount = share;
        _begunSwitcher?.SwitchActivity(share > 0 && Entity!.AnimatedState.Value != LevelQuestState.Completed);
    }
}
