using System.Globalization;
using Farmstead.Core;
using Farmstead.Levels;
using Farmstead.Life;
using Farmstead.Offers;
using Farmstead.Rewards;
using Farmstead.Saving;
using Farmstead.Services;
using Farmstead.Ui;

namespace Farmstead.Economy;

/// <summary>A part of the game that earns also while nobody plays.</summary>
public interface IOfflineController
{
    double OfflineIncomeInMinute { get; }

    /// <summary>What so many minutes away pay.</summary>
    double FindPay(OfflineRewardConfig config, double minutes) => OfflineIncomeInMinute * config.IncomeMultiplier * minutes;

    /// <summary>How many minutes without boosts are worth as much as those that count of a time away.</summary>
    double FindWorth(TimeSpan away, double minutes) => minutes;

    /// <summary>The player is between two places. Nothing is paid there, but on arrival.</summary>
    bool IsTravelling => false;
}

/// <summary>
/// Pays for the time away, once. It counts from the moment at which the game was last known to run; time for which the player has
/// not taken the reward is put before that moment, so that the next absence pays for both.
/// </summary>
public sealed class OfflineRewardEntity : IFollower
{
    public const string DebugTag = "======Offline ";

    /// <summary>The longest time between two frames while the game runs; more only passes while the machine sleeps.</summary>
    private static readonly TimeSpan LongestFrame = TimeSpan.FromMinutes(1);

    private readonly IOfflineController _source;
    private readonly OfflineSaveData _saveData;
    private readonly List<int> _lockKeys = [];

    /// <summary>What the device's own clock said in the last frame; nothing while the game is paused.</summary>
    private DateTime? _lastFrame;

    /// <summary>The time that is still to be paid; none once the player has taken or left the reward.</summary>
    private UnpaidTime? _unpaid;

    /// <summary>The player has come back to an advert, which ends before the popup is shown.</summary>
    private bool _waitsForAdvert;

    private Routine? _scheduledShow;
    private OfflineRewardPopup? _popup;
    private DateTime _greetedAt;

    /// <summary>Lasts until the player is done with the popup, for whoever has shown it.</summary>
    private WaitForComplete? _completion;

    public OfflineRewardEntity(OfflineRewardConfig config, IOfflineController source)
    {
        (Config, _source, _saveData) = (config, source, config.GetSaveData());
        MinutesRange = new MinMaxFloat(config.OfflineMinutesRange.Min, config.OfflineMinutesRange.Max);
    }

    private enum RewardState
    {
        None = 0,

        /// <summary>There is a reward, and nobody has shown it yet.</summary>
        WaitShow = 1,
        Popup = 2,
    }

    /// <summary>A time away for which the player has still to be paid.</summary>
    /// <param name="Span">All of it, also what no reward counts.</param>
    /// <param name="Minutes">Those that a reward counts.</param>
    private sealed record UnpaidTime(TimeSpan Span, TimeSpan Absence, float Minutes);

    /// <summary>Raised when the popup is about to be shown.</summary>
    public event Action? OnStartShow;

    public event Action? OnShowed;

    public OfflineRewardConfig Config { get; }

    /// <summary>The minutes that a player has to be away to earn anything, and the most minutes that count.</summary>
    public MinMaxFloat MinutesRange { get; private set; }

    /// <summary>
    /// Whether there is a reward, and nothing stands in its way. A farm that keeps nothing any more, since the player has deleted
    /// it, earns nothing either.
    /// </summary>
    public bool CanShowPopup => _lockKeys.Count == 0 && State == RewardState.WaitShow && StovanicSave.Instance.IsSaveAvailable.Result
        && CommonConditionsUtils.IsConditionsSuccess(Config.AvailableConditions);

    /// <summary>What the popup has last offered for the time away, before anything multiplies it.</summary>
    public double LastPay { get; private set; }

    /// <summary>When the player was last done with the popup; as long as it is shown, that is now.</summary>
    public DateTime GreetedAt
    {
        get => State == RewardState.Popup ? CommonDateManager.Instance.Now : _greetedAt;
        set => _greetedAt = value;
    }

