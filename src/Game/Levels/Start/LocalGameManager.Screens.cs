using Farmstead.Economy;
using Farmstead.Offers;
using Farmstead.Rewards;
using Farmstead.Skins;
using Farmstead.Ui;

namespace Farmstead.Levels;

/// <summary>How the screen is covered while a level is exchanged.</summary>
public enum TransitionType
{
    Default = 0,
    Black = 1,
}

public sealed partial class LocalGameManager
{
    /// <summary>Back to the level, if there still is one: the game may have restarted while it was made.</summary>
    public void ShowGameScreen()
    {
        if (CurrentScreen is null || LevelsManager.Instance.GetCurrentLevel<Level>() is not { } level) return;
        ScreensManager.Instance.ShowScreen(CurrentScreen, new LevelScreenShowInfo
        {
            Level = level,
            ChestsHandler = ChestsHandler.Instance,
            BonusManager = BonusManager.Instance,
            ShopManager = ShopManager.Instance,
            LocalSkinsHandler = LocalSkinsHandler.Instance,
        });
    }

    /// <summary>Sells the upgrades of the current level.</summary>
    public void ShowBoosters()
    {
        if (LevelsManager.Instance.GetCurrentLevel<Level>()?.BoostersController is { } boosters)
            ScreensManager.Instance.ShowPopup<BoostersPopup>(new BoostersPopupShowInfo { BoostersController = boosters });
    }

    public DynamicTransitionPopup? GetTransition(TransitionType type) => type == TransitionType.Black
        ? ScreensManager.Instance.GetScreen<TransitionPopupBlack>()
        : ScreensManager.Instance.GetScreen<TransitionPopup>();

    /// <summary>Covers the screen, calls back, and uncovers it.</summary>
    public void ShowTransition(TransitionType type, Action? callback = null) => ShowTransitionTask(
        () =>
        {
            callback?.Invoke();
            return Task.CompletedTask;
        }, type);

    /// <summary>Covers the screen for as long as some work takes. It is uncovered also when the work fails.</summary>
    public void ShowTransitionTask(Func<Task> work, TransitionType type)
    {
        if (GetTransition(type) is not { } cover)
        {
            _ = Run(work);
            return;
        }
        ScreensManager.Instance.ShowPopup(cover, new CommonTransitionPopupShowInfo
        {
            ShowCallback = async () =>
            {
                await Run(work);
                cover.ClosePopup();
            },
        });
    }

    /// <summary>From a level of its own back to the farm.</summary>
    public void BackToMainLevel() =>
        ShowTransitionTask(() => CreateMainLevel(StartLevelType.ReturnInCommon), TransitionType.Black);

    private static async Task Run(Func<Task> work)
    {
        try
        {
            await work();
        }
        catch (Exception failure)
        {
            Log.Error(failure, "Work behind a covered screen");
        }
    }
}
