using Farmstead.Core;
using Farmstead.Economy;
using Farmstead.Effects;

namespace Farmstead.Cafe;

/// <summary>Takes a figure from place to place. Container, upgrades and boosts multiply its speed.</summary>
public abstract class CharacterMovingController : CharacterController
{
    public const string SpeedBurstKey = "burst";
    public const string SpeedBasicKey = "default";
    public const string SpeedProfitKey = "profit";

    /// <summary>A sidestep shorter than this ends at once: nobody sees so small a jump.</summary>
    private const float LastStep = 0.1f;

    /// <summary>What moves; left out, the figure's own object.</summary>
    [Authored] private Transform? _movingTransform;

    /// <summary>The figure's speed in units of the level a second, when its group has none of its own.</summary>
    [Authored(Most = 10)] public float DefaultSpeed { get; private set; }

    /// <summary>How many times faster a sudden rush is.</summary>
    [Authored] private float _burstSpeedMult = 20;

    /// <summary>Plays while a rush lasts.</summary>
    [Authored] private EffectSpawner? _burstSpeedFx;

    private readonly Leap _leap = new();
    private SpawnedEffect? _spawnedBurstSpeedEffect;
    private Vector3 _sidestep;

    public Transform MovingTransform => _movingTransform ?? Character.Transform;

    public ChangeableValue<bool> IsMoving { get; } = new(false);

    /// <summary>Bonuses that change the speed; a figure that appears anew begins without any.</summary>
    public List<LevelProfitImpl> SpeedProfits { get; } = [];

    public FloatValuesList SpeedValues { get; } = new();

    /// <summary>How fast the figure walks, in units of the level a second.</summary>
    public float Speed { get; private set; }

    public Vector3 CurrentPosition
    {
        get => MovingTransform.Position - _sidestep - _leap.Offset;
        set => MovingTransform.Position = value + _sidestep + _leap.Offset;
    }

    /// <summary>How far the figure is drawn beside its place, so that others have room.</summary>
    public Vector3 Sidestep
    {
        get => _sidestep;
        set
        {
            MovingTransform.Position += value - _sidestep;
            _sidestep = value;
        }
    }

    /// <summary>How far beside its way the figure would like to be.</summary>
    public Vector2 WantedSidestep { get; set; }

    /// <summary>How fast the figure steps aside now, in units of the level a second.</summary>
    public Vector2 SidestepVelocity { get; set; }

    public bool IsLeaping => _leap.IsUnderWay;

    /// <summary>How far the figure may step aside. One that has not walked yet, or sits in a car, may not.</summary>
    public Vector2 SideRoom { get; protected set; }

    /// <summary>The share of its full speed that the figure takes now, so that others can pass.</summary>
    public float Pace { get; set; } = 1;

    /// <summary>Seconds that the figure has lost because it let others pass.</summary>
    public float Delay { get; set; }

    /// <summary>Where to and how fast the figure moves, in units of the level a second.</summary>
    public virtual Vector3 Velocity => Vector3.Zero;

    /// <summary>Where the walk will end.</summary>
    public Vector3 Destination => IsMoving.Value ? Target : CurrentPosition;

    /// <summary>
    /// How far the figure stands beside the place where it wants to be, since others may use that place at the same time.
    /// </summary>
    public virtual Vector3 Aside => Vector3.Zero;

    /// <summary>Where the figure is to go.</summary>
    protected Vector3 Target { get; private set; }

    /// <summary>
    /// Lets the figure leap from there to where it stands now, drawn over everything between. It can already work meanwhile.
    /// </summary>
    public void LeapFrom(Vector3 place)
    {
        _leap.Start(place - CurrentPosition);
        Rotate(CurrentPosition * 2 - place);
        Character.SwitchBeforeAll(true);
        RefreshLeap(0);
    }

    public void Refresh(float deltaTime)
    {
        if (IsLeaping) RefreshLeap(deltaTime);
        if (IsMoving.Value) RefreshImpl(deltaTime);
    }

    public void SetMove(Vector3 target)
    {
        Pace = 1;
        IsMoving.Value = true;
        Target = target;
        MovingStart(target);
    }

    public void Stop() => FinishMoving();

    public virtual void FinishMoving() => IsMoving.Value = false;

    /// <summary>Where the figure will be after so many seconds if it does not step aside.</summary>
    public Vector3 FindPlaceAfter(float time) => IsMoving.Value ? FindPlaceAhead(Speed * Pace * time) : CurrentPosition;

    public void SetSpeed(float value) => SpeedValues.SetValue(SpeedBasicKey, value);

    /// <summary>Begins a rush for the next walk, with some luck.</summary>
    public void TryApplySpeedBoost()
    {
        if (!ProfitService.Instance.BurstSpeedAllWorkersChance.ChanceCheck) return;
        SpeedValues.AddValue(SpeedBurstKey, _burstSpeedMult);
        _spawnedBurstSpeedEffect = _burstSpeedFx?.Spawn();
    }

    public void DisableSpeedBoost()
    {
        if (!SpeedValues.TryGetValue(SpeedBurstKey, out _)) return;
        SpeedValues.RemoveValue(SpeedBurstKey);
        _spawnedBurstSpeedEffect?.DestroyEffect(true);
        _spawnedBurstSpeedEffect = null;
    }

    /// <summary>Turns to the left or right, towards a point. One straight ahead or behind changes nothing.</summary>
    public void Rotate(Vector3 targetPoint)
    {
        var side = targetPoint.X - CurrentPosition.X;
        if (MathF.Abs(side) >= 0.1f) Character.VisualController.FlipX(isMovingLeft: side < 0);
    }

    protected override void InitialCreateImpl()
    {
        (_sidestep, SideRoom) = (Vector3.Zero, Vector2.Zero);
        (WantedSidestep, SidestepVelocity) = (Vector2.Zero, Vector2.Zero);
        (Pace, Delay) = (1, 0);
        _leap.Reset();
        SpeedValues.Clear();
    }

    protected override void InitializeImpl()
    {
        foreach (var profit in SpeedProfits)
        {
            this.Hear(profit.OnRefreshed, OnSpeedProfitRefreshed);
            OnSpeedProfitRefreshed(profit);
        }
        this.Follow(SpeedValues, RefreshSpeed);
    }

    protected override void DisposeImpl()
    {
        FinishMoving();
        DisableSpeedBoost();
        SpeedProfits.Clear();
    }

    protected abstract void MovingStart(Vector3 target);

    /// <summary>Where the figure will be so far along its way, if it knows one.</summary>
    protected virtual Vector3 FindPlaceAhead(float distance) => CurrentPosition;

    /// <summary>Ends the walk exactly at the place, and with it a sidestep that is too small to be seen.</summary>
    protected void Arrive(Vector3 place)
    {
        if (Sidestep.Length() < LastStep) Sidestep = Vector3.Zero;
        CurrentPosition = place;
        FinishMoving();
    }

    protected virtual void RefreshImpl(float deltaTime) { }

    private void RefreshLeap(float deltaTime)
    {
        var last = _leap.Offset;
        _leap.Refresh(deltaTime);
        MovingTransform.Position += _leap.Offset - last;
        if (!IsLeaping) Character.SwitchBeforeAll(false);
    }

    private void OnSpeedProfitRefreshed(LevelProfitImpl profit) => SpeedValues.SetValue(profit.Config.Name, profit.Value);

    private void RefreshSpeed() => Speed = SpeedValues.Values.Count == 0 ? 0 : SpeedValues.Multiplication;
}