    private RewardState State =>
        _popup is not null ? RewardState.Popup : _unpaid is not null && !_source.IsTravelling ? RewardState.WaitShow : RewardState.None;

    private TimeSpan TimeAsleep => CommonDateManager.Instance.MachineNow - _lastFrame is { } passed && passed > LongestFrame ? passed : TimeSpan.Zero;

    /// <summary>Makes the longest time away that counts so many times as long as the config says.</summary>
    public void SetRangeMaxMultiplier(float multiplier) =>
        MinutesRange = MinutesRange with { Max = Config.OfflineMinutesRange.Max * multiplier };

    public void Initialize()
    {
        var (game, saves, adverts) = (MainGameBehaviour.Instance, StovanicSave.Instance, AdvertisementManager.Instance);
        this.HearReturn(OnReturn);
        game.ApplicationTryExitEvent += GoOffline;
        this.AtEnd(() => game.ApplicationTryExitEvent -= GoOffline);
        game.UpdateEvent += WatchForSleep;
        this.AtEnd(() => game.UpdateEvent -= WatchForSleep);
        saves.OnStartSavingEvent += RememberNow;
        this.AtEnd(() => saves.OnStartSavingEvent -= RememberNow);
        adverts.OnAdFinished += OnAdvertFinished;
        this.AtEnd(() => adverts.OnAdFinished -= OnAdvertFinished);
        GoOnline();
    }

    public void Dispose()
    {
        this.StopFollowing();
        GoOffline();
        Release();
    }

    /// <param name="delay">Game seconds until the popup with the reward for the time away appears.</param>
    /// <returns>Whether the popup will be shown.</returns>
    public bool TryShowRewardPopup(float delay)
    {
        var canShow = CanShowPopup;
        Write("{0}TryShowRewardPopup. Can:{1} Delay:{2}\nID:{3}", canShow, delay, Config.Id);
        if (!canShow) return false;
        _completion ??= new WaitForComplete();
        OnStartShow?.Invoke();
        if (MathUtils.IsEquals(delay, 0)) ShowPopup();
        else _scheduledShow = DelayManager.Instance.ExecuteInTime(delay, ShowPopup);
        return true;
    }

    /// <summary>
    /// As <see cref="TryShowRewardPopup"/>, but returns a wait that ends when the popup is collected or closed.
    /// </summary>
    public WaitForComplete? TryShowRewardPopupCoroutine(float delay) => TryShowRewardPopup(delay) ? _completion : null;

    /// <summary>Keeps the popup from appearing until it is unlocked with the same key.</summary>
    public void LockPopupShow(int key)
    {
        Write("{0}LockPopupShow. key:{1} \nID:{2}", key, Config.Id);
        if (!_lockKeys.Contains(key)) _lockKeys.Add(key);
        if (_scheduledShow is null) return;
        CancelScheduledShow();
        Release();
    }

    /// <param name="tryShow">Shows the popup for the time away now if nothing else is in its way.</param>
    public void UnlockPopupShow(int key, bool tryShow)
    {
        _lockKeys.Remove(key);
        Write("{0}UnlockPopupShow. key:{1} show:{2} can:{3}\nID:{4}", key, tryShow, CanShowPopup, Config.Id);
        if (tryShow && CanShowPopup) ShowPopup();
    }

    private void OnReturn()
    {
        GoOnline();
        // The popup would cover the advert, and could not offer another one until that one ends.
        _waitsForAdvert = AdvertisementManager.Instance.IsAdProcess;
        if (!_waitsForAdvert) ShowAfterPause();
    }

    private void OnAdvertFinished()
    {
        if (!_waitsForAdvert) return;
        _waitsForAdvert = false;
        ShowAfterPause();
    }

    private void ShowAfterPause()
    {
        // The pause has closed the popup: code that still waits for it would do so for ever.
        if (!TryShowRewardPopup(0)) Release();
    }

    private void WatchForSleep()
    {
        if (_lastFrame is null) return;
        if (TimeAsleep > TimeSpan.Zero)
        {
            GoOffline();
            OnReturn();
        }
        _lastFrame = CommonDateManager.Instance.MachineNow;
    }

