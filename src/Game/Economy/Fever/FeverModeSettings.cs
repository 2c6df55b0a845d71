using Farmstead.Effects;
using Farmstead.Saving;
using Farmstead.Services;

namespace Farmstead.Economy;

/// <summary>How often each fever can still be had, by its key.</summary>
[SaveName("FeverModeSettingsSaveData")]
public sealed class FeverModeSettingsSaveData : StovanicSaveData
{
    [StovanicSave] public Dictionary<string, int> ActivationCount { get; set; } = [];
}

/// <summary>
/// How the fever, a bar that the player's actions fill, grows, how long it lasts once begun, and how often it can be had.
/// </summary>
public sealed class FeverModeSettings : ConfigAsset
{
    /// <summary>
    /// Whether the fever, a special time that the player's deeds fill up, begins by itself as soon as it is full.
    /// </summary>
    [Authored] public bool IsAutoActive { get; private set; }

    [Authored] public int MaxActivationCount { get; private set; }

    /// <summary>How much the player has to gather until the fever, a bar that fills with each action, can begin.</summary>
    [Authored] public float MaxValue { get; private set; }

    /// <summary>How much one action of the player fills the bar of the fever.</summary>
    [Authored] public float DefaultAddValue { get; private set; }

    /// <summary>How much of the bar of the fever is lost in a second.</summary>
    [Authored] public float ValueDecreasePerSecond { get; private set; }

    /// <summary>The full bar of a fever that the player does not begin runs empty again.</summary>
    [Authored] public bool CanDecreaseOnMax { get; private set; }

    /// <summary>Seconds that the fever mode lasts.</summary>
    [Authored] public float FeverDuration { get; private set; }

    [Authored] public TimeUpdateType DurationUpdateType { get; private set; } = TimeUpdateType.Default;

    [Authored] public GameImpactInfo ReadyActivateImpact { get; private set; } = new();

    [Authored] public GameImpactInfo ActivateImpact { get; private set; } = new();

    [Authored] public GameImpactInfo FinishImpact { get; private set; } = new();

    /// <summary>
    /// The name under which the save keeps how often the player can still have this fever mode; left out, every start of the
    /// game begins anew.
    /// </summary>
    [Authored(Optional = true), Guid] public string SaveKey { get; private set; } = "";

    public int InitializeActivationCount =>
        IsCorrectActivationKey ? Counts.GetValueOrDefault(SaveKey, MaxActivationCount) : MaxActivationCount;

    /// <summary>Whether the save remembers, under a key, how often the player can still have this fever mode.</summary>
    public bool IsCorrectActivationKey => SaveKey.Length > 0;

    private static Dictionary<string, int> Counts => StovanicSave.Instance.GetData<FeverModeSettingsSaveData>()!.ActivationCount;

    public void TrySaveActivationCount(int count)
    {
        if (IsCorrectActivationKey) Counts[SaveKey] = count;
    }

    public void ResetActivationCount() => TrySaveActivationCount(MaxActivationCount);
}
