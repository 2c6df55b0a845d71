using Farmstead.Core;
using Farmstead.Rewards;
using Farmstead.Saving;

namespace Farmstead.Cafe;

/// <summary>When the investor comes, and what he offers.</summary>
public sealed class InvestorConfig : ConfigAsset
{
    /// <summary>Seconds until the investor's first visit, once he may come.</summary>
    [Authored(Needed = true)] public float StartSpawnDelay { get; private set; } = 30;

    /// <summary>Seconds until the investor comes again after an offer that was not taken.</summary>
    [Authored(Needed = true)] public float DefaultSpawnDelay { get; private set; } = 300;

    /// <summary>Seconds until the investor comes again after an offer that was taken.</summary>
    [Authored(Needed = true)] public float AdSpawnDelay { get; private set; } = 300;

    /// <summary>The time for which one advert pays for all offers.</summary>
    [Authored(Needed = true)] public TimeSpan AdDuration { get; private set; }

    /// <summary>Seconds that the investor's entrance takes.</summary>
    [Authored] public float AppearDuration { get; private set; } = 0.5f;

    /// <summary>Seconds for which the investor waits for the player.</summary>
    [Authored(Needed = true)] public float IdleDuration { get; private set; } = 60;

    /// <summary>Seconds that the investor's exit takes after a deal.</summary>
    [Authored] public float HideDuration { get; private set; } = 1;

    /// <summary>Seconds from the investor's entrance to the end of his exit, if nobody talks to him.</summary>
    public float AliveDuration => AppearDuration + IdleDuration + HideDuration;

    /// <summary>The factor from the income of the level's cooks to the amount of an offer.</summary>
    [Authored(Needed = true)] public float ComplexCoefficient { get; private set; } = 2;

    /// <summary>What makes up most of the investor's offer.</summary>
    [Authored] public RewardSO Reward { get; private set; } = null!;

    /// <summary>What the investor adds when the player is lucky.</summary>
    [Authored] public CommonRewardEntity ProfitReward { get; private set; } = null!;

    /// <summary>How many times as many gems luck brings.</summary>
    [Authored] public MinMaxDouble ExtraGemsParam { get; private set; } = new(1, 1);

    /// <summary>By how much luck multiplies the whole offer.</summary>
    [Authored(Needed = true)] public double XProfitMult { get; private set; } = 2;

    /// <summary>Offers that the player has to take for the big reward.</summary>
    [Authored(Needed = true, Most = 10)] public int AdSequenceLength { get; private set; } = 5;

    /// <summary>The big reward, which comes with the last of a row of offers.</summary>
    [Authored] public CommonRewardEntity AdSequenceReward { get; private set; } = null!;

    /// <summary>How the first place on the way to the big reward looks.</summary>
    [Authored] public InvestorAdSequenceUiElement? AdSequenceFirstUiElement { get; private set; }

    /// <summary>How the places between the first and the last look.</summary>
    [Authored] public InvestorAdSequenceUiElement? AdSequenceDefaultUiElement { get; private set; }

    [Authored] public InvestorAdSequenceUiElement? AdSequenceLastUiElement { get; private set; }
}

[SaveName("InvestorSaveData")]
public sealed class InvestorSaveData : IdleCharacterSaveData
{
    /// <summary>Offers that were taken since the last big reward.</summary>
    [StovanicSave] public int WatchedAdCount { get; set; }

    /// <summary>The player has taken an offer before. The first one is free.</summary>
    [StovanicSave] public bool IsKnown { get; set; }

    /// <summary>When the player last paid for an offer.</summary>
    [StovanicSave] public DateTime PayDate { get; set; }
}
