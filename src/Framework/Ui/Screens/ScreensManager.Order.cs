using Farmstead.Core;

namespace Farmstead.Ui;

// Who lies above whom, how deep the player is in windows, and where the shared counters belong.
public sealed partial class ScreensManager
{
    private readonly CommonUniversalScreenShowData _universalShowInfo = new();
    private CommonUniversalScreen? _universalScreen;
    private int _popupsNesting;

    /// <summary>0 while nothing lies above the screen: then the game may go on with its next step.</summary>
    public ChangeableValue<int> NestingIndex { get; } = new();

    public ChangeableValue<int> UniversalScreenOrder { get; } = new();

    /// <summary>The place of the first popup of a group.</summary>
    public int CalculateSortingIndex(int defaultIndex) => _inGroupSortingStep + defaultIndex * _groupSortingStep;

    /// <summary>The place of a popup that is about to be shown: above its group and never below the screen.</summary>
    public int GetPopupSortingIndex(CanvasVisualBase canvas)
    {
        var order = CalculateSortingIndex(canvas.DefaultSortingIndex);
        if (CurrentScreen.Value is { } screen) order = Math.Max(order, screen.SortingOrder);
        foreach (var popup in _showedPopups)
        {
            var isSameGroup = popup != canvas && popup.DefaultSortingIndex == canvas.DefaultSortingIndex;
            if (isSameGroup && popup.SortingOrder >= order) order = popup.SortingOrder + _inGroupSortingStep;
        }
        return order;
    }

    /// <summary>Puts the shared counters above the topmost visual that wants them, or away.</summary>
    public void RefreshUniversalOrder()
    {
        if (_universalScreen is null) return;
        var popup = _showedPopups.FindLast(static p => p is { ShouldChangeNesting: true, HasUniversalScreen: true });
        var owner = popup as CanvasVisualBase ?? CurrentScreen.Value;
        if (owner is not { HasUniversalScreen: true })
        {
            _universalScreen.HideScreen(ScreenBaseHideInfo.Force);
            return;
        }
        if (!_universalScreen.IsActive) _universalScreen.Show(_universalShowInfo);
        UniversalScreenOrder.Value = owner.SortingOrder + owner.UniversalScreenOffset;
    }

    private void CreateUniversalScreen()
    {
        if (_universalScreenPrefab is null) return;
        var universal = _universalScreen = SetupPrefab(_universalScreenPrefab);
        UniversalScreenOrder.OnValueChangedEvent += order => universal.SortingOrder = order;
    }

    private void SetNesting(CanvasVisualBase visual, int nesting)
    {
        visual.NestingIndex = nesting;
        NestingIndex.Value = nesting;
    }
}
