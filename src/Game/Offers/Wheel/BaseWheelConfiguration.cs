namespace Farmstead.Offers;

/// <summary>One slice of a wheel of fortune.</summary>
[Authored]
public class BaseWheelSliceConfiguration
{
    /// <summary>Whether the slice is a jackpot, which can be kept for those who have gone without one for a while.</summary>
    public bool ExceptionalReward { get; set; }
}

/// <summary>The slices of a wheel of fortune, and how it turns.</summary>
public abstract class BaseWheelConfiguration<T> : ConfigAsset, ISelfChecking where T : BaseWheelSliceConfiguration
{
    [Authored] public int SlicesCount { get; private set; }

    /// <summary>The slices of the wheel, in their order.</summary>
    [Authored] public List<T> SliceConfigurations { get; private set; } = [];

    /// <summary>How far the wheel of fortune turns in a frame at the start, in degrees.</summary>
    [Authored] public float RotationStartSpeed { get; private set; }

    /// <summary>Full turns of the wheel before it runs out to its slice.</summary>
    [Authored] public float TimesToRotate { get; private set; }

    /// <summary>The share of its speed that the wheel of fortune has lost, over the share of its way from 0 to 1.</summary>
    [Authored] public Curve Curve { get; private set; } = new();

    /// <summary>Whether the wheel's exceptional slices are kept back until the player has lost often enough.</summary>
    [Authored] public bool UseMinLoseStreakForExceptional { get; private set; }

    /// <summary>The least number of the wheel's spins without an exceptional slice before the next one.</summary>
    [Authored] public int MinLoseStreak { get; private set; }

    public IEnumerable<string> FindMistakes()
    {
        if (SlicesCount <= 0) yield return "A wheel needs a \"slicesCount\" of at least 1.";
        if (SlicesCount != SliceConfigurations.Count)
            yield return $"\"slicesCount\" is {SlicesCount}, but there are {SliceConfigurations.Count} \"sliceConfigurations\".";
        if (UseMinLoseStreakForExceptional && SliceConfigurations.TrueForAll(static slice => slice.ExceptionalReward))
            yield return "A wheel that keeps exceptional slices back needs one that is not exceptional.";
    }
}
