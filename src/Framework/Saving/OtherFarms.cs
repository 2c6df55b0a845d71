namespace Farmstead.Saving;

/// <summary>
/// The player's other farms: the one in the account, where it and this one were both played since they parted, and those that
/// have given way on this machine. Each stays where it is until the player has chosen.
/// </summary>
public sealed class OtherFarms
{
    private const string SwappedKey = "swapped";

    private readonly StovanicSave _save;
    private readonly IReadOnlyDictionary<Type, StovanicSaveInfo> _infos;
    private BinaryFileSaveProxy? _files;
    private CloudSaveProxy? _cloud;

    internal OtherFarms(StovanicSave save, IReadOnlyDictionary<Type, StovanicSaveInfo> infos) => (_save, _infos) = (save, infos);

    /// <summary>The farm in the account, as texts by the keys of their records; none where there is nothing to choose.</summary>
    public IReadOnlyDictionary<string, string>? InAccount => _cloud?.Other;

    /// <summary>
    /// When this farm was last played before the present start of the game, if the start has found another one in the account.
    /// </summary>
    public DateTime? PlayedBefore { get; private set; }

    private StovanicSaveInfo Own => _infos[typeof(OwnStovanicSaveData)];

    private OwnStovanicSaveData OwnData => (OwnStovanicSaveData)Own.Data;

    /// <summary>The player goes on with this farm and not with that of the account, which is kept on this machine.</summary>
    public async Task KeepThisFarm()
    {
        if (InAccount is not { } other || _files is not { } files || _cloud is not { } cloud) return;
        var names = _infos.Values.ToDictionary(static info => info.Key, static info => info.FileName);
        var farm = other.ToDictionary(
            record => names.GetValueOrDefault(record.Key, record.Key + StovanicSaveInfo.FileExt), static record => record.Value);
        if (!await files.Keep(farm)) return;
        OwnData.Prefer(other.GetValueOrDefault(Own.Key));
        cloud.Forget();
        await _save.SaveAllAsync(SaveType.All);
    }

    /// <summary>
    /// Lets this farm take the place of the one in the account into which the player has just come. That one is kept on this
    /// machine.
    /// </summary>
    public async Task TakeToAccount()
    {
        if (_cloud is null) return;
        await _cloud.Meet();
        await KeepThisFarm();
    }

    /// <summary>Whether this farm goes on from another save of it, so that it holds all that was played there.</summary>
    /// <param name="other">Texts by the keys of their records.</param>
    public bool GoesOnFrom(IReadOnlyDictionary<string, string> other) =>
        OwnStovanicSaveData.IsWithin(other.GetValueOrDefault(Own.Key), Own.GetSaveJSON());

    /// <summary>The farms that have given way to others on this machine, the last one first.</summary>
    public IEnumerable<KeptFarm> FindKept() => (_files?.FindKept() ?? []).Select(farm => new KeptFarm(
        farm.Key, _infos.Values.Where(info => farm.Value.ContainsKey(info.FileName))
            .ToDictionary(static info => info.Key, info => farm.Value[info.FileName])));

    /// <summary>
    /// Makes the next start of the game play a farm that was put aside, and puts this one aside in its place. Until then nothing
    /// is saved any more.
    /// </summary>
    /// <returns>False when the other farm could not be read: this one goes on.</returns>
    public async Task<bool> GoBackTo(KeptFarm farm)
    {
        if (_files is not { } files) return false;
        await _save.SaveAllAsync(SaveType.FileSystem);
        _save.IsSaveAvailable.SetValue(SwappedKey, false);
        if (await files.Swap(farm.File)) return true;
        _save.IsSaveAvailable.RemoveValue(SwappedKey);
        return false;
    }

    /// <summary>Lets the player's other farms be found, once all records of this one are loaded.</summary>
    internal void Open(BinaryFileSaveProxy files, CloudSaveProxy cloud)
    {
        (_files, _cloud) = (files, cloud);
        if (InAccount is not null) PlayedBefore = OwnData.SaveDate;
    }
}
