using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.Rewards;

/// <summary>Makes a counter the place where rewards of its kind fly to.</summary>
public sealed class CollectAnimateRewardViewExt : RewardUiExt
{
    private const string DefaultKey = "default";

    /// <summary>The counter's rank: of several that are seen, the highest gets the rewards.</summary>
    [Authored] public int AnimationPriority { get; private set; }

    [Authored] private ResourceAnimationControllerBase _animationController = null!;

    /// <summary>Other ways for rewards to fly to the counter, by the name that requests call them.</summary>
    [Authored] private Dictionary<string, ResourceAnimationControllerBase> _additionalControllers = [];

    /// <summary>Conditions for rewards to fly to the counter: while they fail, none fly, but everything is collected.</summary>
    [Authored] private List<CommonConditionBase> _playAnimationConditions = [];

    private readonly Dictionary<string, ResourceAnimationControllerBase> _controllers = [];

    /// <summary>Raised when a flying reward has landed at the counter.</summary>
    public event Action<CollectAnimateRewardViewExt>? OnInteracted;

    public IReadOnlyDictionary<string, ResourceAnimationControllerBase> Controllers => _controllers;

    private static ScreensCurrenciesController Router => ScreensManager.Instance.CurrenciesController;

    public void PlayCurrencyAnimation(CurrencyAnimationSpawnInfo spawnInfo)
    {
        if (!CommonConditionsUtils.IsConditionsSuccess(_playAnimationConditions))
        {
            spawnInfo.InvokeFullCallback();
            return;
        }
        spawnInfo.RewardEntity ??= new CommonRewardEntity(RewardView.Reward, 0);
        FindController(spawnInfo.ControllerKey).Play(spawnInfo);
    }

    /// <summary>Lets the counter that a reward has reached jump for a moment.</summary>
    /// <param name="point">The object that jumps in its place.</param>
    public void Bounce(SceneObject? point, string key) => FindController(key).BounceTargetPoint(point);

    protected override void CreateImpl()
    {
        _controllers[DefaultKey] = _animationController;
        foreach (var (key, controller) in _additionalControllers) _controllers[key] = controller;
    }

    protected override void InitializeImpl()
    {
        foreach (var controller in _controllers.Values)
        {
            controller.Initialize(RewardView.VisualRoot);
            controller.OnInteracted += Tell;
            this.AtEnd(() => controller.OnInteracted -= Tell);
        }
        Router.RegisterController(this);
    }

    protected override void DisposeImpl()
    {
        Router.UnRegisterController(this);
        foreach (var controller in _controllers.Values) controller.Dispose();
        OnInteracted = null;
    }

    private ResourceAnimationControllerBase FindController(string key) =>
        _controllers.GetValueOrDefault(key) ?? _animationController;

    private void Tell() => OnInteracted?.Invoke(this);
}
