using System.Text.Json;
using Farmstead.Levels;
using Farmstead.Money;
using Farmstead.Outside;
using Farmstead.Saving;

namespace Farmstead.Account;

/// <summary>
/// What a saved copy tells about its farm: where the player is, how many coins they have, and when it was last played.
/// </summary>
/// <param name="Round">The player's way through all locations, from 1.</param>
public sealed record SavedFarm(CommonLocationInfo? Location, CommonLevelInfo? Level, int Round, double Coins, DateTime? PlayedAt)
{
    /// <summary>Whether the present farm is this saved one, played further.</summary>
    public bool IsOutrun { get; private init; }

    /// <summary>The farm that is played just now.</summary>
    public static SavedFarm Current
    {
        get
        {
            var farm = LevelsManager.Instance.MainProvider;
            return new SavedFarm(
                farm.CurrentLocationInfo, farm.CurrentLevelInfo, farm.Config.Round, CoinsCurrencyHandler.Instance.Balance,
                Clock.UtcNow);
        }
    }

    /// <summary>Finds the farm of an account; none when it has none yet, or one that cannot be read.</summary>
    public static SavedFarm? Find(LocalAccount account)
    {
        try
        {
            return OutsideServices.Current.CloudSaves is LocalCloudSaves copies && copies.Look(account.Id) is { } texts
                ? Read(texts) : null;
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"The farm of {account.Name} cannot be read: {failure.Message}");
            return null;
        }
    }

    /// <summary>
    /// Reads a farm; none when the player's progress is not among these texts, which lie under the keys of their records.
    /// </summary>
    public static SavedFarm? Read(IReadOnlyDictionary<string, string> texts)
    {
        var progress = Read<LevelsSaveDataMain>(texts)?.Datas.GetValueOrDefault(LevelsSaveDataMain.DefaultLevelKey);
        if (progress is null) return null;
        var road = LevelsManager.Instance.MainProvider.Config;
        road.FindAgain(progress);
        var location = road.FindLocation(progress);
        return new SavedFarm(
            location, location?.LevelInfos.ElementAtOrDefault(progress.CurrentLocationLevelIndex),
            road.RoundByIndex(progress.CurrentLocationIndex),
            Math.Max(0, Read<MainCurrencySaveData>(texts)?.Balance ?? 0), Read<OwnStovanicSaveData>(texts)?.SaveDate)
        {
            IsOutrun = StovanicSave.Instance.Others.GoesOnFrom(texts),
        };
    }

    private static T? Read<T>(IReadOnlyDictionary<string, string> texts) where T : StovanicSaveData, new()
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
