using System.Collections;
using System.Globalization;
using Farmstead.Configs;
using Farmstead.Core;
using Farmstead.Economy;
using Farmstead.Levels;
using Farmstead.Outside;
using Farmstead.Rewards;
using Farmstead.Saving;
using Farmstead.Services;
using Farmstead.Start;
using Farmstead.Ui;
using Keys = Farmstead.Outside.AnalyticsKeys.RateUs;

namespace Farmstead.Offers;

/// <summary>When players are asked how they like the game.</summary>
public sealed class RateManagerConfig : ConfigAsset
{
    /// <summary>Whether the player is asked whenever that is possible, to try it out.</summary>
    [Authored] public bool TestShow { get; private set; }

    /// <summary>Whether the log tells each time why the player is asked, or is not.</summary>
    [Authored] public bool IsDebug { get; private set; }

    /// <summary>A player who did not answer is asked again after so many hours.</summary>
    [Authored] public int HoursBetweenShows { get; private set; } = 24;

    /// <summary>Nobody is asked before having played for so many minutes.</summary>
    [Authored] public int MinutesIngameBeforeFirstShow { get; private set; } = 10;

    /// <summary>The game's page, which opens for those who like it; left out, nothing opens.</summary>
    [Authored] public UrlConfig? AppLink { get; private set; }

    /// <summary>The step that puts the question among the things that wait for the player.</summary>
    [Authored] public SequentialExecutorImpl ShowRateSequential { get; private set; } = new RatePopupShowSequential();

    /// <summary>The conditions that must all hold before the player is asked.</summary>
    [Authored] public List<CommonConditionBase> Conditions { get; private set; } = [];
}

/// <summary>Whether and when the player was asked.</summary>
[SaveName("RateManagerSaveData")]
public sealed class RateManagerSaveData : StovanicSaveData
{
    [StovanicSave] public DateTime LastShowedRateDate { get; set; }

    [StovanicSave] public int ShowsCount { get; set; }

    /// <summary>Whether the player has answered, and is never asked again.</summary>
    [StovanicSave] public bool IsGameRated { get; set; }

    public override void SaveMigrate()
    {
        var saves = OutsideServices.Current.LegacySaves;
        LastShowedRateDate = saves.Load("LastShowedRateDate", ILegacySaves.CommonFile, DateTime.MinValue);
        ShowsCount = saves.Load("RateShowsCount", ILegacySaves.CommonFile, 0);
        IsGameRated = saves.Load("is_game_rated", ILegacySaves.CommonFile, false);
    }
}

/// <summary>Asks players how they like the game: rarely, and never again once they have answered.</summary>
public sealed class RateManager : Singleton<RateManager>
{
    private RateManagerConfig _rateConfig = null!;
    private RateManagerSaveData _saveData = null!;

    /// <summary>Asks how the player likes the game, in its turn among the things that wait for the player.</summary>
    public SequentialExecutorImpl ShowRateSequential => _rateConfig.ShowRateSequential;

    public bool CanShow => _rateConfig.TestShow || (IsTime && CommonConditionsUtils.IsConditionsSuccess(_rateConfig.Conditions));

    private bool IsTime => _saveData.ShowsCount == 0
        ? SessionManager.Instance.AllTimeMinutes >= _rateConfig.MinutesIngameBeforeFirstShow
        : !_saveData.IsGameRated && CommonDateManager.Instance.IsWaitOver(
            _saveData.LastShowedRateDate, TimeSpan.FromHours(_rateConfig.HoursBetweenShows),
            start => _saveData.LastShowedRateDate = start);

    public override void Initialize()
    {
        _rateConfig = GameConfigsProvider.Instance.GetConfig<RateManagerConfig>() ?? new RateManagerConfig();
        _saveData = StovanicSave.Instance.GetData<RateManagerSaveData>()!;
    }

