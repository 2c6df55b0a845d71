using System.Collections;
using Farmstead.Core;

namespace Farmstead.Levels;

/// <summary>
/// Keeps the queue of what the player is shown waiting while they take the gifts of several goals: a window would get the next
/// press.
/// </summary>
internal sealed class GoalGiftsStep(LevelQuestsController goals) : ISequentialExec
{
    /// <summary>Seconds without a press after which the player leaves the other gifts for later.</summary>
    private const double Patience = 3;

    public IEnumerator ProcessRoutine()
    {
        while (Clock.UnscaledTime - Input.LastPressed < Patience
            && goals.Quests.Any(static goal => goal.State.Value == LevelQuestState.ReadyToCollect)) yield return null;
    }
}
