namespace Farmstead.Audio;

/// <summary>What becomes of sounds that are playing when somebody silences them.</summary>
public enum GroupSwitchType
{
    /// <summary>Sounds that are playing stay as they are, whether their group is silenced or released.</summary>
    None = 0,

    /// <summary>Silenced sounds stop, and play from the beginning when they are released.</summary>
    Full = 1,

    /// <summary>Silenced sounds pause, and go on where they were.</summary>
    Temporary = 2,
}

/// <summary>
/// A switch by which an owner silences a group of sounds or a source, or lets it go. Several owners can silence the same one:
/// it is heard again once all have let it go.
/// </summary>
/// <param name="Source">Who switches; see <see cref="NewOwner"/>.</param>
/// <param name="IsActive">False takes hold, true lets go.</param>
public readonly record struct AudioActivity(int Source, bool IsActive, GroupSwitchType SwitchType)
{
    /// <summary>The owner that silences the whole game for a while: an advertisement.</summary>
    public const int SessionOwner = 0;

    /// <summary>The switch of a group of sounds that nobody has silenced yet.</summary>
    public static readonly AudioActivity Default = new(SessionOwner, true, GroupSwitchType.Full);

    public static readonly AudioActivity SwitchSession = new(SessionOwner, false, GroupSwitchType.Temporary);

    private static int _lastOwner = SessionOwner;

    /// <summary>
    /// Makes a new number for one part of the game, under which that part silences sounds and lets them be heard again.
    /// </summary>
    public static int NewOwner() => Interlocked.Increment(ref _lastOwner);

    internal void ApplyTo(List<int> holders)
    {
        if (IsActive) holders.Remove(Source);
        else if (!holders.Contains(Source)) holders.Add(Source);
    }
}