    private void GoOnline()
    {
        _lastFrame = CommonDateManager.Instance.MachineNow;
        var now = CommonDateManager.Instance.Now;
        var span = now - _saveData.GoOfflineTime;
        var minutes = Config.TestMinutes >= 1 ? Config.TestMinutes : Math.Floor(span.TotalMinutes);
        // The time from the last absence for which the player is still owed money has a limit of its own.
        var owed = Math.Clamp(_saveData.OwedMinutes, 0, Math.Max(minutes, 0));
        var counted = (float)(Math.Min(minutes - owed, MinutesRange.Max) + Math.Min(owed, MinutesRange.Max));
        var isUnpaid = minutes >= MinutesRange.Min && (_source.IsTravelling || FindReward(span, counted) > 0);
        _unpaid = isUnpaid ? new UnpaidTime(span, TimeSpan.FromMinutes(minutes), counted) : null;
        Write("{0}GoOnline. State:{1} Minutes:{2} Time:{3} Offline:{4}\nNow:{5}\nID:{6}",
            State, minutes, span, _saveData.GoOfflineTime, now, Config.Id);
    }

    private void GoOffline()
    {
        // A game that is closed while minimised went offline before, and has earned nothing since.
        if (_lastFrame is null) return;
        RememberNow();
        _lastFrame = null;
        CancelScheduledShow();
        Write("{0}GoOffline. State:{1} Time:{2}\nID:{3}", State, _saveData.GoOfflineTime, Config.Id);
        if (_popup is not { } popup) return;
        ScreensManager.Instance.HidePopup(popup, ScreenBaseHideInfo.Force);
        // The popup may be on its way out already: then it goes at once.
        popup.CompleteHide();
    }

    /// <summary>
    /// Every save tells that the game has run until then: a crash or a restart must not pay for time that was played.
    /// </summary>
    private void RememberNow()
    {
        if (_lastFrame is null) return;
        var owed = _unpaid?.Span ?? TimeSpan.Zero;
        _saveData.GoOfflineTime = CommonDateManager.Instance.Now - TimeAsleep - owed;
        _saveData.OwedMinutes = owed.TotalMinutes;
    }

    /// <summary>
    /// In whole coins: with a crumb less than is shown, the player could not pay what the reward seems to buy.
    /// </summary>
    private double FindReward(TimeSpan away, float minutes) =>
        Math.Round(_source.FindPay(Config, _source.FindWorth(away, minutes)));

    private void ShowPopup()
    {
        CancelScheduledShow();
        var (absence, minutes) = (_unpaid!.Absence, _unpaid.Minutes);
        var reward = new CommonRewardEntity(Config.OfflineReward, FindReward(_unpaid.Span, minutes));
        var info = new OfflineRewardScreenShowInfo
            { Entity = this, RewardEntity = reward, MinutesOffline = minutes, Absence = absence };
        LastPay = reward.Value;
        _popup = ScreensManager.Instance.ShowPopup<OfflineRewardPopup>(Config.RewardPopup, info);
        if (_popup is null)
        {
            Release();
            return;
        }
        // A lesson would take the place of what the popup leads to.
        CommonTutorialManager.Instance.PutOff();
        _popup.OnHide += OnPopupHidden;
        _popup.OnCollected += OnPopupCollected;
        OnShowed?.Invoke();
    }

    private void OnPopupCollected()
    {
        _unpaid = null;
        RememberNow();
        Release();
        Write("{0}PopupCollected.\nID:{1}", Config.Id);
    }

    private void OnPopupHidden()
    {
        (_unpaid, _popup, _greetedAt) = (null, null, CommonDateManager.Instance.Now);
        if (_lastFrame is not null) Release();
        Write("{0}PopupClosed.\nID:{1}", Config.Id);
    }

    private void CancelScheduledShow()
    {
        _scheduledShow?.Stop();
        _scheduledShow = null;
    }

    private void Release()
    {
        _completion?.Complete();
        _completion = null;
    }

    private void Write(string format, params object[] values)
    {
        if (Config.IsDebugLog) Log.Info(string.Format(CultureInfo.InvariantCulture, format, [DebugTag, .. values]));
    }
}
