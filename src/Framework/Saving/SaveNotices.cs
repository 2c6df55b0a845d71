namespace Farmstead.Saving;

/// <summary>The things that were wrong with a save, and what was done about them. The player is told.</summary>
[Flags]
public enum SaveNotices
{
    None = 0,

    /// <summary>A file was damaged, and the farm was brought back from the other one that holds it.</summary>
    Restored = 1,

    /// <summary>A part of the farm, or all of it, could not be read anywhere and begins anew.</summary>
    Lost = 2,

    /// <summary>
    /// The copy of the farm in the player's account was damaged. The farm that this machine has saved goes on and replaces it.
    /// </summary>
    AccountDamaged = 4,

    /// <summary>Somebody has brought an older save back. The newer one is kept beside it.</summary>
    Older = 8,

    /// <summary>A farm that could not be read at the start is readable again. It is kept beside the one that has begun.</summary>
    Found = 16,

    /// <summary>Another machine has put its farm into the folder where this one is saved. It is kept beside this one.</summary>
    Elsewhere = 32,

    /// <summary>A part of the farm was read as it had been at an earlier save, since the newer one was nowhere to be found.</summary>
    PartlyOlder = 64,
}

/// <summary>Collects notices about saves from every thread until somebody tells the player.</summary>
internal sealed class SaveNoticeBoard
{
    private int _notices;

    public void Add(SaveNotices notices) => Interlocked.Or(ref _notices, (int)notices);

    public bool Has(SaveNotices notice) => ((SaveNotices)Volatile.Read(ref _notices)).HasFlag(notice);

    public SaveNotices Take() => (SaveNotices)Interlocked.Exchange(ref _notices, 0);
}
