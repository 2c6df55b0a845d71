using Farmstead.Configs;
using Farmstead.Core;
using Farmstead.Money;
using Farmstead.Rewards;

namespace Farmstead.Cards;

/// <summary>The gifts of one line of a pass. A line that the player does not have yet waits, and then catches up.</summary>
public sealed class PassLine : IFollower
{
    private readonly LineSaveData _saveData;

    public PassLine(BattlePass pass, PassLineConfig config, LineSaveData saveData)
    {
        (Pass, Config, _saveData) = (pass, config, saveData);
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

    public BattlePass Pass { get; }

    public PassLineConfig Config { get; }

    public string AnalyticsName { get; }

    public List<PassLineElement> Elements { get; } = [];

    /// <summary>Whether the player has the line.</summary>
    public ChangeableValue<bool> IsActive => _saveData.IsActive;

    /// <summary>Whether a gift waits here.</summary>
    public ChangeableValue<bool> IsNotification { get; } = new();

    /// <summary>Gives the player the line, which has been paid for.</summary>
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

/// <summary>The gifts at one step of the line.</summary>
public sealed class PassLineElement
{
    private readonly CommonRewardsList _allRewards;

    public PassLineElement(PassLine line, int index, double progressForOpen, LineElementSaveData saveData)
    {
        (Line, Index, ProgressForOpen, SaveData) = (line, index, progressForOpen, saveData);
        _allRewards = LocalUtils.CreateLocalRewardsWith(line.Config.ElementConfigs[index].Rewards.Rewards);
        _allRewards.Initialize();
        for (var i = 0; i < _allRewards.Count; i++)
            Rewards.Add(new PassLineElementReward(
                this, line.Config.ElementConfigs[index].Rewards.Rewards[i].Reward, _allRewards[i],
                BattlePassSaveData.Entry(saveData.RewardsStates, i)));
        RefreshState();
    }

    public PassLine Line { get; }

    /// <summary>The number of the step, counted from 0.</summary>
    public int Index { get; }

    /// <summary>The progress that reaches the step.</summary>
    public double ProgressForOpen { get; }

    public LineElementSaveData SaveData { get; }

    public List<PassLineElementReward> Rewards { get; } = [];

    /// <summary>The rewards that were not taken.</summary>
    public IEnumerable<CommonRewardEntity> LeftRewards =>
        Rewards.Where(static gift => gift.State.Value != LineElementState.Collected).Select(static gift => gift.Reward);

    public bool IsNotification => SaveData.State.Value == LineElementState.ReadyCollect;

    public void ApplyProgress(double progress)
    {
        if (SaveData.State.Value == LineElementState.None && progress >= ProgressForOpen)
            SaveData.State.Value = LineElementState.ReadyCollect;
    }

    /// <summary>Opens the step once a window has shown the way to it: then the gifts can be taken.</summary>
    public void ApplyVisualProgress(double progress)
    {
        if (!IsNotification || SaveData.VisualState.Value != LineElementState.None || progress < ProgressForOpen) return;
        SaveData.VisualState.Value = LineElementState.ReadyCollect;
        foreach (var reward in Rewards)
            if (reward.State.Value == LineElementState.None) reward.State.Value = LineElementState.ReadyCollect;
    }

    /// <summary>Gives all gifts, also while a window is still to show the way to the step.</summary>
    public void TakeUnseen(ResourceChangeInfo changeInfo)
    {
        ApplyProgress(ProgressForOpen);
        ApplyVisualProgress(ProgressForOpen);
        foreach (var reward in Rewards) reward.Collect(changeInfo);
    }

    /// <summary>Notes that the player has all gifts, which came in another way.</summary>
    public void Close()
    {
        foreach (var reward in Rewards) reward.Close();
    }

    /// <summary>Keeps the amounts of the gifts unchanged for as long as somebody reads them.</summary>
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

/// <summary>A gift at one step of the pass.</summary>
public sealed class PassLineElementReward
{
    private readonly PassLineElement _element;
    private readonly RewardSO _source;
    private readonly LineElementRewardSaveData _save;

    /// <param name="source">What the content says. It may leave open what that is for this player.</param>
    public PassLineElementReward(PassLineElement element, RewardSO source, CommonRewardEntity reward, LineElementRewardSaveData save)
    {
        (_element, _source, _save, Reward) = (element, source, save, reward);
        if (save.Given.Length > 0 && GameConfigsProvider.Instance.GetConfig<AllRewardsContainer>()?.RewardById(save.Given) is { } given)
            Reward = new CommonRewardEntity(given, reward.Value);
    }

    public CommonRewardEntity Reward { get; private set; }

    public ChangeableValue<LineElementState> State => _save.State;

    /// <summary>Whether the player has the gift's line.</summary>
    public ChangeableValue<bool> IsLineActive => _element.Line.IsActive;

    /// <summary>The progress that is still missing for the gift.</summary>
    public double MissingProgress => _element.ProgressForOpen - _element.Line.Pass.SaveData.VisualProgress.Value;

    /// <summary>What the gift is called in the statistics.</summary>
    public string AnalyticsName => _element.Line.AnalyticsName;

    /// <summary>Looks again at what the player lacks, where the gift goes by that. What was taken stays what it was.</summary>
    public void Choose()
    {
        if (State.Value != LineElementState.Collected && _source.Choice is { } choice) Reward = new CommonRewardEntity(choice);
    }

    /// <summary>Gives the gift to the player, once.</summary>
    public void Collect(ResourceChangeInfo changeInfo)
    {
        if (State.Value != LineElementState.ReadyCollect) return;
        Close();
        Reward.Collect(changeInfo);
    }

    /// <summary>Notes that the player has the gift.</summary>
    internal void Close()
    {
        if (State.Value == LineElementState.Collected) return;
        State.Value = LineElementState.Collected;
        if (_source.Choice is not null) _save.Given = Reward.Reward.Id;
        _element.RefreshState();
    }
}
