using Farmstead.Core;
using Farmstead.Levels;
using Farmstead.Life;
using Farmstead.Services;
using Farmstead.Start;
using Farmstead.Ui;

namespace Farmstead.Festival;

/// <summary>
/// Watches for festivals that are about to end, and offers to make them longer: once for each approach to the end.
/// </summary>
public sealed class RenewController(FestivalManager manager, RenewConfig config, RenewSaveData saveData) : IFollower
{
    /// <summary>A player who has seen fewer festivals than this gets no offer.</summary>
    private const int StartsBeforeOffer = 2;

    private readonly HashSet<FestivalEntity> _ignoredEntities = [];
    private readonly QueuedPopup _currentShowSequence = new();

    public FestivalManager Manager => manager;

    public RenewConfig Config => config;

    public RenewSaveData SaveData => saveData;

    public IReadOnlyList<RenewPurchaseEntity> Entities { get; private set; } = [];

    public bool IsShowAllowed =>
        CommonDateManager.Instance.IsWaitOver(
            saveData.LastOfferDate, config.ShowDelay.Time, start => saveData.LastOfferDate = start)
        && manager.SaveData.AllStartsCount >= StartsBeforeOffer
        && CommonDateManager.Instance.SessionTime >= config.StartupShowDelay.Time
        && LevelsManager.Instance.ProviderListener.Value
            is LocalLevelProvider { Level: { LaunchController.IsComplete: true } level }
        && level.Exts.Contains<FestivalLevelExt>();

    private bool HasAnyReadyEntity => manager.Entities.Any(IsEntityReadyToShow);

    public void Initialize()
    {
        Entities = [.. config.Purchases.Select(purchase => new RenewPurchaseEntity(this, purchase))];
        this.EverySecond(TryShow);
        foreach (var purchase in Entities) purchase.Initialize();
        // A festival that is near its end when the game starts is not offered to be made longer any more.
        NoteReadyEntities(IsShowAllowed);
    }

    public void Dispose()
    {
        this.StopFollowing();
        foreach (var purchase in Entities) purchase.Dispose();
        Entities = [];
        _ignoredEntities.Clear();
        TryCancelExecutor();
    }

    public bool IsEntityReadyToShow(FestivalEntity entity) =>
        entity.ActivateExt is { IsActive.Value: true, ActivityTimer.Value: var left }
        && left >= config.MinLeftTimeToShow.Time && left <= config.MaxLeftTimeToShow.Time;

    private void TryShow()
    {
        var canShow = IsShowAllowed;
        if (NoteReadyEntities(canShow) is { } found)
        {
            _ignoredEntities.Add(found);
            AddExecutor();
        }
        if (!canShow || !HasAnyReadyEntity) TryCancelExecutor();
    }

    private void AddExecutor() =>
        _currentShowSequence.Add(new PopupSequentialExec(ShowPopup, isNews: true) { IsUrgent = true });

    private void TryCancelExecutor() => _currentShowSequence.Cancel();

    /// <summary>
    /// Finds a festival that can be offered to be made longer now. One that comes near its end while nothing can be offered is
    /// passed over.
    /// </summary>
    private FestivalEntity? NoteReadyEntities(bool canShow)
    {
        FestivalEntity? found = null;
        foreach (var entity in manager.Entities)
        {
            if (!IsEntityReadyToShow(entity)) _ignoredEntities.Remove(entity);
            else if (!canShow) _ignoredEntities.Add(entity);
            else if (!_ignoredEntities.Contains(entity)) found = entity;
        }
        return found;
    }

    private PopupBase? ShowPopup()
    {
        if (!HasAnyReadyEntity) return null;
        saveData.LastOfferDate = CommonDateManager.Instance.Now;
        return ScreensManager.Instance.ShowPopup<RenewPopup>(
            config.RenewPopup, new RenewPopupShowInfo { RenewController = this });
    }
}
