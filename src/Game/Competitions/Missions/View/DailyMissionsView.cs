/*
 * Fills a list with pooled rows, one for each current mission, and writes the time that the
 * manager's timer has left. Show builds the rows and then listens for regeneration, which rebuilds
 * the whole list. Hide only gives the rows back; the listener is taken off by what Show hands to
 * AtEnd.
 */
using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.Competitions;

/// <summary>Shows the missions of today, and how long they stay.</summary>
public sealed class DailyMissionsView : Component, IScreenComponent
{
    [Authored] private SceneObject _elementsRoot = null!;

    /// <summary>Copied for each mission.</summary>
    [Authored] private MissionsUiElement _uiElementPrefab = null!;

    [Authored] private TextUniversal _timerText = null!;
    [Authored] private TimeVisualizeInfo _timerInfo = new();

    private readonly List<MissionsUiElement> _uiElements = [];

    public ICanvasVisual VisualRoot { get; set; } = null!;

    private static DailyMissionsManager Manager => DailyMissionsManager.Instance;

    public void Show()
    {
        CreateRows();
        Manager.OnRegenerateEvent += CreateRows;
        this.AtEnd(() => Manager.OnRegenerateEvent -= CreateRows);
        this.Follow(DailyMissionsManager.Timer, WriteTime);
    }

    public void Hide() => RemoveRows();

    private void CreateRows()
    {
        RemoveRows();
        // False sorts before true and the sort is stable, so completed missions go last and the
        // others keep the manager's order.
        foreach (var mission in Manager.CurrentMissions.OrderBy(static mission => mission.TaskState == TaskState.Completed))
        {
            var row = PoolUtils.GetFromPool(_uiElementPrefab, _elementsRoot);
            _uiElements.Add(row);
            row.Initialize(mission, VisualRoot);
        }
    }

    private void RemoveRows()
    {
        foreach (var row in _uiElements)
        {
            // Ended before it is returned, since the pool may hand the same row out for another
            // mission.
            row.Dispose();
            PoolUtils.ReturnObject(row);
        }
        _uiElements.Clear();
    }

    private void WriteTime(TimeSpan left) => _timerText.SetText(TimeSpanUtils.TimeToString(left, _timerInfo), false);
}
