/*
 * Shows a cycle reward inside a popup if it can be taken at that moment.
 * AutoSpawnFestivalCycleOffer calls TrySpawn on the spawning extension of the same visual when it
 * is initialized. That extension holds at most one view and returns it to the pool when it is
 * disposed.
 */
using Farmstead.Core;
using Farmstead.Rewards;
using Farmstead.Ui;

namespace Farmstead.Festival;

/// <summary>Puts tickets that can be had just now into a popup.</summary>
public sealed class FestivalCycleRewardSpawnPopupExt : CanvasVisualExt
{
    /// <summary>One of <see cref="ViewTag"/>.</summary>
    [Authored] private string _tag = ViewTag.Default;

    [Authored] private CycleRewardConfig _cycleRewardConfig = null!;
    [Authored] private Rectangle _spawnRoot = null!;

    private CycleRewardView? _spawnedView;

    public void TrySpawn()
    {
        if (_spawnedView is not null) return;
        var cycle = FestivalManager.Instance.GetCycleReward(_cycleRewardConfig);
        // The state is read once: a reward that becomes ready later appears only through another
        // TrySpawn. A missing prefab for the tag also means no offer.
        if (cycle.StatesController.CurrentState.Value is not RewardState || cycle.GetViewPrefab(_tag) is not { } template) return;
        _spawnedView = PoolUtils.GetFromPool(template, _spawnRoot.Object);
        var rectangle = _spawnedView.Object.Get<Rectangle>()!;
        // Only the width is set to zero; the height stays as the object has it.
        rectangle.SizeDelta = rectangle.SizeDelta with { X = 0 };
        _spawnedView.Setup(cycle);
        _spawnedView.Show(Visual);
    }

    protected override void DisposeImpl()
    {
        base.DisposeImpl();
        if (_spawnedView is null) return;
        _spawnedView.Hide();
        PoolUtils.ReturnObject(_spawnedView);
        // Cleared so that the next TrySpawn gets past its first check.
        _spawnedView = null;
    }
}

/// <summary>Does so whenever the popup appears.</summary>
public sealed class AutoSpawnFestivalCycleOffer : CanvasVisualExt
{
    protected override void InitializeImpl()
    {
        base.InitializeImpl();
        Visual.CanvasExts.GetExt<FestivalCycleRewardSpawnPopupExt>()?.TrySpawn();
    }
}
