using Farmstead.Core;
using Farmstead.Money;
using Farmstead.Rewards;
using Farmstead.Ui;

namespace Farmstead.Cards;

/// <summary>Packs that get better the more often the player finds cards.</summary>
public sealed class UpgradableCardPackConfig : ConfigAsset, ISelfChecking
{
    /// <summary>How many finds of cards each level takes, from 0 on.</summary>
    [Authored] public ProgressionConfigImpl Progression { get; private set; } = null!;

    /// <summary>The pack on each level.</summary>
    [Authored(Needed = true)] public List<CardPackReward> Upgrades { get; private set; } = [];

    /// <summary>What the player gets for leaving each level behind; null for nothing.</summary>
    [Authored] public List<CommonRewardEntity?> GradeRewards { get; private set; } = [];

    /// <summary>The most presents that one press takes.</summary>
    [Authored(Least = 1)] public int MaxCollectCardsCount { get; private set; } = 1;

    /// <summary>Seconds from the full bar until the new level is celebrated.</summary>
    [Authored] public float DelayAfterProgressFill { get; private set; }

    /// <summary>The best pack for levels that have none of their own.</summary>
    public CardPackReward PackOf(int level) => Upgrades[Math.Min(level, Upgrades.Count - 1)];

    public IEnumerable<string> FindMistakes()
    {
        if (Progression.LevelsCount != Upgrades.Count)
            yield return $"There are {Upgrades.Count} packs in \"upgrades\", but the \"progression\" leads through {Progression.LevelsCount} levels.";
        if (GradeRewards.Count >= Upgrades.Count)
            yield return $"{GradeRewards.Count} \"gradeRewards\" are too many: nobody leaves the last of {Upgrades.Count} levels behind.";
    }

    public CommonRewardEntity? GetGradeReward(int index) => GradeRewards.IsIndexCorrect(index) ? GradeRewards[index] : null;
}

/// <summary>Knows how good packs of cards are, and what the player gets for it.</summary>
public sealed class UpgradablePackController
{
    public UpgradablePackController(BarnCardsManager manager, UpgradableCardPackConfig config, UpgradableRewardSave saveData)
    {
        (Config, SaveData) = (config, saveData);
        Progression = new CommonProgressionController(config.Progression);
        Progression.OnCurrentLevelChanged += _ => RefreshLevel();
        manager.Hear(saveData.LastCollectedRewardLevel, RefreshUnCollectedReward);
        manager.Follow(saveData.CurrentProgression, found => Progression.CurrentValue = found);
        RefreshLevel();
    }

    public UpgradableRewardSave SaveData { get; }

    public UpgradableCardPackConfig Config { get; }

    /// <summary>How far packs have got better; levels count from 0.</summary>
    public CommonProgressionController Progression { get; }

    public ChangeableValueObject<CardPackReward> CurrentPack { get; } = new();

    /// <summary>How many presents wait.</summary>
    public ChangeableValue<int> UncollectedRewardsCount { get; } = new();

    /// <summary>The first present that waits.</summary>
    public ChangeableValueObject<CommonRewardEntity> UnCollectedProgressionReward { get; } = new();

    /// <summary>The present of the next level.</summary>
    public ChangeableValueObject<CommonRewardEntity> NextProgressionReward { get; } = new();

    /// <summary>Takes as many presents as one press takes.</summary>
    public void CollectUncollectedReward(ResourceChangeInfo changeInfo)
    {
        for (var i = 0; i < Config.MaxCollectCardsCount && UnCollectedProgressionReward.Value is { } reward; i++)
        {
            SaveData.LastCollectedRewardLevel.Value =
                Config.GradeRewards.IndexOf(reward, SaveData.LastCollectedRewardLevel.Value) + 1;
            new CommonRewardEntity(reward).Collect(changeInfo);
        }
    }

    public UpgradablePackInfoPopup? ShowInfoPopup() =>
        ScreensManager.Instance.ShowPopup<UpgradablePackInfoPopup>(new UpgradablePackInfoPopupShowInfo { Controller = this });

    /// <summary>Opens the popup that celebrates better packs.</summary>
    public FakeUpgradablePackInfoPopup? ShowFakeInfoPopup(int startLevel) =>
        ScreensManager.Instance.ShowPopup<FakeUpgradablePackInfoPopup>(
            new FakeUpgradablePackInfoShowInfo { Controller = this, StartLevel = startLevel });

    private void RefreshLevel()
    {
        CurrentPack.Value = Config.PackOf(Progression.CurrentLevel);
        RefreshUnCollectedReward();
        NextProgressionReward.Value = Config.GetGradeReward(Progression.CurrentLevel);
    }

    private void RefreshUnCollectedReward()
    {
        var waiting = Config.GradeRewards.Take(Progression.CurrentLevel).Skip(SaveData.LastCollectedRewardLevel.Value)
            .OfType<CommonRewardEntity>().ToArray();
        UncollectedRewardsCount.Value = waiting.Length;
        UnCollectedProgressionReward.Value = waiting.FirstOrDefault();
    }
}
