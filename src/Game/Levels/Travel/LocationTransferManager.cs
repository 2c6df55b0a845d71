using System.Collections;
using Farmstead.Configs;
using Farmstead.Economy;
using Farmstead.Money;
using Farmstead.Offers;
using Farmstead.Rewards;
using Farmstead.Saving;
using Farmstead.Services;
using Farmstead.States;
using Farmstead.Ui;

namespace Farmstead.Levels;

/// <summary>
/// Takes the player from a finished level to the next: behind a cover, along the map or past a loading picture, and behind the
/// cover again while the new level takes the place of the old one.
/// </summary>
public sealed class LocationTransferManager : Singleton<LocationTransferManager>
{
    /// <summary>
    /// The key under which the clock stands still and nothing is saved while the player travels to another level.
    /// </summary>
    public const string LocationTransferKey = "location_transfer";

    /// <summary>Seconds that the new level has to come to life before it is seen.</summary>
    private const float FirstMoments = 0.5f;
    private static readonly ResourceChangeInfo GiftInfo = ResourceChangeInfo.Free(LocationTransferKey, LocationTransferKey);

    private LocationTransferConfig _config = null!;

    public override void Initialize() => _config = GameConfigsProvider.Instance.GetConfig<LocationTransferConfig>()!;

    /// <summary>Finds the way from the level at which the player is to the one after it.</summary>
    public static LocationTransferInfo GetTransferInfo()
    {
        var provider = LevelsManager.Instance.Provider;
        var (level, location) = (provider.CurrentLevelInfo!, provider.CurrentLocationInfo!);
        var (nextLevel, nextLocation) = provider.Config.LevelAfter(level);
        var isSameLocation = nextLocation == location && level.Number < nextLevel!.Number;
        return new LocationTransferInfo(
            level, location, nextLevel!, nextLocation!,
            isSameLocation ? LocationChangeType.NextLevel : LocationChangeType.NextLocation,
            isSameLocation ? TransitionType.Default : TransitionType.Black);
    }

    /// <summary>Tells the player what the way to the next level costs.</summary>
    public static void OpenWindow()
    {
        if (Level.Current is { } level)
            ScreensManager.Instance.ShowPopup<TransferToLevelPopup>(
                new TransferPopupShowInfo { CurrentLevel = level, TransferInfo = GetTransferInfo() });
    }

    /// <summary>
    /// Greets the player in a new level, and hands over what the last one has promised. Returns what a routine can wait for until
    /// the greeting is over.
    /// </summary>
    internal static WaitForComplete? ShowWelcome(Level level, LocationChangeType changeType, LevelPromise? promise)
    {
        if (changeType == LocationChangeType.None) return null;
        var wait = new WaitForComplete();
        var gifts = new CommonRewardsList(promise?.Rewards ?? []);
        if (ChooseGift(level) is { } luck)
        {
            // The gifts get a pile of their own: the other one is what the player has read before setting out.
            gifts.AddReward(luck);
            gifts.Rewards[^1].Exts!.AddExt(new LuckyRewardEntityExt());
        }
        var info = new WelcomePopupShowInfo
        {
            Level = level,
            WelcomeSprite = level.LocalImpl?.Icon,
            Name = level.LocalImpl?.Name ?? "",
            Gifts = gifts.Rewards,
            Callback = () =>
            {
                gifts.CollectAll(GiftInfo);
                promise?.Keep();
                StovanicSave.Instance.SaveSoon();
                if (gifts.Rewards.Any(static gift => gift.Reward is LocalChestReward)) ChestsHandler.TellWhereChestsWait();
                wait.Complete();
            },
        };
        return ShowWelcome(info, changeType) is null ? null : wait;
    }

    /// <summary>Sets out for the next level. Whoever calls this has paid.</summary>
    /// <param name="coveredCallback">Nothing of the old level is seen any more.</param>
    public void TransferStart(Action? coveredCallback = null)
    {
        var way = GetTransferInfo();
        FinishLevel(Level.Current!, way.ChangeType);
        Travel(way, coveredCallback).Forget();
    }

    private static WelcomePopupBase? ShowWelcome(WelcomePopupShowInfo info, LocationChangeType changeType)
    {
        var screens = ScreensManager.Instance;
        if (info.Level.Provider?.Config is { IsRoundStart: true }) return screens.ShowPopup<WelcomePopupRound>(info);
        if (info.Level.Exts.GetExt<IGreetingExt>()?.Greet(info) is { } greeting) return greeting;
        return changeType == LocationChangeType.NextLevel
            ? screens.ShowPopup<WelcomePopupLevel>(info)
            : screens.ShowPopup<WelcomePopupLocation>(info);
    }

    private static CommonRewardEntity? ChooseGift(Level level)
    {
        // Whoever leaves the game before taking the gifts finds the same ones again.
        var isLucky = level.SaveData.Manager.IsLucky ??= ProfitService.Instance.LevelStartCoins.ChanceCheck;
        StovanicSave.Instance.SaveSoon();
        if (!isLucky) return null;
        return GameConfigsProvider.Instance.GetConfig<AllRewardsContainer>()?.GetRewardGeneric<LevelCurrencyReward>() is { } coins
            ? new CommonRewardEntity(coins, level.StartCurrencyValue) : null;
    }

