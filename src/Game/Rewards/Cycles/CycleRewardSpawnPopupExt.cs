using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.Rewards;

/// <summary>Lets a popup offer the reward that a cycle has ready just now, to a player who lacks what it brings.</summary>
public abstract class CycleRewardSpawnPopupExt : CanvasVisualExt
{
    /// <summary>How the cycle of rewards looks in the popup; see <see cref="ViewTag"/>.</summary>
    [Authored(Words = typeof(ViewTag))] private string _tag = ViewTag.Banner;

    [Authored] private CycleRewardConfig _cycleRewardConfig = null!;
    [Authored] private SceneObject _spawnRoot = null!;

    private CycleRewardView? _spawnedView;

    /// <summary>Shows a repeated reward in the popup, but only while the player can take it.</summary>
    public void TrySpawn()
    {
        if (_spawnedView is not null) return;
        var cycle = FindCycle(_cycleRewardConfig);
        if (cycle.StatesController.CurrentState.Value is not RewardState) return;
        _spawnedView = cycle.SpawnView(_tag, _spawnRoot, Visual);
        if (_spawnedView is not null) Layout.Rebuild(Visual.Rect);
    }

    protected abstract CycleRewardEntity FindCycle(CycleRewardConfig config);

    protected override void DisposeImpl()
    {
        if (_spawnedView is not { } view) return;
        _spawnedView = null;
        view.Hide();
        PoolUtils.ReturnObject(view);
    }
}
