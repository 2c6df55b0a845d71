using Farmstead.Core;
using Farmstead.Money;
using Farmstead.Ui;

namespace Farmstead.Competitions;

/// <summary>Shows the missions of today, and how long they stay.</summary>
public sealed class DailyMissionsView : Component, IScreenComponent
{
    [Authored] private TaskRows _rows = new();
    [Authored] private TextUniversal _timerText = null!;
    [Authored] private TimeVisualizeInfo _timerInfo = new();

    /// <summary>Takes the rewards of all missions that are done.</summary>
    [Authored] private Button? _takeAllButton;

    /// <summary>What is shown while more than one mission's reward can be taken.</summary>
    [Authored] private SwitchableUiElementBase? _takeAllSwitcher;

    public ICanvasVisual VisualRoot { get; set; } = null!;

    private static DailyMissionsManager Manager => DailyMissionsManager.Instance;

    public void Show()
    {
        CreateRows();
        Manager.OnRegenerateEvent += CreateRows;
        this.AtEnd(() => Manager.OnRegenerateEvent -= CreateRows);
        this.Follow(DailyMissionsManager.Timer, WriteTime);
        this.Hear(_takeAllButton, TakeAll);
        this.Follow(Manager.ReadyCount, count => _takeAllSwitcher?.SwitchActivity(count > 1));
    }

    public void Hide() => _rows.Clear();

    /// <summary>Takes the rewards of all missions that are done.</summary>
    public void CollectAll() => _rows.CollectAll();

    private void TakeAll()
    {
        CollectAll();
        // The button has gone: a second press would close the window.
        ScreensManager.Instance.BlockUiFor("missions_take_all");
    }

    private void CreateRows() =>
        _rows.Show(Manager.CurrentMissions, VisualRoot, new ResourceChangeInfo(MissionsUiElement.CollectPurpose));

    private void WriteTime(TimeSpan left) => _timerText.SetTime(left, _timerInfo);
}
