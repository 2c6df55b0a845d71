using System.Text.Json;
using Farmstead.Levels;
using Farmstead.Outside;
using Farmstead.Saving;

namespace Farmstead.Account;

/// <summary>What an account's copy tells about its farm: where the player is, and since when nobody has played.</summary>
public sealed record SavedFarm(CommonLocationInfo? Location, CommonLevelInfo? Level, DateTime? PlayedAt)
{
    /// <summary>The farm that is played just now.</summary>
    public static SavedFarm Current
    {
        get
        {
            var farm = LevelsManager.Instance.MainProvider;
            return new SavedFarm(farm.CurrentLocationInfo, farm.CurrentLevelInfo, Clock.UtcNow);
        }
    }

    /// <summary>None when the account has no farm yet, or one that cannot be read.</summary>
    public static SavedFarm? Find(LocalAccount account)
    {
        if (OutsideServices.Current.CloudSaves is not LocalCloudSaves copies) return null;
        var texts = copies.Look(account.Id);
        var progress = Read<LevelsSaveDataMain>(texts)?.Datas.GetValueOrDefault(LevelsSaveDataMain.DefaultLevelKey);
        if (progress is null) return null;
        var locations = LevelsManager.Instance.MainProvider.Config.LocationInfos;
        var location = locations.ElementAtOrDefault(progress.CurrentLocationIndex);
        return new SavedFarm(
            location, location?.LevelInfos.ElementAtOrDefault(progress.CurrentLocationLevelIndex),
            Read<OwnStovanicSaveData>(texts)?.SaveDate);
    }

    private static T? Read<T>(Dictionary<string, string> texts) where T : StovanicSaveData, new()
    {
        var record = new T();
        var info = new StovanicSaveInfo(record);
        if (!texts.TryGetValue(info.Key, out var text)) return null;
        try
        {
            info.LoadInfo(text);
            return record;
        }
        catch (JsonException)
        {
            return null;
        }
    }
}
