using Farmstead.Core;
using Farmstead.Economy;

namespace Farmstead.Rewards;

// How it appears, disappears, flies away and is collected.
public sealed partial class RewardView
{
    public void AnimateShow(float delay = 0, Action? showCallback = null)
    {
        TryCreate();
        _showCallback = showCallback + (() => IsComplete = true);
        if (!_sequence.IsValid)
        {
            FinishShow();
            return;
        }
        _sequence.ShowAnimation!.SequenceInfo.CommonDelay = delay;
        _sequence.Show(FinishShow);
    }

    /// <summary>Jumps to the end of its appearance.</summary>
    public void CompleteShow()
    {
        TryCreate();
        _sequence.Close();
        _sequence.ForceShow();
        FinishShow();
    }

    public void AnimateHide()
    {
        TryCreate();
        _sequence.Hide();
    }

    /// <summary>Lets its reward fly to the counter, from where its picture is.</summary>
    public void TryPlayAnimation(RewardAnimationInfo animationInfo, CurrencyAnimationSpawnInfo spawnInfo)
    {
        TryCreate();
        var start = ImageTransform.Position;
        if (spawnInfo.IsAnchoredPosition && spawnInfo.SpawnType != CurrencyAnimationSpawnType.Default)
            start = new Vector3(ComponentUtils.GetScreenPosition(start), 0);
        spawnInfo.SpawnPosition = start;
        RewardEntity.TryPlayAnimation(animationInfo, spawnInfo);
    }

    /// <summary>As <see cref="TryPlayAnimation"/>; the task ends when everything has landed.</summary>
    public Task TryPlayAnimationTask(RewardAnimationInfo animationInfo, CurrencyAnimationSpawnInfo spawnInfo)
    {
        var landed = new Signal<bool>();
        spawnInfo.AnimationCallback += () => landed.Set(true);
        TryPlayAnimation(animationInfo, spawnInfo);
        return landed.Task;
    }

    /// <param name="shouldCollectReward">False when somebody else gives the reward to the player.</param>
    public void Collect(ResourceChangeInfo changeInfo, bool shouldCollectReward)
    {
        StartCollect(changeInfo);
        foreach (var ext in CurrentExts.Exts) _ = ext.Collect();
        if (shouldCollectReward) RewardEntity.Collect(ChangeInfo);
        FinishCollect();
    }

    /// <summary>The same, but it is over when all its extensions have done their part.</summary>
    public async Task CollectAwait(ResourceChangeInfo changeInfo, bool shouldCollectReward)
    {
        StartCollect(changeInfo);
        var showing = _showing;
        var parts = CurrentExts.Exts.Select(static ext => ext.Collect()).ToArray();
        if (shouldCollectReward) RewardEntity.Collect(ChangeInfo);
        await Task.WhenAll(parts);
        // It may come from its pool again and show something else by now.
        if (showing == _showing) FinishCollect();
    }

    private void FinishShow()
    {
        foreach (var ext in CurrentExts.Exts) ext.FinishShow();
        var callback = _showCallback;
        _showCallback = null;
        callback?.Invoke();
    }

    private void StartCollect(ResourceChangeInfo changeInfo)
    {
        TryCreate();
        if (_collectSwitch == CollectSwitchType.Before) _collectSwitcher.SwitchActivity(false);
        ChangeInfo = changeInfo;
    }

    private void FinishCollect()
    {
        if (_collectSwitch == CollectSwitchType.After) _collectSwitcher.SwitchActivity(false);
        ChangeInfo = default;
        OnCollected?.Invoke(this);
    }
}
