using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.Rewards;

/// <summary>Finds the counter that a reward flies to.</summary>
public sealed class ScreensCurrenciesController : ScreenManagerExt
{
    /// <summary>
    /// The objects in which the flying pieces of rewards are made, by the part of the screen to which these objects are
    /// anchored.
    /// </summary>
    [Authored] private Dictionary<CurrencyAnimationSpawnType, SceneObject> _spawnInfos = [];

    /// <summary>The object in which all pieces of rewards are made that fly out of the level, below all windows.</summary>
    [Authored] private SceneObject? _levelSpawnRoot;

    private readonly Dictionary<string, List<CollectAnimateRewardViewExt>> _controllers = [];

    /// <summary>Lets a reward fly to its counter; false when there is none.</summary>
    public bool PlayAnimation(CurrencyAnimationSpawnInfo spawnInfo) =>
        spawnInfo.RewardEntity is { } reward && PlayAnimation(reward.Reward, spawnInfo);

    public bool PlayAnimation(RewardSO reward, CurrencyAnimationSpawnInfo spawnInfo)
    {
        Manager.RefreshUniversalOrder();
        if (FindCounter(reward) is not { } counter) return false;
        var levelRoot = spawnInfo.IsGamePosition ? _levelSpawnRoot : null;
        spawnInfo.SpawnRoot = levelRoot ?? GetSpawnRoot(spawnInfo.SpawnType) ?? spawnInfo.SpawnRoot;
        counter.PlayCurrencyAnimation(spawnInfo);
        return true;
    }

    /// <summary>Whether the player sees the counter to which the reward would fly.</summary>
    public bool HasCounter(RewardSO reward) =>
        _controllers.TryGetValue(KeyOf(reward), out var counters)
        && counters.Exists(static counter => counter.RewardView.Object.ActiveInHierarchy);

    /// <summary>Lands all that flies at once, before something covers the counters.</summary>
    public void LandAll()
    {
        // Whoever waits for a landing may open or close a window with counters.
        foreach (var counter in _controllers.Values.SelectMany(static counters => counters).ToArray())
            foreach (var flight in counter.Controllers.Values) flight.Land();
    }

    public void RegisterController(CollectAnimateRewardViewExt counter) =>
        _controllers.ExtractValue(KeyOf(counter.RewardView.Reward)).Add(counter);

    public void UnRegisterController(CollectAnimateRewardViewExt counter)
    {
        foreach (var counters in _controllers.Values) counters.Remove(counter);
    }

    public SceneObject? GetSpawnRoot(CurrencyAnimationSpawnType type) => _spawnInfos.GetValueOrDefault(type);

    /// <summary>Lets the counter of a reward jump.</summary>
    public void Bounce(RewardSO reward) => FindCounter(reward)?.Bounce(null, "");

    /// <summary>Lets a feature hide or show the counter of a reward; others have a say in it, too.</summary>
    public void SwitchPanelActivity(RewardSO reward, bool isActive, string key) =>
        FindCounter(reward)?.RewardView.ComplexRoot?.Activity.SetValue(key, isActive);

    private static string KeyOf(RewardSO reward) =>
        reward.UiInfo(null).GetExt<AnimationKeyUiInfo>()?.AnimationKey ?? reward.GetType().Name;

    /// <summary>
    /// Finds the reward's counter: the highest of those that are seen, else of all; the latest where several are as high.
    /// </summary>
    private CollectAnimateRewardViewExt? FindCounter(RewardSO reward)
    {
        if (!_controllers.TryGetValue(KeyOf(reward), out var counters)) return null;
        return Highest(counters.Where(static c => c.RewardView.Object.ActiveInHierarchy)) ?? Highest(counters);
    }

    private static CollectAnimateRewardViewExt? Highest(IEnumerable<CollectAnimateRewardViewExt> counters) =>
        counters.Reverse().MaxBy(static c => c.AnimationPriority);
}

public static class ScreensManagerFlights
{
    extension(ScreensManager manager)
    {
        /// <summary>The controller that lets rewards fly to their counters.</summary>
        public ScreensCurrenciesController CurrenciesController =>
            manager.Exts.GetExt<ScreensCurrenciesController>()
            ?? throw new InvalidOperationException(
                $"The interface needs a {nameof(ScreensCurrenciesController)} among its extensions.");
    }
}
