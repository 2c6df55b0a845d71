namespace Farmstead.Cafe;

/// <summary>
/// Lets people who walk hurry or linger for a moment when that keeps them out of each other, and make up afterwards for what they
/// have lost.
/// </summary>
internal sealed class CrowdPace(CrowdForesight foresight)
{
    /// <summary>The shares of their full speed at which people let others pass, or pass before them.</summary>
    private static readonly (float Slow, float Fast) WithWork = (0.65f, 1.4f);

    /// <summary>The shares of their full speed for those of the staff who have nothing to do: they can wait.</summary>
    private static readonly (float Slow, float Fast) WithoutWork = (0.3f, 1.4f);

    /// <summary>How much faster people walk for each second that they have lost, as a share of their full speed.</summary>
    private const float Catch = 5;

    /// <summary>The share of their full speed at which people make up for lost time at most.</summary>
    private const float Fastest = 1.4f;

    /// <summary>People only hurry or linger when they and others hide so much less of each other then.</summary>
    private const float WorthAChange = 0.03f;

    /// <summary>By how much people change their pace at most in a second, as a share of their full speed.</summary>
    private const float Ease = 6;

    public void Choose(int index, CharacterMovingController mover, bool hasWork, float deltaTime)
    {
        var before = mover.Pace;
        var best = Math.Min(1 + mover.Delay * Catch, Fastest);
        LookRound(index, mover);
        var least = FindHidden(mover, best);
        // Mostly next to nothing is hidden, and no other pace could be worth it.
        if (least > WorthAChange)
        {
            var (slow, fast) = hasWork ? WithWork : WithoutWork;
            Consider(slow);
            Consider(fast);
        }
        mover.Pace = before + Math.Clamp(best - before, -Ease * deltaTime, Ease * deltaTime);
        mover.Delay = Math.Max(mover.Delay + (1 - mover.Pace) * deltaTime, 0);
        if (mover.Pace != before) foresight.Refresh(index, mover);

        void Consider(float pace)
        {
            var hidden = FindHidden(mover, pace) + WorthAChange;
            if (hidden < least) (best, least) = (pace, hidden);
        }
    }

    /// <summary>Notes whom somebody may meet in the next moments, whatever pace they choose.</summary>
    private void LookRound(int index, CharacterMovingController mover)
    {
        for (var moment = 0; moment < CrowdForesight.Count; moment++)
        {
            var time = CrowdForesight.TimeOf(moment);
            var room = mover.Speed * (Fastest - WithoutWork.Slow) * time;
            foresight.LookRound(index, moment, CrowdForesight.FindPlace(mover, time), new Vector2(room));
        }
    }

    /// <summary>How much somebody and others would hide of each other in the next moments at a certain pace.</summary>
    private float FindHidden(CharacterMovingController mover, float pace)
    {
        mover.Pace = pace;
        var sum = 0f;
        for (var moment = 0; moment < CrowdForesight.Count; moment++)
            sum += foresight.FindHidden(moment, CrowdForesight.FindPlace(mover, CrowdForesight.TimeOf(moment)));
        return sum;
    }
}
