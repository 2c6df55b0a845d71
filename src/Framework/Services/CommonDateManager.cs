using Farmstead.Core;
using Farmstead.Life;
using Farmstead.Saving;

namespace Farmstead.Services;

/// <summary>How far the game's clock is from the machine's.</summary>
[SaveName("CommonDateSaveData")]
public sealed class CommonDateSaveData : StovanicSaveData
{
    [StovanicSave] public bool IsDebug { get; set; }

    [StovanicSave] public TimeSpan DebugOffset { get; set; }

    [StovanicSave] public bool HasOffset { get; set; }

    /// <summary>
    /// Time that does not count when the player has to wait for something, such as that spent on adverts; kept as a span below
    /// zero.
    /// </summary>
    [StovanicSave] public TimeSpan Offset { get; set; }

    /// <summary>What the machine's clock showed when the game last looked.</summary>
    [StovanicSave] public DateTime SeenClock { get; set; }

    /// <summary>What time it was then for the game: another one, if the clock had lost the time.</summary>
    [StovanicSave] public DateTime SeenTime { get; set; }
}

/// <summary>
/// The clock of the game's rules: universal time, ticking once a second. Only its days are those of the player's place, with the
/// coming midnight in view.
/// </summary>
public sealed class CommonDateManager : Singleton<CommonDateManager>
{
    /// <summary>
    /// The furthest that the game's clock is ever moved, and the longest that anything lasts; with more, dates would end.
    /// </summary>
    public static readonly TimeSpan LongestOffset = TimeSpan.FromDays(366);

    /// <summary>
    /// The year in which the first farms were played. A clock that shows an earlier one has lost the time, as with an empty
    /// battery.
    /// </summary>
    private static readonly DateTime FirstYear = new(2026, 1, 1, 0, 0, 0, DateTimeKind.Utc);

    private CommonDateSaveData _saveData = null!;
    private DateTime _nextDayDate;
    private DateTime _launchDate;

    /// <summary>Raised when local midnight has passed; once, however many days have.</summary>
    public event Action? OnDayChanged;

    /// <summary>Raised every second, before the game looks whether a new day has begun.</summary>
    public event Action? OnTickEvent;

    /// <summary>How long it is until the player's midnight.</summary>
    public ChangeableValue<TimeSpan> NextDayTimer { get; } = new();

    public DateTime Now => MachineNow + DebugOffset;

    /// <summary>
    /// The machine's time. While its clock has lost that, the game goes on from where it last looked, by as much as the clock.
    /// </summary>
    public DateTime MachineNow => Clock.UtcNow + LostTime;

    /// <summary>
    /// The time as <see cref="Now"/> tells it, without the time that must not count as waiting, such as that of adverts.
    /// </summary>
    public DateTime NowWithOffset => _saveData.HasOffset ? Now + _saveData.Offset : Now;

    /// <summary>The present moment without its milliseconds.</summary>
    public DateTime NowRounded
    {
        get
        {
            var now = Now;
            return now.AddMilliseconds(-now.Millisecond);
        }
    }

    /// <summary>The milliseconds that <see cref="NowRounded"/> leaves out.</summary>
    public TimeSpan RoundOffset => TimeSpan.FromMilliseconds(Now.Millisecond);

    /// <summary>The day on the player's calendar.</summary>
    public DateTime Today => LocalNow.Date;

    /// <summary>The time by the player's own clock.</summary>
    public DateTime LocalNow => Clock.Now + LostTime + DebugOffset;

    public DateTime NextDay => Today.AddDays(1);

    /// <summary>The time since the game was started, or restarted.</summary>
    public TimeSpan SessionTime => Now - _launchDate;

    private TimeSpan DebugOffset => _saveData.IsDebug ? _saveData.DebugOffset : TimeSpan.Zero;

    private TimeSpan LostTime
    {
        get
        {
            var (clock, seen) = (Clock.UtcNow, _saveData.SeenClock);
            if (clock >= FirstYear) return TimeSpan.Zero;
            // A clock that has lost the time since then does not tell how long it was.
            return _saveData.SeenTime + (CanLast(seen, clock) ? clock - seen : TimeSpan.Zero) - clock;
        }
    }

