using Farmstead.Core;
using Farmstead.Life;
using Farmstead.Outside;
using Farmstead.Saving;
using Farmstead.Services;

namespace Farmstead.Start;

/// <summary>What is saved of how long the player has played, over all runs.</summary>
[SaveName("SessionManagerSaveData")]
public sealed class SessionManagerSaveData : StovanicSaveData
{
    /// <summary>How many seconds the player has played, counted by frames, without pauses.</summary>
    [StovanicSave] public float IngameTime { get; set; }

    /// <summary>How many seconds of real time the player has played.</summary>
    [StovanicSave] public float AllTime { get; set; }

    /// <summary>When the game was played for the first time; not known of earlier versions.</summary>
    [StovanicSave] public DateTime FirstTime { get; set; }

    protected override int CurrentVersion => 1;

    public override void SaveMigrate() =>
        IngameTime = OutsideServices.Current.LegacySaves.Load("IngameTimeSeconds", ILegacySaves.CommonFile, 0f);

    /// <summary>Brings played times of the first version, which counted only frames, to the present form.</summary>
    protected override void ProcessLocalUpdate(int oldVersion, int newVersion) => AllTime = IngameTime;
}

/// <summary>Counts the time that the player spends with the game and adds it to every event.</summary>
public sealed class SessionManager : Singleton<SessionManager>, IAnalyticsGlobalExt, IConditionController
{
    public const string AllPlaytimeAnalytics = "playtime";
    public const string IngamePlaytimeAnalytics = "playtime_ingame";

    /// <summary>
    /// A player who opens the game later than this after the very first start counts as one who has come back.
    /// </summary>
    private static readonly TimeSpan FirstVisit = TimeSpan.FromHours(3);

    // The times up to which the playing time is already counted. They outlive a restart of the game, so that no time is
    // counted twice.
    private static readonly PerHost<Marks> LastWrote = new();

    private SessionManagerSaveData _saveData = null!;

    public float IngameTimeSeconds => _saveData.IngameTime;

    public float AllTimeSeconds => _saveData.AllTime;

    public float AllTimeMinutes => AllTimeSeconds / 60;

    public event Action? OnConditionRefresh;

    /// <summary>Whether this is not the player's first visit.</summary>
    public bool HasReturned { get; private set; }

    public override void Initialize()
    {
        _saveData = StovanicSave.Instance.GetData<SessionManagerSaveData>()!;
        if (_saveData.AllTime == 0) _saveData.FirstTime = CommonDateManager.Instance.Now;
        AnalyticsManager.Instance.RegisterGlobalExt(this);
        var game = MainGameBehaviour.Instance;
        game.OftenUpdateEvent += RememberIngameTime;
        game.ApplicationTryExitEvent += RememberIngameTime;
        this.AtEnd(() =>
        {
            game.OftenUpdateEvent -= RememberIngameTime;
            game.ApplicationTryExitEvent -= RememberIngameTime;
        });
        RememberIngameTime();
        this.EverySecond(RefreshReturn);
        RefreshReturn();
    }

    /// <summary>Brings both totals of the time that the player has played up to date: with pauses and without.</summary>
    public void RememberIngameTime()
    {
        var marks = LastWrote.Value;
        var (allTime, ingameTime) = (Clock.RealTime, Clock.UnscaledTime);
        _saveData.AllTime += (float)(allTime - marks.AllTime);
        _saveData.IngameTime += (float)(ingameTime - marks.IngameTime);
        (marks.AllTime, marks.IngameTime) = (allTime, ingameTime);
    }

    public void FillGlobalParameters(Dictionary<string, object> source)
    {
        source[AllPlaytimeAnalytics] = MathUtils.RoundToInt(_saveData.AllTime, ValueRoundType.Round);
        source[IngamePlaytimeAnalytics] = MathUtils.RoundToInt(_saveData.IngameTime, ValueRoundType.Round);
    }

    /// <summary>Looks whether the player has come back: the game may have rested in the background meanwhile.</summary>
    private void RefreshReturn()
    {
        if (HasReturned
            || !CommonDateManager.Instance.IsWaitOver(_saveData.FirstTime, FirstVisit, start => _saveData.FirstTime = start)) return;
        HasReturned = true;
        OnConditionRefresh?.Invoke();
    }

    private sealed class Marks
    {
        public double AllTime { get; set; }

        public double IngameTime { get; set; }
    }
}

/// <summary>Holds from the player's second visit on.</summary>
public sealed class HasReturnedCondition : OneCommonConditionBase
{
    public override IConditionController ConditionController => SessionManager.Instance;

    protected override bool IsSuccessImpl => SessionManager.Instance.HasReturned;
}
