using Farmstead.Core;

namespace Farmstead.Cafe;

/// <summary>Tells a figure's animator what the figure is doing, as far as the animator wants to know.</summary>
public sealed class CharacterAnimatorController : CharacterController
{
    public static readonly int MovingParameter = Animator.IdOf("IsMoving");
    public static readonly int WaitParameter = Animator.IdOf("IsWaiting");
    private static readonly int SittingParameter = Animator.IdOf("IsSitting");
    private static readonly int CookingParameter = Animator.IdOf("IsCooking");
    private static readonly int CarryingParameter = Animator.IdOf("IsCarrying");
    private static readonly int ServeTrigger = Animator.IdOf("Serve");
    private static readonly int CheerTrigger = Animator.IdOf("Cheer");
    private static readonly int DanceTrigger = Animator.IdOf("Dance");
    private static readonly int GrumbleTrigger = Animator.IdOf("Grumble");

    /// <summary>The fastest pace of a figure's steps: with a faster one, feet are a blur.</summary>
    private const float FastestSteps = 1.6f;

    /// <summary>
    /// Units of the level in a second at which the feet of the walk stay where they are put down. 0 never changes the steps.
    /// </summary>
    [Authored] private float _walkSpeed = 3;

    private Animator? _animator;
    private bool _isCarrying;
    private AnimatorController? _defaultController;

    /// <summary>
    /// Animations that this figure plays in place of its usual ones; a figure that appears anew begins without any.
    /// </summary>
    public ClipOverrides? OverrideController { get; private set; }

    public bool IsMoving
    {
        set => _animator?.SetBool(MovingParameter, value);
    }

    public bool IsWaiting
    {
        set => _animator?.SetBool(WaitParameter, value);
    }

    /// <summary>Whether the figure sits on a bench and waits for its turn.</summary>
    public bool IsSitting
    {
        set => _animator?.SetBool(SittingParameter, value);
    }

    public bool IsCooking
    {
        set => _animator?.SetBool(CookingParameter, value);
    }

    /// <summary>Whether the figure carries something, and holds its near hand level.</summary>
    public bool IsCarrying
    {
        get => _isCarrying;
        set
        {
            _isCarrying = value;
            _animator?.SetBool(CarryingParameter, value);
        }
    }

    /// <summary>Where the figure looks while it waits.</summary>
    public Glance Glance { get; } = new();

    public void Serve() => SetTrigger(ServeTrigger);

    public void Cheer() => SetTrigger(CheerTrigger);

    public void Dance() => SetTrigger(DanceTrigger);

    public void Grumble() => SetTrigger(GrumbleTrigger);

    public void SetTrigger(int trigger) => _animator?.SetTrigger(trigger);

    /// <summary>Lets the feet of a figure that walks move as fast as it does.</summary>
    public void KeepStep()
    {
        var mover = Character.MovingController;
        if (_animator is null || _walkSpeed <= 0 || !mover.IsMoving.Value) return;
        _animator.Speed = Math.Clamp(mover.Speed * mover.Pace / _walkSpeed, 1 / FastestSteps, FastestSteps);
    }

    /// <summary>Gives the figure another set of movements until it leaves the level.</summary>
    public void SetAnimatorController(AnimatorController controller)
    {
        if (_animator is not null) _animator.Overrides = OverrideController = new ClipOverrides(controller);
    }

    protected override void CreateImpl()
    {
        _animator = Character.Get<Animator>();
        _defaultController = _animator?.Controller;
        if (_defaultController is not null) SetAnimatorController(_defaultController);
    }

    protected override void InitialCreateImpl()
    {
        _isCarrying = false;
        Glance.Reset();
        if (OverrideController is not { } current) return;
        if (current.Controller != _defaultController) SetAnimatorController(_defaultController!);
        else foreach (var clip in current.Controller.Clips) current[clip.Name] = clip;
    }

    protected override void InitializeImpl() => this.Follow(Character.MovingController.IsMoving, OnMovingChanged);

    private void OnMovingChanged(bool isMoving)
    {
        IsMoving = isMoving;
        if (_animator is null || _walkSpeed <= 0) return;
        // A figure that sets out in the moment of a cheer would slide over the floor.
        if (isMoving) _animator.ResetTrigger(CheerTrigger);
        else _animator.Speed = 1;
        KeepStep();
    }
}
