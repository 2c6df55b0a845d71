namespace Farmstead.Saving;

/// <summary>The calls that the save store makes on every record at start-up, in this order.</summary>
public interface IStovanicSaveData
{
    /// <summary>Called when the record's stored members were set; not called when nothing was stored.</summary>
    void LoadFinish();

    void Create();

    /// <summary>Called when this record of the player's was never saved: it takes over what an older game left.</summary>
    void SaveMigrate();

    /// <summary>Called when the game has a newer version than the one that last saved.</summary>
    void ProcessApplicationUpdate(AppVersion old, AppVersion next);

    void PostCreate();
}

/// <summary>
/// A record of what the player owns. The constructor sets what holds when nothing is stored; members marked with
/// <see cref="StovanicSaveAttribute"/> are saved, and <see cref="SaveNameAttribute"/> names the file.
/// </summary>
public abstract class StovanicSaveData : IStovanicSaveData
{
    /// <summary>The number of the form in which the record was written.</summary>
    [StovanicSave] public int SaveVersionIndex { get; private set; }

    /// <summary>
    /// The number of the form in which the record was found at start-up, if that was another one than now; else -1.
    /// </summary>
    public int LastVersion { get; private set; } = -1;

    /// <summary>
    /// The number of the form in which the class saves now: one more whenever old records need <see
    /// cref="ProcessLocalUpdate"/>.
    /// </summary>
    protected virtual int CurrentVersion => 0;

    public virtual void LoadFinish() { }

    public virtual void Create() { }

    public virtual void SaveMigrate() { }

    public virtual void ProcessApplicationUpdate(AppVersion old, AppVersion next) { }

    public void PostCreate()
    {
        if (SaveVersionIndex == CurrentVersion) return;
        LastVersion = SaveVersionIndex;
        ProcessLocalUpdate(SaveVersionIndex, CurrentVersion);
        SaveVersionIndex = CurrentVersion;
    }

    /// <summary>Brings a saved record from an old form to the present one. A new record comes from form 0.</summary>
    protected virtual void ProcessLocalUpdate(int oldVersion, int newVersion) { }
}
