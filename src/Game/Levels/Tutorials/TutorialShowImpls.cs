using System.Collections;
using Farmstead.Core;
using Farmstead.Start;
using Farmstead.Ui;

namespace Farmstead.Levels;

/// <summary>Decides when a tutorial is shown whose turn has come.</summary>
public abstract class TutorialShowImpl
{
    public abstract void Show(ShowTutorialResult request);

    /// <summary>Called when the tutorial is no longer wanted before it was shown.</summary>
    public abstract void Cancel(ShowTutorialResult request);
}

/// <summary>Shows the tutorial at once instead of putting it into a queue.</summary>
public sealed class DefaultTutorialShowImpl : TutorialShowImpl
{
    public override void Show(ShowTutorialResult request) => CommonTutorialManager.Instance.ProcessShowTutorial(request);

    public override void Cancel(ShowTutorialResult request) { }
}

/// <summary>Shows the tutorial among the steps of a queue, which goes on when the tutorial is over.</summary>
public sealed class SequenceTutorialShowImpl : TutorialShowImpl
{
    /// <summary>The place in the queue at which the tutorial is put; -1 is the end of the queue.</summary>
    [Authored] private int _showIndex = -1;

    [Authored] private CommonSequentialOwner _sequenceOwner = new GameSequentialOwner();

    private ShowTutorialResultSequentialExecutor? _showExecutor;

    public override void Show(ShowTutorialResult request)
    {
        _showExecutor = new ShowTutorialResultSequentialExecutor(request);
        _sequenceOwner.GetSequentialLauncher.Add(_showExecutor, _showIndex);
    }

    public override void Cancel(ShowTutorialResult request)
    {
        if (_showExecutor is not null) _sequenceOwner.GetSequentialLauncher.Cancel(_showExecutor);
    }
}

/// <summary>The step that shows a tutorial and lasts until it is over and the player is back on the farm.</summary>
public sealed class ShowTutorialResultSequentialExecutor(ShowTutorialResult tutorialResult) : ISequentialExec
{
    public IEnumerator ProcessRoutine()
    {
        CommonTutorialManager.Instance.ProcessShowTutorial(tutorialResult);
        yield return tutorialResult.CompleteWaiter;
        // The window to which the tutorial has led, such as the shop, is not covered by the next step.
        while (ScreensManager.Instance.NestingIndex.Value > 0) yield return null;
    }
}
