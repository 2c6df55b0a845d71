using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.Levels;

/// <summary>All goals of a level in a row or below each other. It scrolls to the current one.</summary>
public sealed class LevelQuestUiBar : Component
{
    /// <summary>
    /// Scrolls the row of goals. Each goal becomes the first child of its content, so that a goal lies over the ones after it: a
    /// reversed row reads them in their order.
    /// </summary>
    [Authored] private CustomScrollRect _scroll = null!;

    /// <summary>How much further the list of goals scrolls.</summary>
    [Authored] private Vector2 _scrollOffset;

    /// <summary>The fitter that makes the scrolled content as long as the row of goals.</summary>
    [Authored] private CustomContentSizeFitter? _fitter;

    /// <summary>Extensions that change what is shown of each goal.</summary>
    [Authored] private List<LevelQuestUiBarExt> _exts = [];

    private readonly List<LevelQuestUiElement> _questUi = [];
    private int _questsCountInScreen;
    private Routine? _focusCoroutine;

    public void Initialize(LevelQuestsController controller)
    {
        var content = _scroll.Content!;
        foreach (var quest in controller.Quests)
        {
            var template = quest.Config.UiElementPrefab;
            var element = PoolUtils.GetFromPool(template, content.Object);
            element.Initialize(quest);
            element.Object.SiblingIndex = 0;
            element.Root.SetSize(template.Root.Size);
            _questUi.Add(element);
            foreach (var ext in _exts) ext.AddElement(element);
        }
        _fitter?.ForceRefresh();
        _scroll.NormalizedPosition = _scroll.Vertical ? Vector2.UnitY : Vector2.Zero;
        var axis = _scroll.Vertical ? 1 : 0;
        _questsCountInScreen = _questUi.Count == 0 ? 0 : (int)(_scroll.ViewRect.Size[axis] / (content.Size[axis] / _questUi.Count));
    }

    public void Dispose()
    {
        StopFocus();
        PoolUtils.ReturnAll(_questUi, static element => element.Dispose());
    }

    /// <summary>Brings a goal into view. Goals up to the middle of the screen are left where they are.</summary>
    public void Focus(LevelQuestEntity quest, bool isAnimated)
    {
        StopFocus();
        var index = _questUi.FindIndex(element => element.Entity == quest);
        if (index < 0) return;
        var place = ComponentUtils.GetScreenAnchoredPosition(_questUi[index].Transform);
        if (_scroll.Vertical ? place.Y >= 0 : place.X <= 0) return;
        var target = _questUi[Math.Clamp(index + _questsCountInScreen / 2 - 1, 0, _questUi.Count - 1)];
        var point = ScrollViewFocusFunctions.CalculateScrollPosition(_scroll, target.Root) + _scrollOffset;
        if (isAnimated) _focusCoroutine = StartRoutine(ScrollViewFocusFunctions.FocusAtPointCoroutine(_scroll, point, 1));
        else ScrollViewFocusFunctions.FocusAtPoint(_scroll, point);
    }

    private void StopFocus()
    {
        _focusCoroutine?.Stop();
        _focusCoroutine = null;
    }
}

/// <summary>Changes what the row of the level's goals shows of each goal.</summary>
public abstract class LevelQuestUiBarExt
{
    public virtual void AddElement(LevelQuestUiElement element) { }
}

/// <summary>Hides the pictures in the row of the level's goals, so that only the progress of each goal is left.</summary>
public sealed class HideIconsLevelQuestUiBarExt : LevelQuestUiBarExt
{
    public override void AddElement(LevelQuestUiElement element) => element.IconsRoot.Active = false;
}
