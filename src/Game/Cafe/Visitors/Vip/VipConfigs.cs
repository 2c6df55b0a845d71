using Farmstead.Core;
using Farmstead.Rewards;
using Farmstead.Saving;

namespace Farmstead.Cafe;

/// <summary>When the critic comes, and what she brings.</summary>
public sealed class VipCustomerConfig : ConfigAsset, ISelfChecking
{
    /// <summary>Seconds until the critic's first visit, once there is a station.</summary>
    [Authored] public float StartSpawnDelay { get; private set; } = 30;

    /// <summary>Seconds until the next critic after one was sent away or has lost her patience.</summary>
    [Authored(Needed = true)] public float DefaultSpawnDelay { get; private set; } = 300;

    /// <summary>Seconds until the next critic after one was served.</summary>
    [Authored] public float AdSpawnDelay { get; private set; } = 300;

    /// <summary>Seconds for which the critic waits for the player.</summary>
    [Authored(Needed = true)] public float IdleDuration { get; private set; } = 60;

    /// <summary>How fast the critic comes in, in units of the level a second.</summary>
    [Authored(Needed = true)] public float EntrySpeed { get; private set; } = 2;

    /// <summary>How fast the critic walks to the counter, in units of the level a second.</summary>
    [Authored(Needed = true)] public float ServeSpeed { get; private set; } = 3;

    /// <summary>How fast the critic walks when she is sent away.</summary>
    [Authored(Needed = true)] public float ExitSpeed { get; private set; } = 3;

    /// <summary>What the critic says: {0} is what she wants. Each text is said once before one comes again.</summary>
    [Authored(Text = true)] public List<string> Descriptions { get; private set; } = [];

    [Authored(Needed = true)] public List<VipRewardConfig> AllRewards { get; private set; } = [];

    public VipRewardConfig? TryGetConfigByKey(string key) => AllRewards.Find(reward => reward.Key == key);

    IEnumerable<string> ISelfChecking.FindMistakes()
    {
        if (!AllRewards.Exists(static reward => reward.BonusConditions.Count == 0))
            yield return "One of \"allRewards\" needs to be without conditions: else there may be nothing that she could bring.";
    }
}

/// <summary>A reward that the critic may bring.</summary>
public sealed class VipRewardConfig : ConfigAsset
{
    /// <summary>The reward's name in saves.</summary>
    [Authored, Guid] public string Key { get; private set; } = "";

    [Authored] public CommonRewardEntity RewardEntity { get; private set; } = null!;

    /// <summary>While these conditions fail, the reward waits until they hold, and then comes first.</summary>
    [Authored] public List<CommonConditionBase> BonusConditions { get; private set; } = [];
}

[SaveName("VipCharacterSaveData")]
public sealed class VipCharacterSaveData : IdleCharacterSaveData
{
    /// <summary>Keys of rewards that could not be brought when their turn came.</summary>
    [StovanicSave] public List<string> SkipedRewards { get; set; } = [];

    /// <summary>Keys of the critic's next rewards, in order.</summary>
    [StovanicSave] public List<string> SequenceRewards { get; set; } = [];
}
