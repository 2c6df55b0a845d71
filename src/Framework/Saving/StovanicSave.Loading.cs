using Farmstead.Core;
using Farmstead.Life;
using Farmstead.Outside;

namespace Farmstead.Saving;

/// <summary>The start: makes every record, fills it from the newest copy and brings it to the form of this version.</summary>
public sealed partial class StovanicSave
{
    private const string LoadingKey = "loading";

    /// <summary>True for the whole run when nothing was ever saved: features may take over what an older game left.</summary>
    public bool IsMigrationLaunch { get; private set; }

    public override void Initialize()
    {
        base.Initialize();
        // Until they are loaded, the records' defaults must not replace what the player has.
        IsSaveAvailable.SetValue(LoadingKey, false);
        var types = EngineHost.Current.Assemblies.Append(GetType().Assembly).Distinct().SelectMany(a => a.GetTypes());
        foreach (var type in types.Where(IsRecord))
            _infos[type] = new StovanicSaveInfo((StovanicSaveData)Activator.CreateInstance(type, nonPublic: true)!);
    }

    /// <summary>
    /// Loads every record; to be awaited before anybody asks for one. The player has to be signed in before, as far as possible.
    /// </summary>
    public async Task LoadingAwait()
    {
        MainGameBehaviour.Instance.ApplicationTryExitEventForSaving += SaveExit;
        // Before a restart in place, the game has saved.
        await DiskWork.Idle;
        var files = _files = new BinaryFileSaveProxy();
        _cloud = new CloudSaveProxy();
        _allSaveProxies.AddRange([files, _cloud]);

        var source = await ChooseSource(files, _cloud);
        // What it says about the save is needed to read the others.
        var own = _infos[typeof(OwnStovanicSaveData)];
        var isFound = await Load(own, source);
        foreach (var info in _infos.Values.Where(i => i != own)) isFound |= await Load(info, source);
        var records = _infos.Values.Select(i => i.Data).ToArray();
        ForEach(records, r => r.Create());
        Update(records, isFirst: !isFound);
        ForEach(records, r => r.PostCreate());
        IsSaveAvailable.RemoveValue(LoadingKey);
        SaveAll(SaveType.All);
        MainGameBehaviour.Instance.OftenUpdateEvent += SaveOften;
        Application.FocusChanged += OnFocusChanged;
    }

    protected override void DestroyImpl()
    {
        if (MainGameBehaviour.IsCreated)
        {
            MainGameBehaviour.Instance.ApplicationTryExitEventForSaving -= SaveExit;
            MainGameBehaviour.Instance.OftenUpdateEvent -= SaveOften;
        }
        Application.FocusChanged -= OnFocusChanged;
        base.DestroyImpl();
    }

    private static bool IsRecord(Type type) =>
        type.IsSubclassOf(typeof(StovanicSaveData)) && !type.IsAbstract && !type.ContainsGenericParameters;

    /// <summary>All records come from one copy, or what was paid and what was bought for it could part.</summary>
    private async Task<ISaveProxy> ChooseSource(BinaryFileSaveProxy files, CloudSaveProxy cloud)
    {
        var own = _infos[typeof(OwnStovanicSaveData)];
        if (!OwnStovanicSaveData.IsNewerInCloud(await cloud.Load(own), await files.Load(own), cloud.PlayerId)) return files;
        files.KeepReplaced();
        return cloud;
    }

    /// <returns>Whether there was anything, readable or not.</returns>
    private async Task<bool> Load(StovanicSaveInfo info, ISaveProxy source)
    {
        var text = await source.Load(info);
        if (string.IsNullOrEmpty(text)) return false;
        var isWhole = false;
        try
        {
            isWhole = info.LoadInfo(GetData<OwnStovanicSaveData>()!.HasLocalMoments ? LocalMoments.ToUniversal(text) : text);
        }
        catch (Exception failure)
        {
            AnalyticsManager.SendWhenActiveEvent("broken_save_data", new Dictionary<string, object>
            {
                ["file_name"] = info.Key,
                ["message"] = failure.Message,
                ["proxy"] = StringUtils.ToSnakeCase(source.GetType().Name),
            }, AnalyticsType.CustomEvents, forceSend: true);
            Log.Error($"{Tag}. Cannot deserialize {info.FileName}\nJSON:{text}\nMessage:{failure.Message}");
        }
        if (!isWhole) _files?.KeepUnread(info, text);
        return true;
    }

    /// <summary>A record that fails keeps what it has, and the others are played and saved all the same.</summary>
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
                Log.Error(failure, $"{Tag}{record.GetType().Name} at the start");
            }
        }
    }

    /// <param name="isFirst">Nothing was ever saved here.</param>
    private void Update(StovanicSaveData[] records, bool isFirst)
    {
        var own = GetData<OwnStovanicSaveData>()!;
        var running = new AppVersion(GetType().Assembly.GetName().Version!.ToString(3));
        var saved = new AppVersion(own.SaveVersion);
        if (isFirst)
        {
            own.SaveVersion = running.Version;
            IsMigrationLaunch = true;
            ForEach(records, r => r.SaveMigrate());
        }
        else if (own.SaveVersion.Length == 0)
        {
            Log.Warning($"{Tag}Nobody knows which version saved last. The other records are taken as they are.");
            own.SaveVersion = running.Version;
        }
        else if (saved.CompareTo(running) < 0)
        {
            own.SaveVersion = running.Version;
            ForEach(records, r => r.ProcessApplicationUpdate(saved, running));
        }
    }
}
