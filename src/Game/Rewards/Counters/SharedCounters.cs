using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.Rewards;

/// <summary>The counters that all screens and popups share, and the place where one of them can add its own.</summary>
public sealed class CurrencyRootUniversalExt : CommonUniversalScreenExt
{
    /// <summary>The object to which other parts of the game add their counters.</summary>
    [Authored] public SceneObject? Root { get; private set; }

    [Authored] public ResourceContainerView ResourceContainer { get; private set; } = null!;

    /// <summary>The rewards whose balances the shared counters show.</summary>
    [Authored] private RewardsContainerExt _rewards = new ListAllRewardsContainerExt();

    protected override void InitializeImpl() => ResourceContainer.Initialize(_rewards.RewardsEnumerable, UniversalScreen);

    protected override void DisposeImpl() => ResourceContainer.Dispose();
}

/// <summary>Adds counters beside the shared ones while the screen or popup is shown.</summary>
public sealed class SpawnInUniversalResourceVisualExt : CanvasVisualExt
{
    /// <summary>The place of these added counters among the other counters on the screen; below 0 they come last.</summary>
    [Authored(Signed = true)] private int _siblingIndex = -1;

    [Authored] private ResourceContainerView _prefabContainerView = null!;

    [Authored] private RewardsContainerExt _rewards = new ListAllRewardsContainerExt();

    private ResourceContainerView? _spawnedContainerView;

    protected override void InitializeImpl()
    {
        // The money counters that are added here may be the first ones on the screen: the shared counters must be there to
        // make room for them.
        ScreensManager.Instance.RefreshUniversalOrder();
        var shared =
            ScreensManager.Instance.GetUniversalScreen<CommonUniversalScreen>()?.UniversalExts.GetExt<CurrencyRootUniversalExt>();
        if (shared?.Root is not { } root) return;
        _spawnedContainerView = PoolUtils.GetFromPool(_prefabContainerView, root);
        if (_siblingIndex >= 0) _spawnedContainerView.Object.SiblingIndex = _siblingIndex;
        if (_spawnedContainerView.Exts.GetExt<ParentContainerViewExt>() is { } beside)
            beside.ParentContainer = shared.ResourceContainer;
        _spawnedContainerView.Initialize(_rewards.RewardsEnumerable, Visual);
    }

    protected override void DisposeImpl()
    {
        if (_spawnedContainerView is not { } container) return;
        _spawnedContainerView = null;
        container.Dispose();
        PoolUtils.ReturnObject(container);
    }
}