    public override void Initialize()
    {
        _saveData = StovanicSave.Instance.GetData<CommonDateSaveData>()!;
        // Earlier versions only noted when they saved, and a new farm was never saved.
        if (_saveData.SeenTime == DateTime.MinValue)
            _saveData.SeenTime = MathUtils.DateTimeMax(StovanicSave.Instance.GetData<OwnStovanicSaveData>()!.SaveDate, Clock.UtcNow);
        _saveData.DebugOffset = Sound(_saveData.DebugOffset);
        _saveData.Offset = Sound(_saveData.Offset);
        _nextDayDate = NextDay;
        _launchDate = Now;
        this.EverySecond(Tick);
        RefreshNextDay();
    }

    /// <summary>Moves the clock, to try out what time brings; not further than it would stay at the next start.</summary>
    public void AddDebugTime(TimeSpan span)
    {
        _saveData.IsDebug = true;
        _saveData.DebugOffset = Move(_saveData.DebugOffset, span);
        RefreshDate();
    }

    public void AddOffset(TimeSpan span)
    {
        _saveData.HasOffset = true;
        _saveData.Offset = Move(_saveData.Offset, span);
        RefreshDate();
    }

    /// <summary>
    /// Lets time that has just passed not count as waiting. Unlike after an advert, nobody who waits has to look at the clock
    /// at once.
    /// </summary>
    public void StandStill(TimeSpan span)
    {
        _saveData.HasOffset = true;
        _saveData.Offset = Move(_saveData.Offset, -span);
    }

    public void ClearDebug()
    {
        _saveData.IsDebug = false;
        _saveData.DebugOffset = TimeSpan.Zero;
    }

    /// <summary>
    /// Makes a wait end no later than its full length from now: the clock may have been set back since it began.
    /// </summary>
    public DateTime LimitWait(DateTime end, TimeSpan length) => end - Now > length ? Now + length : end;

    /// <summary>Whether a wait is over. It never lasts longer than its full length from now.</summary>
    /// <param name="moveStart">
    /// Keeps a new start of the wait, if the old one has still to come again because the clock was set back.
    /// </param>
    public bool IsWaitOver(DateTime start, TimeSpan length, Action<DateTime> moveStart)
    {
        var now = Now;
        if (start > now) moveStart(start = now);
        return now - start >= length;
    }

    /// <summary>
    /// By how much time the clock now lies before a moment that has been already, since somebody has set it back. What was to
    /// end some time after that moment ends sooner by as much.
    /// </summary>
    public TimeSpan SetBackBehind(DateTime past) => past > NowWithOffset ? past - NowWithOffset : TimeSpan.Zero;

    /// <summary>
    /// Whether something can have lasted from a start to an end. Damaged saves hold times with which nobody can reckon.
    /// </summary>
    public static bool CanLast(DateTime start, DateTime end) => end >= start && end - start <= LongestOffset;

    /// <summary>Lets everything in the game that depends on the time look at the clock again now.</summary>
    public void RefreshDate() => MainGameBehaviour.Instance.UpdateAll();

    private static bool IsSound(TimeSpan offset) => offset <= LongestOffset && offset >= -LongestOffset;

    private static TimeSpan Sound(TimeSpan offset) => IsSound(offset) ? offset : TimeSpan.Zero;

    private static TimeSpan Move(TimeSpan offset, TimeSpan span) => IsSound(offset + span) ? offset + span : offset;

    private void Tick()
    {
        (_saveData.SeenTime, _saveData.SeenClock) = (MachineNow, Clock.UtcNow);
        Listeners.Tell(OnTickEvent, this);
        RefreshNextDay();
    }

    private void RefreshNextDay()
    {
        var remaining = _nextDayDate - LocalNow;
        var isNewDay = remaining < TimeSpan.Zero;
        // With more than a day left until midnight, the computer's clock must have been set back.
        if (isNewDay || remaining > TimeSpan.FromDays(1))
        {
            _nextDayDate = NextDay;
            remaining = _nextDayDate - LocalNow;
        }
        // A countdown that fails to show the time must not cost the other listeners their new day.
        if (NextDayTimer.TryStore(remaining, out var old)) NextDayTimer.Tell(old);
        if (isNewDay) Listeners.Tell(OnDayChanged, this);
    }
}
