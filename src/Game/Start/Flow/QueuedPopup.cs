using Farmstead.Levels;
using Farmstead.Ui;

namespace Farmstead.Start;

/// <summary>A popup that stands in the queue of what the game shows at most once, however often it is asked for.</summary>
/// <param name="show">Shows the popup when its turn has come, if there is still a reason.</param>
public sealed class QueuedPopup(Func<PopupBase?> show)
{
    private PopupSequentialExec? _step;

    /// <summary>Lets the popup come before all others that wait.</summary>
    public void ShowNext()
    {
        var queue = LocalGameManager.Instance.GameSequential;
        if (_step is not null && queue.Contains(_step)) return;
        queue.Add(_step = new PopupSequentialExec(show), 0);
    }
}
