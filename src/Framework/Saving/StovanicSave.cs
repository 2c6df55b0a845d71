using Farmstead.Core;
using Farmstead.Life;
using Farmstead.Services;

namespace Farmstead.Saving;

/// <summary>
/// Owns every record of what the player has. Records are changed where they are used and live in memory; whoever has changed
/// something that matters asks for a save.
/// </summary>
public sealed class StovanicSave : Singleton<StovanicSave>
{
    public const string Tag = "========Save: ";

    /// <summary>The text of a deleted record. Read back, it leaves a record as its class makes it.</summary>
    private const string NoRecord = "{}";

    private const string LoadingKey = "loading";
    private const string ClearedKey = "cleared";

    /// <summary>Real seconds between two saves: so much is lost at most when the machine stops.</summary>
    private const double LongestPause = 60;

    /// <summary>Real seconds between two copies of the farm that are sent to the player's account.</summary>
    private const double LongestAlone = 180;

    /// <summary>Real seconds until the player hears again that nothing can be saved.</summary>
    private const double FailurePause = 300;

    private readonly Dictionary<Type, StovanicSaveInfo> _infos = [];
    private readonly HashSet<string> _deleted = [];
    private readonly List<ISaveProxy> _allSaveProxies = [];
    private readonly SaveNoticeBoard _notices = new();
    private BinaryFileSaveProxy? _files;
    private CloudSaveProxy? _cloud;
    private double _lastSave;
    private double _lastCopy;
    private double _nextSave = double.PositiveInfinity;
    private double _failureTold = double.NegativeInfinity;
    private bool _isRemoteCleared;

    /// <summary>The player has agreed to the account's farm: nothing of this machine's farm may get into the account.</summary>
    private bool _hasGivenWay;

    public StovanicSave() => Others = new OtherFarms(this, _infos);

    /// <summary>
    /// Raised at the start of every save that is allowed to run: what is only in the scene has to get into its record now.
    /// </summary>
    public event Action? OnStartSavingEvent;

    /// <summary>Raised when the game may not come back: what still waits for the player is decided now.</summary>
    public event Action? OnExitSavingEvent;

    /// <summary>Raised when the disk takes no save, every few minutes until it does again.</summary>
    public event Action? OnSaveFailedEvent;

    /// <summary>Votes by key: while anybody votes false, nothing is saved.</summary>
    public AndBoolValuesList IsSaveAvailable { get; } = new();

    /// <summary>Whether nothing was ever saved before this run: features may take over what an older game left.</summary>
    public bool IsMigrationLaunch { get; private set; }

    /// <summary>Other farms of the player: that of the account, and those that were put aside.</summary>
    public OtherFarms Others { get; }

    /// <summary>The record that the save keeps about itself.</summary>
    private OwnStovanicSaveData OwnSaveData => GetData<OwnStovanicSaveData>()!;

    public override void Initialize()
    {
        // Until the records of the save are loaded, their defaults must not replace what the player has.
        IsSaveAvailable.SetValue(LoadingKey, false);
        var records = RecordMistakes.GetSaveTypes().ToList();
        foreach (var mistake in RecordMistakes.Find(records)) Log.Error(mistake);
        foreach (var type in records)
            _infos[type] = StovanicSaveInfo.TryCreateSaveInfo(type);
    }

    /// <summary>
    /// Loads every record; to be awaited before anybody asks for one. The player has to be signed in before, as far as possible.
    /// </summary>
    public async Task LoadingAwait()
    {
        var pulse = MainGameBehaviour.Instance;
        pulse.ApplicationTryExitEventForSaving += SaveExit;
        this.AtEnd(() => pulse.ApplicationTryExitEventForSaving -= SaveExit);
        // After a restart within the program, the last save may still be on its way to the disk.
        await DiskWork.Idle;
        var files = _files = await BinaryFileSaveProxy.Open(_notices);
        var cloud = _cloud = new CloudSaveProxy(_notices);
        _allSaveProxies.AddRange([files, cloud]);

        var loader = new RecordsLoader(_infos, files, cloud);
        IsMigrationLaunch = !await loader.Load();
        Others.Open(files, cloud);
        loader.Prepare(IsMigrationLaunch);
        IsSaveAvailable.RemoveValue(LoadingKey);
        SaveAll(SaveType.All);
        this.EverySecond(SaveOften);
        Application.FocusChanged += OnFocusChanged;
        this.AtEnd(() => Application.FocusChanged -= OnFocusChanged);
    }

    /// <summary>The one saved record of exactly this class; nothing when there is none.</summary>
    public T? GetData<T>() where T : StovanicSaveData => _infos.GetValueOrDefault(typeof(T))?.Data as T;

    /// <summary>Finds a record as <see cref="GetData{T}"/> does, for a class that a content file names.</summary>
    public StovanicSaveData? GetSaveInfoByType(Type? type)
    {
        if (type is null) return null;
        if (!type.IsSubclassOf(typeof(StovanicSaveData))) Log.Error($"{type} must derived from SaveData. Or:\nIt is no record.");
        return _infos.GetValueOrDefault(type)?.Data;
    }

    /// <summary>The keys of all records in the save that can be deleted one by one.</summary>
    public IEnumerable<string> FindKeys() =>
        _infos.Values.Where(static info => info.Data is not OwnStovanicSaveData).Select(static info => info.Key)
            .Order(StringComparer.Ordinal);

