using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.Rewards;

/// <summary>
/// Names of places in the interface. Counters of rewards, and the ways in which rewards fly to them, are named after these.
/// </summary>
public static class CurrencyUiControllerTag
{
    public const string DefaultKey = "default";
    public const string Bonus = "Bonus";
    public const string Game = "Game";
    public const string RewardPopup = "RewardPopup";
    public const string Station = "Station";
}

/// <summary>One more way for rewards to fly to a counter, and the name that requests call it.</summary>
[Authored]
public sealed class NamedAnimationController
{
    public string Key { get; set; } = CurrencyUiControllerTag.DefaultKey;

    public ResourceAnimationControllerBase? Controller { get; set; }
}

/// <summary>
/// Describes a counter for features that look one up. It shows nothing by itself: a <see cref="RewardView"/> does.
/// </summary>
public class ResourceUiController : Component
{
    [Authored] public int AnimationPriority { get; private set; }

    [Authored] public RewardSO? InfoReward { get; private set; }

    [Authored] public Image? RewardIcon { get; private set; }

    /// <summary>Names which of the reward's pictures the counter shows.</summary>
    [Authored] public string RewardInfoTag { get; private set; } = "";

    [Authored] public SceneObject? Root { get; private set; }

    [Authored] public ResourceAnimationControllerBase? AnimationController { get; private set; }

    [Authored] public List<NamedAnimationController> AdditionalControllers { get; private set; } = [];

    /// <summary>Conditions for rewards to fly to the counter: while they fail, nothing does.</summary>
    [Authored] public List<CommonConditionBase> PlayAnimationConditions { get; private set; } = [];
}

/// <summary>Describes the counter of a currency.</summary>
public class CurrencyUiController : ResourceUiController
{
    /// <summary>Seconds in which the number on the counter grows.</summary>
    [Authored] public float DurationOfAccrual { get; private set; } = 0.5f;

    [Authored] public List<CurrencyUiExt> Exts { get; private set; } = [];
}

/// <summary>Describes a counter that shows a picture for each piece that the player has.</summary>
public sealed class CurrencyKeysUiController : CurrencyUiController
{
    [Authored] public SceneObject? ElementPrefab { get; private set; }

    [Authored] public SceneObject? CreateRoot { get; private set; }

    [Authored] public int KeysCount { get; private set; }
}

/// <summary>Describes a counter that shows a number.</summary>
public sealed class CurrencyTextualUiController : CurrencyUiController
{
    [Authored] public TextUniversal? CurrencyText { get; private set; }

    /// <summary>How a counter writes the player's balance: {0} is the amount.</summary>
    [Authored(Text = true)] public string CurrencyTextFormat { get; private set; } = "{0}";

    /// <summary>Whether the counter shows large balances in short form.</summary>
    [Authored] public bool ShouldSimplifyText { get; private set; } = true;

    /// <summary>How many digits the counter's short form of large balances has.</summary>
    [Authored] public int CurrencyAmountNumbers { get; private set; } = 3;
}

/// <summary>Adds something to the counter of a currency.</summary>
public abstract class CurrencyUiExt : OwnedPart<CurrencyUiController>
{
    public CurrencyUiController View => Owner;

    public virtual void SetReward() { }

    public virtual void UnSetReward() { }

    public virtual void SetNewBalance(double balance) { }

    public virtual void ApplyNewBalanceAnimated(double balance) { }
}

/// <summary>Describes a number that rises from the counter with the amount that has come.</summary>
public sealed class SpawnDiffCurrencyUiExt : CurrencyUiExt
{
    [Authored] public RewardSpawner? Spawner { get; private set; }

    [Authored] public bool SpawnOnlyPositive { get; private set; } = true;
}

/// <summary>Switches a part of a money counter on while the player has at least so much of that money.</summary>
public sealed class ZeroSwitchCurrencyUiExt : CurrencyUiExt
{
    [Authored] public double MinValue { get; private set; } = 1;

    [Authored] public SwitchableUiElementBase? HasBalanceSwitch { get; private set; }
}
