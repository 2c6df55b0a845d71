using Farmstead.Configs;
using Farmstead.Core;
using Farmstead.Life;
using Farmstead.Saving;
using Farmstead.Services;

namespace Farmstead.Economy;

/// <summary>What is saved of a help, such as faster stations, that was given for a time.</summary>
public abstract class TemporaryProfitSaveData : StovanicSaveData
{
    [StovanicSave] public DateTime FinishDate { get; set; }

    [StovanicSave] public DateTime ActivateDate { get; set; }

    /// <summary>Whether the help stays for good.</summary>
    [StovanicSave] public bool IsActiveInfinity { get; set; }

    /// <summary>Whether the help was given but has not begun yet, so that its time stands still.</summary>
    [StovanicSave] public bool IsHeld { get; set; }
}

/// <summary>
/// A help for the player that lasts for a time, such as faster stations. The time runs on while the game is closed.
/// </summary>
public abstract class TemporaryProfitService<TSelf> : Singleton<TSelf>, IConditionController
    where TSelf : TemporaryProfitService<TSelf>, new()
{
    private CommonDateManager _dateManager = null!;
    private TemporaryProfitSaveData _data = null!;

    public event Action? OnConditionRefresh;

    /// <summary>Seconds that are left. Once the help has ended, only <see cref="IsActive"/> tells so.</summary>
    public ChangeableValue<float> TimeLeft { get; } = new();

    /// <summary>Seconds from the beginning of the help to its end.</summary>
    public float FullDuration { get; private set; }

    public ChangeableValue<bool> IsActive { get; } = new();

    /// <summary>Whether the time of the help stands still: it does nothing now.</summary>
    public bool IsHeld => _data.IsHeld;

    protected ProfitsContainer Config { get; private set; } = null!;

    protected abstract TemporaryProfitSaveData RequestData { get; }

    private DateTime Now => _dateManager.NowWithOffset;

    public override void Initialize()
    {
        _dateManager = CommonDateManager.Instance;
        Config = GameConfigsProvider.Instance.GetConfig<ProfitsContainer>() ?? new ProfitsContainer();
        _data = RequestData;
        IsActive.OnValueChangedEvent += _ => OnConditionRefresh?.Invoke();
        if (!CommonDateManager.CanLast(_data.ActivateDate, _data.FinishDate))
            (_data.IsHeld, _data.FinishDate) = (false, DateTime.MinValue);
        if (_data.IsHeld) StartNow();
        RefreshActivity();
        RefreshTimes();
        this.EverySecond(Tick);
    }

    /// <summary>Gives more time to the help, or begins it.</summary>
    public void AddActiveTime(double seconds)
    {
        var start = IsActive.Value ? _data.FinishDate : _data.ActivateDate = Now;
        SetFinish(start.AddSeconds(seconds));
    }

    /// <summary>Sets how long the temporary bonus lasts from its beginning, which may make it shorter.</summary>
    public void ActivateForTime(float seconds)
    {
        if (!IsActive.Value) AddActiveTime(seconds);
        else SetFinish(_data.ActivateDate.AddSeconds(seconds));
    }

    /// <summary>Gives the help once more, for as long as before.</summary>
    public void Reactivate()
    {
        _data.ActivateDate = Now;
        SetFinish(Now.AddSeconds(FullDuration));
    }

    public void RemoveActivatedTime(double seconds)
    {
        if (IsActive.Value) SetFinish(_data.FinishDate.AddSeconds(-seconds));
    }

    public void DeactivateTime()
    {
        _data.IsHeld = false;
        SetFinish(DateTime.MinValue);
    }

    /// <summary>Stops the countdown until it is released, also while the game is closed.</summary>
    public void Hold()
    {
        if (_data.IsHeld || _data.IsActiveInfinity) return;
        _data.IsHeld = true;
        _data.ActivateDate = Now;
        OnConditionRefresh?.Invoke();
    }

    /// <summary>Lets the countdown go on after a stop.</summary>
    public void Release()
    {
        if (!_data.IsHeld) return;
        StartNow();
        _data.IsHeld = false;
        RefreshTimes();
        OnConditionRefresh?.Invoke();
    }

    public void ActivateInfinity()
    {
        _data.IsActiveInfinity = true;
        RefreshActivity();
    }

    private void StartNow() =>
        (_data.ActivateDate, _data.FinishDate) = (Now, Now + (_data.FinishDate - _data.ActivateDate));

    private void SetFinish(DateTime date)
    {
        _data.FinishDate = date;
        RefreshActivity();
        RefreshTimes();
    }

    private void RefreshActivity() => IsActive.Value = _data.IsActiveInfinity || Now < _data.FinishDate;

    private void RefreshTimes()
    {
        if (!IsActive.Value || _data.IsActiveInfinity) return;
        var setBack = _dateManager.SetBackBehind(_data.ActivateDate);
        (_data.ActivateDate, _data.FinishDate) = (_data.ActivateDate - setBack, _data.FinishDate - setBack);
        FullDuration = (float)(_data.FinishDate - _data.ActivateDate).TotalSeconds;
        TimeLeft.Value = (float)(_data.FinishDate - Now).TotalSeconds;
    }

    private void Tick()
    {
        if (!IsActive.Value || _data.IsActiveInfinity) return;
        if (_data.IsHeld) StartNow();
        RefreshTimes();
        if (TimeLeft.Value <= 0) DeactivateTime();
    }
}
