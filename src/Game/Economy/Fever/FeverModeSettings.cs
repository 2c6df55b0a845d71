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

/// <summary>The fever: a bar that the player's actions fill, and a special time when it is full.</summary>
public sealed class FeverModeSettings : ConfigAsset
{
    /// <summary>Whether the fever mode begins by itself as soon as the bar is full.</summary>
    [Authored] public bool IsAutoActive { get; private set; }

    [Authored] public int MaxActivationCount { get; private set; }

    /// <summary>How much fills the bar.</summary>
    [Authored] public float MaxValue { get; private set; }

    /// <summary>How much one action adds.</summary>
    [Authored] public float DefaultAddValue { get; private set; }

    /// <summary>How much of the fever mode's bar is lost in a second.</summary>
    [Authored] public float ValueDecreasePerSecond { get; private set; }

    /// <summary>A full bar that the player does not use runs empty again.</summary>
    [Authored] public bool CanDecreaseOnMax { get; private set; }

    /// <summary>Seconds that the fever lasts.</summary>
    [Authored] public float FeverDuration { get; private set; }

    [Authored] public TimeUpdateType DurationUpdateType { get; private set; } = TimeUpdateType.Default;

    [Authored] public GameImpactInfo ReadyActivateImpact { get; private set; } = new();

    [Authored] public GameImpactInfo ActivateImpact { get; private set; } = new();

    [Authored] public GameImpactInfo FinishImpact { get; private set; } = new();

    /// <summary>
    /// The save keeps under this key how often it can still be had; left out, every start of the game begins anew.
    /// </summary>
    [Authored(Optional = true), Guid] public string SaveKey { get; private set; } = "";

    public int InitializeActivationCount =>
        IsCorrectActivationKey ? Counts.GetValueOrDefault(SaveKey, MaxActivationCount) : MaxActivationCount;

    /// <summary>Whether there is such a key.</summary>
    public bool IsCorrectActivationKey => SaveKey.Length > 0;

    private static Dictionary<string, int> Counts => StovanicSave.Instance.GetData<FeverModeSettingsSaveData>()!.ActivationCount;

    public void TrySaveActivationCount(int count)
    {
        if (IsCorrectActivationKey) Counts[SaveKey] = count;
    }

    public void ResetActivationCount() => TrySaveActivationCount(MaxActivationCount);
}
