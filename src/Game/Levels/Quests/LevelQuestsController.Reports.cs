using Farmstead.Economy;
using Farmstead.Rewards;

namespace Farmstead.Levels;

// What the player does, told by whoever sees it.
public sealed partial class LevelQuestsController
{
    private enum QuestProgressType
    {
        None = 0,
        Add = 1,
        Set = 2,
    }

    /// <summary>The player has done so much more of a kind; with a key, only goals that ask for it hear of it.</summary>
    public void AddProgress<T>(double value, string key = "") where T : QuestImpl =>
        ApplyProgress<T>(value, key, QuestProgressType.Add);

    /// <summary>The player has so much of a kind now. Less than before changes nothing.</summary>
    public void SetProgress<T>(double value, string key = "") where T : QuestImpl =>
        ApplyProgress<T>(value, key, QuestProgressType.Set);

    /// <summary>Somebody was hired and waits in a box; none, when all are opened. Whoever has enough people need not care.</summary>
    public void SetBox(ContentBox? box, string key)
    {
        foreach (var quest in _quests)
            if (quest.Config.Impl is HireNEmployeeQuestImpl impl && (key.Length == 0 || impl.Key == key))
                quest.Box.Value = quest.State.Value == LevelQuestState.Progress ? box : null;
    }

    /// <summary>Tells the current goal what nobody will report any more, since it happened before the level began anew.</summary>
    public void RefreshCurrentQuest()
    {
        if (CurrentQuest.Value is not { Config.Impl: StationUpgradeQuestImpl upgrade } quest) return;
        if (Main.StationsController.GetStation(upgrade.Station) is { IsMax.Value: true }) quest.SetProgress(double.MaxValue);
    }

    private void ApplyProgress<T>(double value, string key, QuestProgressType type) where T : QuestImpl
    {
        for (var i = 0; i < _quests.Count; i++)
        {
            var quest = _quests[i];
            if (quest.State.Value != LevelQuestState.Progress || quest.ImplType != typeof(T)) continue;
            if (key.Length > 0 && quest.Config.Impl.Key != key) continue;
            quest.SetProgress(type == QuestProgressType.Add ? quest.RealProgress.Value + value : value);
        }
    }

    private void OnLevelMoneyChanged(CurrencyUpdateData change) => ReportIncome(change, RewardTypes.CurrencyMain);

    private void OnGemsChanged(CurrencyUpdateData change) => ReportIncome(change, RewardTypes.Premium);

    private void ReportIncome(CurrencyUpdateData change, string key)
    {
        var increase = change.newBalance - change.oldBalance;
        if (increase > 0) AddProgress<AddCurrencyQuestImpl>(increase, key);
    }
}