    /// <summary>Asks the player if it is time.</summary>
    /// <param name="showReason">For the statistics; empty for the usual one.</param>
    /// <returns>The question; none when it is not asked.</returns>
    public RatePopup? TryShowRatePopup(string showReason = "")
    {
        if (_rateConfig.IsDebug) LogDecision();
        return CanShow && !ScreensManager.Instance.IsPopupShowed<RatePopup>()
            ? ScreensManager.Instance.ShowPopup<RatePopup>(new RatePopupShowInfo { ShowReason = showReason })
            : null;
    }

    public void RememberShow()
    {
        _saveData.LastShowedRateDate = CommonDateManager.Instance.Now;
        _saveData.ShowsCount++;
    }

    public void RememberRate() => _saveData.IsGameRated = true;

    /// <summary>Opens the game's page in an app shop, where players can rate it.</summary>
    /// <param name="force">Whether it also opens for who has rated the game before.</param>
    public void TryRateApp(bool force)
    {
        if (!force && _saveData.IsGameRated) return;
        _rateConfig.AppLink?.OpenLink();
        RememberRate();
    }

    /// <param name="mark">How many stars; 0 for who did not answer.</param>
    /// <param name="showReason">Why the player was asked; empty for the usual reason.</param>
    public void InvokeRateEvent(int mark, string showReason) =>
        AnalyticsManager.Instance.SendEvent(Keys.EventName, new Dictionary<string, object>
    {
        [Keys.ReasonParam] = showReason.Length > 0 ? showReason
            : _saveData.ShowsCount > 1 ? Keys.IdleShowRepeatReason : Keys.IdleShowReason,
        [Keys.ResultParam] = mark.ToString(CultureInfo.InvariantCulture),
    });

    private void LogDecision()
    {
        var hours = (CommonDateManager.Instance.Now - _saveData.LastShowedRateDate).TotalHours;
        Log.Info(string.Create(
            CultureInfo.InvariantCulture,
            $"TryShowRatePopup CanShow:{CanShow}\nShowsCount:{_saveData.ShowsCount} IsGameRated:{_saveData.IsGameRated} "
            + $"AllTimeMinutes:{SessionManager.Instance.AllTimeMinutes}\nTotalHours:{hours}"));
    }
}

/// <summary>Asks a player who only watches a farm on which nothing waits for them. Meanwhile nothing else has to wait.</summary>
public sealed class RatePopupShowSequential : SequentialExecutorImpl
{
    /// <summary>Seconds after a new stall or an arrival in a level in which nobody is asked.</summary>
    [Authored] private float _settling = 180;

    /// <summary>Seconds without a press after which somebody only watches.</summary>
    [Authored] private float _leisure = 8;

    private static bool IsBusy => ContentBox.IsAnyClosed || ChestsHandler.Instance.HasAnyChest
        || CommonTutorialManager.Instance.IsTutorialInProgress.Value
        || Level.Current?.QuestsController.CurrentQuest.Value?.State.Value == LevelQuestState.ReadyToCollect;

    public override IEnumerator? ProcessRoutine()
    {
        if (RateManager.Instance.CanShow) DelayManager.Instance.ExecuteRoutine(AskAtLeisure());
        return null;
    }

    private IEnumerator AskAtLeisure()
    {
        var (steps, level, here, isOver) = (LocalGameManager.Instance.GameSequential, Level.Current, 0f, false);
        var question = new PopupSequentialExec(static () => RateManager.Instance.TryShowRatePopup(), isNews: true) { IsUrgent = true };
        question.OnShown += () => isOver = true;
        while (!isOver)
        {
            yield return null;
            // The player may have travelled on before it was time.
            if (Level.Current is var present && present != level) (level, here) = (present, 0);
            here += Clock.Delta;
            var isTime = here >= _settling && Clock.UnscaledTime - Input.LastPressed >= _leisure && !steps.IsPlayerBusy.Result && !IsBusy;
            if (steps.Contains(question) == isTime) continue;
            if (isTime) steps.Add(question);
            else steps.Cancel(question);
        }
    }
}
