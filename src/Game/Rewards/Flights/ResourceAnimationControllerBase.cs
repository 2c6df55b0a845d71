using Farmstead.Core;
using Farmstead.Life;
using Farmstead.Ui;

namespace Farmstead.Rewards;

/// <summary>
/// Lets things fly to a counter and the counter jump when they land. What is promised for a landing happens also when the counter
/// or the game is closed before: nothing is lost on the way.
/// </summary>
public abstract class ResourceAnimationControllerBase : Component
{
    [Authored] private ResourceAnimationSettingsBase _animationInfo = null!;

    /// <summary>Decides how many pieces of a reward fly to the counter; left out, the settings of the flight do.</summary>
    [Authored] private ResourceAnimationCountSetupBase? _countSetup;

    /// <summary>Where the pieces land.</summary>
    [Authored] public Transform TargetCurrencyPoint { get; private set; } = null!;

    /// <summary>Lets the counter jump when something lands.</summary>
    [Authored] private DynamicUiElementsSequence? _targetInteractAnimation;

    /// <summary>
    /// Keeps the counter from jumping anew for each of many rewards that land at once. Jumps with the same key count together.
    /// </summary>
    [Authored] private MulticallInfo _interactMultiCall = MulticallInfo.Default;

    private Action? _currentAnimationCallback;
    private Action? _currentFirstCollideCallback;
    private bool _isCreated;
    private bool _isUiBlocked;

    /// <summary>Raised when the counter that a reward flies to jumps for a moment.</summary>
    public event Action? OnInteracted;

    public ResourceAnimationSettingsBase AnimationInfo
    {
        get => _animationInfo;
        set
        {
            _animationInfo = value;
            ApplyNewAnimationInfo(value);
        }
    }

    public ResourceAnimationCountSetupBase? CountSetup
    {
        get => _countSetup;
        set => _countSetup = value;
    }

    /// <summary>The screen or popup with the counter to which the reward flies.</summary>
    public ICanvasVisual VisualRoot { get; set; } = null!;

    public void Initialize(ICanvasVisual visual)
    {
        if (!_isCreated)
        {
            _isCreated = true;
            ApplyNewAnimationInfo(_animationInfo);
            _targetInteractAnimation?.Create();
        }
        VisualRoot = visual;
        _targetInteractAnimation?.ForceSetTargetValue(AnimationTargetValueType.Start);
        MainGameBehaviour.Instance.ApplicationTryExitEvent += InvokeFirstCollide;
        InitializeImpl();
    }

    public void Dispose()
    {
        if (MainGameBehaviour.IsCreated) MainGameBehaviour.Instance.ApplicationTryExitEvent -= InvokeFirstCollide;
        Land();
        _targetInteractAnimation?.Close();
    }

    /// <summary>Takes away what still flies to the counter, as if it had landed.</summary>
    public void Land()
    {
        DisposeImpl();
        InvokeFirstCollide();
        InvokeAnimation();
    }

    public void Play(CurrencyAnimationSpawnInfo spawnInfo)
    {
        _currentAnimationCallback += spawnInfo.AnimationCallback;
        _currentFirstCollideCallback += spawnInfo.FirstCollideCallback;
        if (spawnInfo.ShouldBlockUi)
        {
            _isUiBlocked = true;
            ScreensManager.Instance.BlockUi(ScreensManager.DefaultKey);
        }
        if (spawnInfo is { ShouldOverrideSpawnCount: true, OverridenSpawnCount: 0 }) ChooseCount(ref spawnInfo);
        if (spawnInfo.IsGamePosition) spawnInfo.SpawnPosition = ComponentUtils.GetUiPositionFromWorld(spawnInfo.SpawnPosition);
        PlayImpl(spawnInfo);
    }

    /// <summary>Lets the counter that a reward flies to jump for a moment.</summary>
    /// <param name="point">The object that jumps in its place.</param>
    public virtual void BounceTargetPoint(SceneObject? point)
    {
        if (!MulticallLockerUtils.TryPlay(_interactMultiCall)) return;
        if (point is not null)
        {
            // The money counter that has jumped until now must not keep the size that it has at this moment.
            _targetInteractAnimation?.ForceSetTargetValue(AnimationTargetValueType.Start);
            _targetInteractAnimation?.SetTarget(point);
        }
        _targetInteractAnimation?.RepeatShow();
        OnInteracted?.Invoke();
    }

    /// <summary>Calls back for the first flying piece that has landed, which counts for all.</summary>
    protected void InvokeFirstCollide()
    {
        var callback = _currentFirstCollideCallback;
        _currentFirstCollideCallback = null;
        callback?.Invoke();
    }

    /// <summary>Called when all pieces of the flying reward have landed.</summary>
    protected void InvokeAnimation()
    {
        if (_isUiBlocked) ScreensManager.Instance.UnBlockUi(ScreensManager.DefaultKey);
        _isUiBlocked = false;
        var callback = _currentAnimationCallback;
        _currentAnimationCallback = null;
        callback?.Invoke();
    }

    protected virtual void InitializeImpl() { }

    protected virtual void DisposeImpl() { }

    protected virtual void PlayImpl(CurrencyAnimationSpawnInfo spawnInfo) { }

    protected virtual void ApplyNewAnimationInfo(ResourceAnimationSettingsBase info) { }

    /// <summary>Chooses by the reward's amount how many pieces fly to the counter, where a rule for that was given.</summary>
    private void ChooseCount(ref CurrencyAnimationSpawnInfo spawnInfo)
    {
        var amount = spawnInfo.RewardEntity?.Value ?? 0;
        if (_countSetup is null || MathUtils.IsEquals(amount, 0)) spawnInfo.ShouldOverrideSpawnCount = false;
        else spawnInfo.OverridenSpawnCount = _countSetup.Count(amount);
    }
}
