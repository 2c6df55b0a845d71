using Farmstead.Core;
using Farmstead.Money;
using Farmstead.Rewards;

namespace Farmstead.Cards;

/// <summary>The gifts of one line. A line that the player does not have yet waits, and then catches up.</summary>
public sealed class PassLine : IFollower
{
    private readonly LineSaveData _saveData;

    public PassLine(BattlePass pass, PassLineConfig config, LineSaveData saveData)
    {
        (Config, _saveData) = (config, saveData);
        AnalyticsName = $"{pass.Config.AnalyticsName}_{config.AnalyticsName}";
        if (config.UnlockInfo is FreeMultiStateInfo) IsActive.Value = true;
        for (var i = 0; i < config.ElementConfigs.Count; i++)
        {
            var element = new PassLineElement(
                this, i, pass.Progression.ValueForLevel(i), BattlePassSaveData.Entry(saveData.ElementsData, i));
            Elements.Add(element);
            this.Hear(element.SaveData.State, RefreshNotification);
        }
        RefreshNotification();
    }

    public PassLineConfig Config { get; }

    public string AnalyticsName { get; }

    public List<PassLineElement> Elements { get; } = [];

    /// <summary>The player has this line of the pass.</summary>
    public ChangeableValue<bool> IsActive => _saveData.IsActive;

    /// <summary>A gift waits.</summary>
    public ChangeableValue<bool> IsNotification { get; } = new();

    /// <summary>The line has been paid for.</summary>
    public void Enable() => IsActive.Value = true;

    public void ApplyProgress(double progress)
    {
        if (!IsActive.Value) return;
        foreach (var element in Elements) element.ApplyProgress(progress);
    }

    public void ApplyVisualProgress(double progress)
    {
        if (!IsActive.Value) return;
        foreach (var element in Elements) element.ApplyVisualProgress(progress);
    }

    public void Dispose()
    {
        this.StopFollowing();
        foreach (var element in Elements) element.Dispose();
    }

    private void RefreshNotification() => IsNotification.Value = Elements.Exists(static element => element.IsNotification);
}

/// <summary>What lies at one step of a line.</summary>
public sealed class PassLineElement
{
    private readonly CommonRewardsList _allRewards;

    public PassLineElement(PassLine line, int index, double progressForOpen, LineElementSaveData saveData)
    {
        (Line, Index, ProgressForOpen, SaveData) = (line, index, progressForOpen, saveData);
        _allRewards = LocalUtils.CreateLocalRewardsWith(line.Config.ElementConfigs[index].Rewards.Rewards);
        _allRewards.Initialize();
        for (var i = 0; i < _allRewards.Count; i++)
            Rewards.Add(new PassLineElementReward(this, _allRewards[i], BattlePassSaveData.Entry(saveData.RewardsStates, i)));
        RefreshState();
    }

    public PassLine Line { get; }

    /// <summary>The step's place on the line, counted from 0.</summary>
    public int Index { get; }

    /// <summary>The progress that reaches the step.</summary>
    public double ProgressForOpen { get; }

    public LineElementSaveData SaveData { get; }

    public List<PassLineElementReward> Rewards { get; } = [];

    /// <summary>The rewards at this step that the player has not taken.</summary>
    public IEnumerable<CommonRewardEntity> LeftRewards =>
        Rewards.Where(static gift => gift.State.Value != LineElementState.Collected).Select(static gift => gift.Reward);

    public bool IsNotification => SaveData.State.Value == LineElementState.ReadyCollect;

    public void ApplyProgress(double progress)
    {
        if (SaveData.State.Value == LineElementState.None && progress >= ProgressForOpen)
            SaveData.State.Value = LineElementState.ReadyCollect;
    }

    /// <summary>The window has shown so much of the way: what is reached can be taken.</summary>
    public void ApplyVisualProgress(double progress)
    {
        if (!IsNotification || SaveData.VisualState.Value != LineElementState.None || progress < ProgressForOpen) return;
        SaveData.VisualState.Value = LineElementState.ReadyCollect;
        foreach (var reward in Rewards)
            if (reward.State.Value == LineElementState.None) reward.State.Value = LineElementState.ReadyCollect;
    }

    /// <summary>Gives all gifts of the step, also while the way to it is still to be shown.</summary>
    public void TakeUnseen(ResourceChangeInfo changeInfo)
    {
        ApplyProgress(ProgressForOpen);
        ApplyVisualProgress(ProgressForOpen);
        foreach (var reward in Rewards) reward.Collect(changeInfo);
    }

    /// <summary>The step's gifts stay as they are until the reader has gone.</summary>
    public void HoldFor(IFollower reader) => _allRewards.HoldFor(reader);

    public void Dispose() => _allRewards.Dispose();

    /// <summary>Closes the step with its last gift.</summary>
    internal void RefreshState()
    {
        if (!IsNotification || !Rewards.TrueForAll(static reward => reward.State.Value == LineElementState.Collected)) return;
        SaveData.State.Value = LineElementState.Collected;
        SaveData.VisualState.Value = LineElementState.Collected;
    }
}

/// <summary>A gift at a step.</summary>
public sealed class PassLineElementReward(PassLineElement element, CommonRewardEntity reward, LineElementRewardSaveData save)
{
    public CommonRewardEntity Reward => reward;

    public ChangeableValue<LineElementState> State => save.State;

    /// <summary>The player has the line that it belongs to.</summary>
    public ChangeableValue<bool> IsLineActive => element.Line.IsActive;

    /// <summary>What the gift is given for, in the statistics.</summary>
    public string AnalyticsName => element.Line.AnalyticsName;

    /// <summary>Gives the reward to the player, once.</summary>
    public void Collect(ResourceChangeInfo changeInfo)
    {
        if (State.Value != LineElementState.ReadyCollect) return;
        State.Value = LineElementState.Collected;
        reward.Collect(changeInfo);
        element.RefreshState();
    }
}
