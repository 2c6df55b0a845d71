using Farmstead.Levels;

namespace Farmstead.Start;

/// <summary>A popup that stands in the queue of what the game shows at most once, however often it is asked for.</summary>
public sealed class QueuedPopup
{
    private PopupSequentialExec? _step;

    private static GameSequential Queue => LocalGameManager.Instance.GameSequential;

    /// <param name="step">Shows the popup when its turn has come, if there is still a reason.</param>
    /// <param name="index">The popup's place in the queue; -1 is the end.</param>
    public void Add(PopupSequentialExec step, int index = -1)
    {
        if (_step is null || !Queue.Contains(_step)) Queue.Add(_step = step, index);
    }

    /// <summary>Takes the popup out of the queue; one that is shown already stays.</summary>
    public void Cancel()
    {
        if (_step is not null) Queue.Cancel(_step);
        _step = null;
    }
}