    /// <summary>
    /// Finishes the level that the player leaves, and saves once, at the end: a game that ends in between would have given the
    /// level up without having won it.
    /// </summary>
    private static void FinishLevel(Level level, LocationChangeType changeType)
    {
        StovanicSave.Instance.IsSaveAvailable.SetValue(LocationTransferKey, false);
        try
        {
            level.PrepareForTransfer(changeType);
            level.FinishLevel(isWin: true, LevelProvider.DefaultFinishType);
        }
        finally
        {
            StovanicSave.Instance.IsSaveAvailable.RemoveValue(LocationTransferKey);
        }
        StovanicSave.Instance.SaveAll(SaveType.FileSystem);
    }

    /// <summary>The whole journey, from the press on the price until the new level is seen.</summary>
    private async Task Travel(LocationTransferInfo way, Action? coveredCallback)
    {
        await Until(ready => DelayManager.Instance.ExecuteRoutine(SetOut(), ready));

        PopupBase? picture = null;
        await Until(arrived => LocalGameManager.Instance.ShowTransition(way.TransitionType, () =>
        {
            coveredCallback?.Invoke();
            LeaveScreen();
            picture = ShowMap(way, arrived) ?? ShowDrive(way, arrived);
        }));

        // The picture of the drive covers the change of levels by itself, and fades into the new place. The map does not.
        var cover = picture is LoadingPopup ? picture : await Cover(way);
        var isCreated = await CreateLevel(way);
        TimeManager.Instance.RemoveTimeScale(LocationTransferKey);
        if (picture != cover) picture?.ClosePopup();
        while (!isCreated)
        {
            cover.ClosePopup();
            await Until(retry =>
                ScreensManager.Instance.ShowPopup<TransferFailedPopup>(new TransferFailedPopupShowInfo { Retry = retry }));
            cover = await Cover(way);
            isCreated = await CreateLevel(way);
        }
        GameStateManager.Instance.GameState = GameState.Game;
        DelayManager.Instance.ExecuteInTime(FirstMoments, cover.ClosePopup);
    }

    /// <summary>Begins a step of the journey and waits until it calls back.</summary>
    private static Task Until(Action<Action> begin)
    {
        var isOver = new Signal<bool>();
        begin(() => isOver.Set(true));
        return isOver.Task;
    }

    private IEnumerator SetOut()
    {
        if (_config.InterstitialBreak is { } pause && new InterstitialBreakExec(pause).ProcessRoutine() is { } rest)
            yield return rest;
        ScreensManager.Instance.BlockUi(ScreensManager.DefaultKey);
        // The button that the player has paid with must still answer the press.
        yield return null;
    }

    private static void LeaveScreen()
    {
        // Popups that are still open belong to the level that the player is leaving.
        ScreensManager.Instance.CloseAllPopups(ScreenBaseHideInfo.Force);
        ScreensManager.Instance.HideCurrentScreen();
        TimeManager.Instance.SetZeroImmediate(LocationTransferKey);
    }

    /// <summary>
    /// Lets the player drive along the location's map. None where no map leads on, or when it is broken, which is logged: the
    /// player has paid and goes on without it.
    /// </summary>
    private static PopupBase? ShowMap(LocationTransferInfo way, Action arrived)
    {
        if (way.ChangeType != LocationChangeType.NextLevel
            || way.CurrentLocationInfo.LocationImpl is not LocalLocationInfoImpl { MapConfig: not null }) return null;
        var map = ScreensManager.Instance.ShowPopup<GoNextLevelMapPopup>(
            new TransitionLocationMapPopupShowInfo { TransferInfo = way, Callback = arrived });
        if (map is null or { IsUnderWay: true }) return map;
        ScreensManager.Instance.HidePopup(map, ScreenBaseHideInfo.Force);
        return null;
    }

    /// <summary>Lets the player drive through the country. The level is made afterwards, as behind the map.</summary>
    private static LoadingPopup? ShowDrive(LocationTransferInfo way, Action arrived) =>
        ScreensManager.Instance.ShowPopup<LoadingPopup>(new LoadingPopupShowInfo
        {
            LoadingTask = static () => Task.CompletedTask,
            Callback = arrived,
            Landscape = (way.NextLocationInfo?.LocationImpl as LocalLocationInfoImpl)?.Landscape,
        });

    /// <summary>Covers the screen, and returns the cover as soon as nothing else is seen.</summary>
    private static async Task<PopupBase> Cover(LocationTransferInfo way)
    {
        var cover = LocalGameManager.Instance.GetTransition(way.TransitionType)!;
        await Until(covered => ScreensManager.Instance.ShowPopup(cover, new CommonTransitionPopupShowInfo { ShowCallback = covered }));
        return cover;
    }

    /// <summary>
    /// Makes the next level. A level that cannot be made leaves the player on the way, never before a game that stands still.
    /// </summary>
    private static async Task<bool> CreateLevel(LocationTransferInfo way)
    {
        try
        {
            await LocalGameManager.Instance.CreateMainLevel(StartLevelType.NextCommon);
            return true;
        }
        catch (Exception failure)
        {
            Log.Error(failure, $"The level {way.NextLevelInfo.Name}");
            return false;
        }
    }
}
