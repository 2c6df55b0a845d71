using System.Collections;
using Farmstead.Core;
using Farmstead.Start;

namespace Farmstead.Levels;

/// <summary>
/// Keeps the queue of what the player is shown waiting while they take the gifts of several goals, since a window would get the
/// next press, and while they look at anything other than the level.
/// </summary>
internal sealed class GoalGiftsStep(LevelQuestsController goals) : ISequentialExec
{
    /// <summary>Seconds without a press after which the player leaves the other gifts for later.</summary>
    private const double Patience = 3;

    private bool IsTaking => Clock.UnscaledTime - Input.LastPressed < Patience
        && goals.Quests.Any(static goal => goal.State.Value == LevelQuestState.ReadyToCollect);

    public IEnumerator ProcessRoutine()
    {
        // The level's feast may be due already, and waits for this step.
        while (IsTaking || !GameSequential.IsLevelSeen) yield return null;
    }
}