    /// <summary>Takes one record out of all saves. The player goes on with it, and the next start begins it anew.</summary>
    public void Delete(string key) => _deleted.Add(key);

    /// <summary>
    /// Saves what nobody should lose. That happens within a second, and as a whole: the caller may be in the middle of a
    /// purchase or a gift.
    /// </summary>
    /// <param name="pause">
    /// Real seconds since the save before that have to pass first: what is done again and again shares a save.
    /// </param>
    public void SaveSoon(double pause = 0) => _nextSave = Math.Min(_nextSave, _lastSave + pause);

    /// <summary>Saves every record as it is now; no frame waits until it is written.</summary>
    public void SaveAll(SaveType type) => SaveAllAsync(type);

    /// <summary>
    /// Saves all records. The task ends when everything is written and sent, also when that failed or saving is blocked.
    /// </summary>
    public Task SaveAllAsync(SaveType type)
    {
        if (!IsSaveAvailable.Result) return Task.CompletedTask;
        _lastSave = Clock.UnscaledTime;
        Listeners.Tell(OnStartSavingEvent, "Start of saving");
        var own = OwnSaveData;
        own.AddSave();
        if (_cloud is { MayHoldOther: false }) own.PlayerId = _cloud.PlayerId;
        if (_isRemoteCleared) type |= SaveType.Remote;
        if (_hasGivenWay) (type, own.SaveDate) = (SaveType.FileSystem, DateTime.MinValue);
        if ((type & SaveType.Remote) != 0) _lastCopy = _lastSave;
        _isRemoteCleared = false;
        return Save(_infos.Values, FindProxies(type));
    }

    /// <summary>
    /// Writes every record as it is now as plain text beside the save, for whoever looks for a fault. The game never reads it.
    /// </summary>
    public Task WriteAsText()
    {
        Listeners.Tell(OnStartSavingEvent, "Start of writing");
        return Save(_infos.Values, [new DefaultFileSaveProxy()]);
    }

    /// <summary>The news about the save that the player has still to be told. They are told once.</summary>
    public SaveNotices TakeNotices() => _notices.Take();

    /// <summary>
    /// Lets the next start take the farm in the player's account, if there is any, and keep this one. Until then this one goes
    /// on and is saved on this machine alone.
    /// </summary>
    public Task ClearLocalSaveDate()
    {
        _hasGivenWay = true;
        return SaveAllAsync(SaveType.FileSystem);
    }

    /// <summary>
    /// Deletes the copy of the save in the player's online account, and fails when that fails. Whatever is saved next sends it
    /// again, so that a player who keeps the account keeps the copy.
    /// </summary>
    public async Task ClearRemoteData()
    {
        _isRemoteCleared = true;
        foreach (var proxy in FindProxies(SaveType.Remote)) await proxy.DeleteAll();
    }

    /// <summary>
    /// Deletes every record and all preferences from this machine, once the account is gone. When it fails, everything is still
    /// there; else there are no records any more and the game has to end.
    /// </summary>
    public async Task ClearAllData()
    {
        foreach (var proxy in FindProxies(SaveType.FileSystem)) await proxy.DeleteAll();
        IsSaveAvailable.SetValue(ClearedKey, false);
        Preferences.DeleteAll();
        _infos.Clear();
    }

    private List<ISaveProxy> FindProxies(SaveType type) => _allSaveProxies.FindAll(p => (p.SaveType & type) != 0);

    private void SaveExit()
    {
        Listeners.Tell(OnExitSavingEvent, "Saving at the exit");
        SaveAll(SaveType.All);
    }

    private void SaveOften()
    {
        TellFailure();
        if (Clock.UnscaledTime - _lastCopy >= LongestAlone) SaveAll(SaveType.All);
        else if (Clock.UnscaledTime >= Math.Min(_nextSave, _lastSave + LongestPause))
        {
            // While saving is blocked, as on a journey, the save stays due until the player has arrived.
            if (IsSaveAvailable.Result) _nextSave = double.PositiveInfinity;
            SaveAll(SaveType.FileSystem);
        }
    }

    private void OnFocusChanged(bool hasFocus)
    {
        if (!hasFocus) SaveAll(SaveType.FileSystem);
    }

    private void TellFailure()
    {
        if (_files is not { HasFailed: true }) _failureTold = double.NegativeInfinity;
        else if (Clock.UnscaledTime - _failureTold >= FailurePause && OnSaveFailedEvent is not null)
        {
            _failureTold = Clock.UnscaledTime;
            Listeners.Tell(OnSaveFailedEvent, "A failed save");
        }
    }

    private Task Save(IEnumerable<StovanicSaveInfo> infos, List<ISaveProxy> proxies)
    {
        foreach (var info in infos)
        {
            try
            {
                var text = _deleted.Contains(info.Key) ? NoRecord : info.GetSaveJSON();
                foreach (var proxy in proxies) proxy.SaveInfo(text, info);
            }
            catch (Exception failure)
            {
                Log.Error(failure, $"{Tag}{info.Type.Name} is not saved");
            }
        }
        return Task.WhenAll(proxies.Select(p => p.SaveFinishAsync()));
    }
}
