using Farmstead.Outside;

namespace Farmstead.Saving;

/// <summary>
/// Keeps a copy of the records in the player's account, for players who can come back to it from elsewhere. It only replaces a
/// copy from which this farm goes on: whatever else was played waits until the player has chosen.
/// </summary>
internal sealed class CloudSaveProxy(SaveNoticeBoard notices) : ISaveProxy
{
    private const string OwnKey = nameof(OwnStovanicSaveData);

    private static readonly IReadOnlyDictionary<string, string> Nothing = new Dictionary<string, string>();

    /// <summary>The time after which the service that keeps copies of farms counts as silent.</summary>
    private static readonly TimeSpan Patience = TimeSpan.FromSeconds(10);

    private readonly AuthService _auth = AuthService.Instance;
    private readonly DiskQueue _work = DistantWork;
    private readonly Dictionary<string, string> _texts = [];
    private volatile IReadOnlyDictionary<string, string>? _found;
    private volatile IReadOnlyDictionary<string, string>? _other;

    public SaveType SaveType => SaveType.Remote;

    public string PlayerId => _auth.PlayerId.Value!;

    /// <summary>
    /// The account holds a farm that was played elsewhere, and the player has not chosen yet. Whoever has signed out has nothing
    /// to choose.
    /// </summary>
    public IReadOnlyDictionary<string, string>? Other => IsValid ? _other : null;

    /// <summary>
    /// The account may hold another farm. True also while nobody knows: the player could not be signed in, or the account did
    /// not answer.
    /// </summary>
    public bool MayHoldOther => PlayerId.Length == 0 || (IsValid && (_found is null || _other is not null));

    private static ICloudSaves Cloud => OutsideServices.Current.CloudSaves;

    private bool IsValid => _auth.IsSignedIn.Value;

    public void SaveInfo(string text, StovanicSaveInfo info) => _texts[info.Key] = text;

    public Task SaveFinishAsync()
    {
        if (!IsValid) return Task.CompletedTask;
        var (cloud, player, texts) = (Cloud, PlayerId, new Dictionary<string, string>(_texts));
        return _work.Run(() => Send(cloud, player, texts));
    }

    /// <summary>Asks the account once, at the start, which farm is to be played.</summary>
    /// <param name="own">The text in which the farm of this machine tells about itself.</param>
    public async Task<NewerFarm> FindNewer(string? own, bool isEmpty)
    {
        if (!IsValid) return NewerFarm.Local;
        var (cloud, player) = (Cloud, PlayerId);
        await _work.Run(() => TryFetch(cloud, player));
        if (_found is not { Count: > 0 } found) return NewerFarm.Local;
        var newer = isEmpty ? NewerFarm.Account : OwnStovanicSaveData.FindNewer(found.GetValueOrDefault(OwnKey), own, player);
        if (newer == NewerFarm.Unclear) _other = found;
        return newer;
    }

    public Task<string?> Load(StovanicSaveInfo info) => Task.FromResult(_found?.GetValueOrDefault(info.Key));

    /// <summary>The farm in the player's account has to wait: the one on this machine could not be kept beside it.</summary>
    public void Postpone() => _other = _found;

    /// <summary>
    /// Looks at the farm in the account that the player has just come into: whatever it holds is another one.
    /// </summary>
    public async Task Meet()
    {
        _found = null;
        var (cloud, player) = (Cloud, PlayerId);
        await _work.Run(() => TryFetch(cloud, player));
        _other = _found is { Count: > 0 } found ? found : null;
    }

    /// <summary>The player goes on with the farm of this machine.</summary>
    public void Forget() => _other = null;

    public Task DeleteAll()
    {
        if (!IsValid) return Task.CompletedTask;
        var (cloud, player) = (Cloud, PlayerId);
        // A save that is still on its way to the cloud has to arrive before the deletion, or it would bring the farm back.
        return _work.RunOrFail(() => Await(() => cloud.DeleteAll(player)));
    }

    private static void Await(Func<Task> call) => Task.Run(call).WaitAsync(Patience).GetAwaiter().GetResult();

    private void Send(ICloudSaves cloud, string player, Dictionary<string, string> texts)
    {
        if (!TryFetch(cloud, player)) return;
        var found = _found!;
        if (found.Count > 0
            && OwnStovanicSaveData.FindNewer(found.GetValueOrDefault(OwnKey), texts[OwnKey], player) != NewerFarm.Local)
        {
            if (_other is null) Log.Warning($"{StovanicSave.Tag}The player's account holds a farm that was played elsewhere.");
            _other = found;
            return;
        }
        _other = null;
        try
        {
            Await(() => cloud.Save(player, texts));
        }
        catch (Exception failure)
        {
            Log.Warning($"{StovanicSave.Tag}Save {nameof(CloudSaveProxy)} failed {failure.Message}");
        }
    }

    /// <summary>
    /// Asks the player's account for its copy of the farm, since somebody may have played on another machine since the last
    /// time.
    /// </summary>
    private bool TryFetch(ICloudSaves cloud, string player)
    {
        try
        {
            Await(async () => _found = await cloud.Load(player));
            return true;
        }
        catch (InvalidDataException failure)
        {
            Log.Warning($"{StovanicSave.Tag}{failure.Message}");
            notices.Add(SaveNotices.AccountDamaged);
            _found = Nothing;
            return true;
        }
        catch (Exception failure)
        {
            Log.Warning($"{StovanicSave.Tag}Load {nameof(CloudSaveProxy)} failed {failure.Message}");
            return false;
        }
    }
}
