using Farmstead.Core;
using Farmstead.Levels;
using Farmstead.Life;
using Farmstead.Rewards;
using Farmstead.Services;

namespace Farmstead.Offers;

/// <summary>A part of an offer that has a say in whether it can be had.</summary>
public abstract class EntityExt : OwnedPart<OfferEntity>
{
    public OfferEntity Entity => Owner;

    public ChangeableValue<bool> CanShow { get; } = new(true);

    /// <summary>Called when the player sees the offer.</summary>
    public virtual void MarkShowed() { }

    /// <summary>Called when the player has taken the offer.</summary>
    public virtual void MarkTaken() { }

    /// <summary>Opens the offer's window when nothing else is shown, unless it waits for that already.</summary>
    protected void ShowOnce(float lockDelay)
    {
        if (LocalGameManager.Instance.GameSequential.Contains(Entity.ShowPopupSequential)) return;
        Entity.ShowPopupSequential.LockDelay = lockDelay;
        LocalGameManager.Instance.GameSequential.Add(Entity.ShowPopupSequential);
    }

    /// <summary>Calls a handler at once and then every second, to keep the time that is left of an offer up to date.</summary>
    protected void FollowTime(Action handler)
    {
        this.EverySecond(handler);
        handler();
    }
}

/// <summary>Knows how long an offer still holds.</summary>
public interface ITimedOffer
{
    ChangeableValue<TimeSpan> Timer { get; }

    /// <summary>Whether the offer's time has passed.</summary>
    bool IsOver { get; }
}

/// <summary>Lets an offer rest after each showing.</summary>
public sealed class ShowCooldownExt(TimeSpan cooldown) : EntityExt
{
    public override void MarkShowed() => Refresh();

    protected override void InitializeImpl() => FollowTime(Refresh);

    private void Refresh() => CanShow.Value = CommonDateManager.Instance.IsWaitOver(
        Entity.SaveData.LastShowDate, cooldown, start => Entity.SaveData.LastShowDate = start);
}

/// <summary>
/// Makes an offer available once only: its time begins to run when the player can first have it, and then it is over for good.
/// </summary>
public sealed class LimitedOfferExt(LimitedOfferConfigExt config) : EntityExt, ITimedOffer
{
    private LimitedOfferSaveData _save = null!;

    /// <summary>The time that is left of the offer.</summary>
    public ChangeableValue<TimeSpan> Timer { get; } = new();

    public bool IsOver => _save.IsOver;

    /// <summary>Whether the offer's window still has to open by itself.</summary>
    public bool CanOnceShow
    {
        get => _save.CanOnceShow;
        set => _save.CanOnceShow = value;
    }

    public override void MarkShowed() => CanOnceShow = false;

    protected override void CreateImpl() => _save = Entity.Manager.SaveData.LimitedOffers.ExtractValue(Entity.Config.Id);

    protected override void InitializeImpl()
    {
        FollowTime(Refresh);
        this.Follow(Entity.CanShow, TryBegin);
        FollowTime(TryShow);
    }

    private void TryBegin(bool canShow)
    {
        if (!canShow) return;
        if (_save.LimitFinishDate == DateTime.MinValue)
        {
            _save.LimitFinishDate = CommonDateManager.Instance.Now + config.ShowDuration.Time;
            Refresh();
        }
        TryShow();
    }

    /// <summary>Shows the offer's window by itself, also much later, when the player has saved up for it.</summary>
    private void TryShow()
    {
        if (!config.ShouldShowWhenAvailable || !CanOnceShow || !Entity.CanShow.Value || !Entity.CanPay) return;
        ShowOnce(config.LockDelayOnShow);
    }

    private void Refresh()
    {
        if (_save.LimitFinishDate == DateTime.MinValue)
        {
            CanShow.Value = CommonConditionsUtils.IsConditionsSuccess(config.StartConditions);
            return;
        }
        _save.LimitFinishDate = CommonDateManager.Instance.LimitWait(_save.LimitFinishDate, config.ShowDuration.Time);
        Timer.Value = _save.LimitFinishDate - CommonDateManager.Instance.Now;
        _save.IsOver |= Timer.Value <= TimeSpan.Zero;
        CanShow.Value = !_save.IsOver;
    }
}

/// <summary>
/// Lets an offer come and go. It begins when the player sees it, and is over when its time is or when it is taken.
/// </summary>
public sealed class CycleStateEntityExt(CycleStateEntityConfigExt config) : EntityExt, ITimedOffer
{
    private CycleStateOfferSaveData _save = null!;

    public ChangeableValue<TimeSpan> Timer { get; } = new();

    public bool IsActive => _save.State == OfferState.Active;

    public bool IsOver => _save.State == OfferState.InActive;

    public override void MarkShowed() => StartShowOffer();

    public override void MarkTaken() => Enter(OfferState.InActive, config.ShowCooldown.Time);

    public void StartShowOffer()
    {
        if (_save.State == OfferState.None) Enter(OfferState.Active, config.ShowDuration.Time);
    }

    protected override void CreateImpl() => _save = Entity.Manager.SaveData.CycleStateSave.ExtractValue(Entity.Config.Id);

    protected override void InitializeImpl() => FollowTime(Refresh);

    private void Enter(OfferState state, TimeSpan length)
    {
        (_save.State, _save.FinishDate) = (state, CommonDateManager.Instance.Now + length);
        Refresh();
    }

    private void Refresh()
    {
        if (_save.State != OfferState.None)
        {
            _save.FinishDate = CommonDateManager.Instance.LimitWait(
                _save.FinishDate, (IsActive ? config.ShowDuration : config.ShowCooldown).Time);
            Timer.Value = _save.FinishDate - CommonDateManager.Instance.Now;
            if (Timer.Value <= TimeSpan.Zero)
            {
                if (IsActive) Enter(OfferState.InActive, config.ShowCooldown.Time);
                else _save.State = OfferState.None;
            }
        }
        CanShow.Value = _save.State != OfferState.InActive;
    }
}

/// <summary>Keeps an offer up to date that brings what the player lacks.</summary>
public sealed class LastPartOfferExt : EntityExt
{
    private RewardSO? _part;

    protected override void InitializeImpl() => FollowTime(Refresh);

    private void Refresh()
    {
        var part = LastParts.Instance.FindAny()?.Part.Reward;
        if (part is not null && part != _part) Entity.Rewards.SetRewards(Entity.Config.RewardInfo.RewardsList);
        _part = part;
        CanShow.Value = part is not null;
    }
}

/// <summary>
/// Opens an offer's window when it first can be had; at the next start, if the game was closed before the window's turn came.
/// </summary>
public sealed class FirstShowOnAvailableExt(FirstShowOnAvailableConfigExt config) : EntityExt
{
    private FirstShowOnAvailableSaveData _save = null!;

    public override void MarkShowed() => _save.CanOnceShow = false;

    protected override void CreateImpl() =>
        _save = Entity.Manager.SaveData.FirstShowOnAvailableOffers.ExtractValue(Entity.Config.Id);

    protected override void InitializeImpl()
    {
        this.Follow(Entity.CanShow, canShow =>
        {
            if (canShow && _save.CanOnceShow) ShowOnce(config.LockDelayOnShow);
        });
    }
}
