/*
 * Runs the visits of guests of honour in an open level: a countdown ends in a mark, a tap turns
 * the mark into a guest with an order, and the finished order leaves a gift and removes the
 * placement. After the first wait, only a tap starts another, so an unanswered mark holds back the
 * next one. InitializeImpl has to find the container before StartLevel begins that first wait, and
 * Update drives the countdown. Owed gifts and the flag for the first wait are kept in the entity's
 * save data, so they outlast the level.
 */
using Farmstead.Cafe;
using Farmstead.Core;
using Farmstead.Levels;
using Farmstead.Start;
using Farmstead.Tasks;

namespace Farmstead.Festival;

/// <summary>Marks from time to time where a guest of honour can be called, and pays for those who were served.</summary>
public sealed class SpawnVipMiniGameLevelExt(SpawnVipMiniGameEntityExt entityExt) : LocalLevelExt, IIngameDirectionController
{
    /// <summary>
    /// Holds unanswered marks and called guests together: Vip is null until a guest has come, and
    /// View is null once the mark has gone.
    /// </summary>
    private readonly List<VipPlacementInfo> _placements = [];
    private readonly ClockCountdown _nextMark = new();
    private ISpecificContainer? _container;
    private FestivalVipMiniGameCharactersContainerExt? _vipContainer;
    private IngameDirectionHelper? _helper;

    /// <summary>Tells about guests of honour, in a calm moment, when the first ones can be called.</summary>
    private readonly QueuedPopup _hint = new();

    /// <summary>Whether all guests of honour who were called have been served.</summary>
    public ChangeableValue<bool> CanFinish { get; } = new(true);

    public IReadOnlyList<VipPlacementInfo> Placements => _placements;

    public TimeSpan HelperSpawnDelay => Config.HelperSpawnDelay.Time;

    public IngameDirectionView DirectionHelperPrefab => Config.DirectionHelper;

    public SceneObject? SpawnObjectsRoot => LocalLevel.SpawnObjectsRoot;

    public FestivalEntity FestivalEntity => entityExt.Entity;

    public bool CanSpawnDirectionHelper => DirectionTarget is not null;

    public IIngameDirectionTarget? DirectionTarget => _placements.Find(static placement => placement.View is not null)?.View;

    private SpawnVipMiniGameConfigExt Config => entityExt.ConfigExt;

    public override void StartLevel()
    {
        if (_vipContainer is null) return;
        _helper = new IngameDirectionHelper(this);
        _helper.Initialize();
        // The flag is set when the wait begins, not when the mark appears, so a player who leaves
        // early and comes back gets the cooldown delay. The entity clears it when the festival
        // starts or ends.
        var isFirst = !entityExt.SaveData.HasFirstSpawnDelayRolled;
        entityExt.SaveData.HasFirstSpawnDelayRolled = true;
        WaitForNext(isFirst ? Config.FirstSpawnDelay : Config.CooldownDelay);
    }

    public override void Update() => _nextMark.Update();

    protected override void InitializeImpl()
    {
        // Both fields are set together and a later match replaces an earlier one. Without a match,
        // StartLevel returns at once and no mark comes.
        foreach (var container in LocalLevel.MainContainer!.AllContainers.OfType<ISpecificContainer>())
            if (container.TryGetExt<FestivalVipMiniGameCharactersContainerExt>(out var ext))
                (_container, _vipContainer) = (container, ext);
        if (_vipContainer is null)
            Log.Error(
                $"Level {LocalLevel.Name} is not adaptive for Festival spawn VIP! "
                + $"Add container with {nameof(FestivalVipMiniGameCharactersContainerExt)} to fix that");
    }

    /// <summary>
    /// OwedGifts is left as it is, so a guest who was not served stays owed for PayWhatIsOwed.
    /// DisposePlacement removes its entry from the list, which is why the loop takes the last one
    /// each time instead of enumerating.
    /// </summary>
    protected override void DisposeImpl()
    {
        _helper?.Dispose();
        _helper = null;
        _nextMark.Stop();
        _hint.Cancel();
        while (_placements.Count > 0) DisposePlacement(_placements[^1]);
    }

    private void WaitForNext(MinMaxFloat delay) => _nextMark.Start(delay.RandomValue, Mark);

    private void Mark()
    {
        var placement = new VipPlacementInfo(_vipContainer!.RandomPosition);
        placement.OnViewClicked += Call;
        placement.OnViewFinished += DisposeView;
        placement.ShowView(Config.PlacementPrefab, SpawnObjectsRoot);
        _placements.Add(placement);
        if (entityExt.SaveData.HasCalled || FestivalEntity.ActivateExt.SaveData.StartsCount > 1) return;
        // The popup about guests of honour waits for a calm moment: by then the player may have found the guest's mark
        // already.
        _hint.Cancel();
        _hint.Add(new PopupSequentialExec(
            () => placement is { View: not null, Vip: null } ? TaskInfoPopup.Tell(Config.PlacementHint) : null,
            isNews: true) { IsUrgent = true });
    }

    private void Call(VipPlacementInfo placement)
    {
        // The next wait starts before the guest is created, so marks keep coming even when the
        // container yields no customer.
        WaitForNext(Config.CooldownDelay);
        placement.View!.Hide(placement.InvokeViewFinish);
        if (_container!.CreateCharacter(new ContainerCreateInfo(placement.SpawnPosition))?.Impl is not CustomerImpl vip) return;
        placement.Vip = vip;
        entityExt.SaveData.HasCalled = true;
        // Owed from the call until PayServed: two calls make 2, and one finished order brings it
        // back to 1.
        entityExt.SaveData.OwedGifts++;
        RefreshCanFinish();
        var order = LocalLevel.OrdersController.CreateOrder(vip);
        order.SetCount(1);
        order.State = OrderState.None;
        order.OnStateChanged += PayServed;
        _vipContainer!.Counter.RequestFreePoint(vip.ApplyCounterPoint, 0);
    }

    private void PayServed(OrderData order, OrderState state)
    {
        if (state != OrderState.Finish || _placements.Find(placement => placement.Order == order) is not { } served) return;
        if (entityExt.DrawGift() is { } gift) served.Vip!.Point?.TipsPoint?.AddTips(gift, isX: false);
        // The debt falls even when no gift was drawn, and before DisposePlacement, which may turn
        // CanFinish true.
        entityExt.SaveData.OwedGifts--;
        DisposePlacement(served);
    }

    private void DisposePlacement(VipPlacementInfo placement)
    {
        placement.OnViewClicked -= Call;
        placement.OnViewFinished -= DisposeView;
        placement.DisposeView();
        if (placement.Order is { } order) order.OnStateChanged -= PayServed;
        _placements.Remove(placement);
        RefreshCanFinish();
    }

    /// <summary>
    /// Takes away a mark of a guest of honour that was tapped: the guest's place itself stays until the guest is served.
    /// </summary>
    private static void DisposeView(VipPlacementInfo placement) => placement.DisposeView();

    /// <summary>
    /// Unanswered marks do not count: with one mark and one called guest this is false, and it
    /// turns true when the guest's placement is removed.
    /// </summary>
    private void RefreshCanFinish() => CanFinish.Value = !_placements.Exists(static placement => placement.Vip is not null);
}
