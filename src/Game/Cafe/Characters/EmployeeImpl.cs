using Farmstead.Core;
using Farmstead.Economy;
using Farmstead.Effects;
using Farmstead.Ui;

namespace Farmstead.Cafe;

/// <summary>A person who works in the level.</summary>
public sealed class EmployeeImpl : CharacterImpl
{
    /// <summary>The visual effect on an employee who has nothing to do.</summary>
    [Authored] private EffectSpawner? _waitFx;

    /// <summary>The visual effect when a boost reaches the employee.</summary>
    [Authored] private EffectSpawner? _activateBoosterFx;

    /// <summary>What is seen on the employee while all the staff earn more for an advert.</summary>
    [Authored] private SwitchableUiElementBase? _boosterSwitcher;

    private readonly ChangeableValue<bool> _isWaiting = new(false);
    private bool _looksFree;
    private SpawnedEffect? _spawnedWait;

    public EmployeeInfoController? EmployeeInfoController { get; private set; }

    public CookCharacterExtension? CookExtension { get; private set; }

    public ServeCharacterExtension? ServeExtension { get; private set; }

    /// <summary>The employee has no work.</summary>
    public bool IsFree => _isWaiting.Value;

    /// <summary>The item that the employee cooks or carries.</summary>
    public CookOrderData? OrderData => CookExtension?.OrderData;

    /// <summary>The place to which the employee goes when there is nothing to do.</summary>
    public Vector3? RestPoint { get; private set; }

    /// <summary>The second of the game since which nobody has given the employee any work.</summary>
    public double FreeSince { get; private set; }

    public void SwitchWait(bool isActive)
    {
        if (isActive && !IsFree) FreeSince = Clock.Time;
        _isWaiting.Value = isActive;
    }

    /// <summary>
    /// Shows that the employee is idle. The state of waiting asks for it in each frame but its first: one who is free for less
    /// than a frame does not look idle in between.
    /// </summary>
    public void LookFree()
    {
        if (IsFree && !_looksFree) ApplyWait();
    }

    public void PlayActivateBooster() => _activateBoosterFx?.Spawn();

    /// <summary>Lets the employee take the finished item into its hand.</summary>
    public void ShowCarried()
    {
        Character.PutInHand(OrderData!.SourceOrder.OrderStationConfig);
        EmployeeInfoController?.ShowOrder(OrderData);
    }

    public void HideCarried()
    {
        Character.EmptyHand();
        EmployeeInfoController?.HideOrder();
    }

    protected override void InitialCreateImpl()
    {
        // An employee who was idle when taken away must not come back from the pool as free.
        _isWaiting.Value = false;
        var profits = ProfitService.Instance;
        Character.MovingController.SpeedProfits.Add(profits.WorkerAllSpeed);
        Character.MovingController.SpeedProfits.Add(Character.IsPlayer ? profits.WorkerSpeedMain : profits.WorkerSpeed);
    }

    protected override void InitializeImpl()
    {
        CookExtension = Character.Exts.GetExt<CookCharacterExtension>();
        ServeExtension = Character.Exts.GetExt<ServeCharacterExtension>();
        EmployeeInfoController = Character.InfoController.Impl as EmployeeInfoController;
        RestPoint = Character.CenterPoint.Position;
        this.Hear(_isWaiting, OnWaitChanged);
        this.Follow(
            ProfitService.Instance.IncomeBoosterController.IsActiveAd, isActive => _boosterSwitcher?.SwitchActivity(isActive));
    }

    protected override void DisposeImpl()
    {
        _looksFree = false;
        EndWaitEffect();
    }

    private void OnWaitChanged(bool isWaiting)
    {
        if (!isWaiting) ApplyWait();
    }

    private void ApplyWait()
    {
        _looksFree = IsFree;
        Character.AnimatorController.IsWaiting = IsFree;
        EndWaitEffect();
        if (IsFree) _spawnedWait = _waitFx?.Spawn();
    }

    private void EndWaitEffect()
    {
        _spawnedWait?.DestroyEffectImmediate(false);
        _spawnedWait = null;
    }
}
