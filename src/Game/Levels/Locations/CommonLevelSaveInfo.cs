using Farmstead.Core;

namespace Farmstead.Levels;

/// <summary>How far the player got in a level.</summary>
/// <param name="Progress">0 to 1.</param>
/// <param name="Time">Seconds of the last run.</param>
/// <param name="AttemptsTime">Seconds of all runs since the level was last won.</param>
/// <param name="AttemptCount">Runs since the level was last won.</param>
public record struct CommonLevelSaveInfo(float Progress, bool IsCompleted, int Time, int AttemptsTime, int AttemptCount)
    : IComparable<CommonLevelSaveInfo>
{
    public static readonly CommonLevelSaveInfo Empty = default;
    public static readonly CommonLevelSaveInfo CompletedDefault = new(1, true, 0, 0, 0);

    /// <summary>
    /// Compares how far two levels are: a completed one is ahead of all others; progress that differs by a thousandth is the
    /// same.
    /// </summary>
    public readonly int CompareTo(CommonLevelSaveInfo other)
    {
        if (IsCompleted != other.IsCompleted) return IsCompleted ? 1 : -1;
        return MathUtils.IsEquals(Progress, other.Progress) ? 0 : Progress.CompareTo(other.Progress);
    }

    public void Reset() => (AttemptsTime, AttemptCount) = (0, 0);

    public readonly override string ToString() =>
        FormattableString.Invariant($"Progress:{Progress} IsCompleted:{IsCompleted} Time:{Time}");
}
