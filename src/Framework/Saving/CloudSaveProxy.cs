using Farmstead.Outside;

namespace Farmstead.Saving;

/// <summary>
/// Keeps a copy of the records in the player's account, for players who can come back to it from elsewhere. Nothing is sent
/// before the account has told what it holds, and nothing at all in a run that turns out to play an older copy.
/// </summary>
internal sealed class CloudSaveProxy : ISaveProxy
{
    private const string OwnKey = nameof(OwnStovanicSaveData);

    private readonly AuthService _auth = AuthService.Instance;
    private readonly Dictionary<string, string> _saveData = [];
    private IReadOnlyDictionary<string, string> _data = new Dictionary<string, string>();
    private string _dataOwner = "";
    private bool _isOutdated;
    private Task _sending = Task.CompletedTask;

    public SaveType SaveType => SaveType.Remote;

    public string PlayerId => _auth.PlayerId.Value!;

    /// <summary>Also while nobody knows: the player could not be signed in, or the account did not answer.</summary>
    public bool MayHoldNewer => PlayerId.Length == 0 || (IsValid && (!IsFetched || _isOutdated));

    private static ICloudSaves Cloud => OutsideServices.Current.CloudSaves;

    private bool IsValid => _auth.IsSignedIn.Value;

    private bool IsFetched => _dataOwner == PlayerId;

    public void SaveInfo(string text, StovanicSaveInfo info) => _saveData[info.Key] = text;

    public Task SaveFinishAsync() => _sending = Send(_sending);

    public async Task<string?> Load(StovanicSaveInfo info) =>
        IsValid && await TryFetch() ? _data.GetValueOrDefault(info.Key) : null;

    public async Task DeleteAll()
    {
        // What is still on its way would bring the copy back.
        await _sending;
        await Cloud.DeleteAll(PlayerId);
    }

    /// <summary>One after the other, or an older copy could arrive last.</summary>
    private async Task Send(Task before)
    {
        await before;
        if (!IsValid || !await IsNewest()) return;
        try
        {
            await Cloud.Save(PlayerId, new Dictionary<string, string>(_saveData));
        }
        catch (Exception failure)
        {
            Log.Warning($"{StovanicSave.Tag}Save {nameof(CloudSaveProxy)} failed {failure.Message}");
        }
    }

    private async Task<bool> IsNewest()
    {
        if (IsFetched) return !_isOutdated;
        if (!await TryFetch()) return false;
        var (cloudText, ownText) = (_data.GetValueOrDefault(OwnKey), _saveData.GetValueOrDefault(OwnKey));
        _isOutdated = OwnStovanicSaveData.IsNewerInCloud(cloudText, ownText, PlayerId);
        if (_isOutdated) Log.Warning($"{StovanicSave.Tag}The player's account holds a newer copy, which the next start takes.");
        return !_isOutdated;
    }

    private async Task<bool> TryFetch()
    {
        if (IsFetched) return true;
        try
        {
            var player = PlayerId;
            _data = await Cloud.Load(player);
            _dataOwner = player;
            return true;
        }
        catch (Exception failure)
        {
            Log.Warning($"{StovanicSave.Tag}Load {nameof(CloudSaveProxy)} failed {failure.Message}");
            return false;
        }
    }
}
