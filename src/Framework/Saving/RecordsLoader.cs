using Farmstead.Core;
using Farmstead.Outside;

namespace Farmstead.Saving;

/// <summary>
/// Loads the save at the start: fills every record from the newest copy and brings it to the form of this version.
/// </summary>
internal sealed class RecordsLoader(
    IReadOnlyDictionary<Type, StovanicSaveInfo> infos, BinaryFileSaveProxy files, CloudSaveProxy cloud)
{
    private readonly StovanicSaveInfo _ownInfo = infos[typeof(OwnStovanicSaveData)];

    private static AppVersion Running => new(typeof(RecordsLoader).Assembly.GetName().Version!.ToString(3));

    /// <summary>The record that the save keeps about itself.</summary>
    private OwnStovanicSaveData OwnSaveData => (OwnStovanicSaveData)_ownInfo.Data;

    /// <returns>Whether there was any save, readable or not.</returns>
    public async Task<bool> Load()
    {
        var source = await ChooseSource();
        // The other records of the save can only be read with what the record about the save itself says.
        var isFound = await TryLoadData(_ownInfo, source);
        var isOlder = isFound && OwnSaveData.SaveVersion != Running.Version;
        if (source == files && !files.IsEmpty && !isOlder) files.NoteMissing(infos.Values);
        // Some of this farm's files are lost, and the account's farm may still hold what was in them: so this farm no longer
        // counts as one that includes the account's.
        if (source == files && files.HasLost) OwnSaveData.Past.Clear();
        foreach (var info in infos.Values.Where(i => i != _ownInfo)) isFound |= await TryLoadData(info, source);
        return isFound;
    }

    /// <param name="isFirst">Whether the player has no saved game yet.</param>
    public void Prepare(bool isFirst)
    {
        var records = infos.Values.Select(i => i.Data).ToArray();
        ForEach(records, r => r.Create());
        Update(records, isFirst);
        ForEach(records, r => r.PostCreate());
    }

    /// <summary>
    /// Chooses one copy of the save for all records: a mixture could hold what was bought but not what was paid for it.
    /// </summary>
    private async Task<ISaveProxy> ChooseSource()
    {
        var own = await files.Load(_ownInfo);
        if (await cloud.FindNewer(own, files.IsEmpty) != NewerFarm.Account) return files;
        if (OwnStovanicSaveData.IsWithin(own, await cloud.Load(_ownInfo)) || files.KeepReplaced()) return cloud;
        cloud.Postpone();
        return files;
    }

    private async Task<bool> TryLoadData(StovanicSaveInfo info, ISaveProxy source)
    {
        var text = await source.Load(info);
        if (string.IsNullOrEmpty(text)) return false;
        var isWhole = false;
        try
        {
            isWhole = info.LoadInfo(text);
        }
        catch (Exception failure)
        {
            AnalyticsManager.SendWhenActiveEvent(AnalyticsKeys.BrokenEventName, new Dictionary<string, object>
            {
                [AnalyticsKeys.FileNameParam] = info.Key,
                [AnalyticsKeys.MessageParam] = failure.Message,
                [AnalyticsKeys.ProxyParam] = StringUtils.ToSnakeCase(source.GetType().Name),
            }, forceSend: true);
            Log.Error($"{StovanicSave.Tag}. Cannot deserialize {info.FileName}\nJSON:{text}\nMessage:{failure.Message}");
        }
        if (!isWhole) files.KeepUnread(info, text);
        return true;
    }

    private void Update(StovanicSaveData[] records, bool isFirst)
    {
        var running = Running;
        var saved = new AppVersion(OwnSaveData.SaveVersion);
        if (isFirst)
        {
            OwnSaveData.SaveVersion = running.Version;
            ForEach(records, r => r.SaveMigrate());
        }
        else if (OwnSaveData.SaveVersion.Length == 0)
        {
            Log.Warning($"{StovanicSave.Tag}Nobody knows which version saved last. The other records are taken as they are.");
            OwnSaveData.SaveVersion = running.Version;
        }
        else if (saved.CompareTo(running) < 0)
        {
            OwnSaveData.SaveVersion = running.Version;
            ForEach(records, r => r.ProcessApplicationUpdate(saved, running));
        }
    }

    /// <summary>
    /// Takes a step with each saved record. One that fails keeps what it has, and the others are played and saved all the same.
    /// </summary>
    private static void ForEach(StovanicSaveData[] records, Action<StovanicSaveData> step)
    {
        foreach (var record in records)
        {
            try
            {
                step(record);
            }
            catch (Exception failure)
            {
                Log.Error(failure, $"{StovanicSave.Tag}{record.GetType().Name} at the start");
            }
        }
    }

    /// <summary>What the statistics call a record that cannot be read.</summary>
    private static class AnalyticsKeys
    {
        public const string BrokenEventName = "broken_save_data";
        public const string FileNameParam = "file_name";
        public const string MessageParam = "message";
        public const string ProxyParam = "proxy";
    }
}
