using Farmstead.Saving;
using Farmstead.Services;
using Farmstead.States;

namespace Farmstead.Outside;

/// <summary>What the player should feel in the hand.</summary>
public enum ImpactFeedback
{
    Light = 0,
    Medium = 1,
    Heavy = 2,
    Selection = 3,
    Success = 4,
    Warning = 5,
    Failure = 6,
    None = 7,
}

/// <summary>A device that can vibrate.</summary>
public interface IHaptics
{
    /// <summary>Without one, the player has nothing to switch.</summary>
    bool IsPresent { get; }

    void Play(ImpactFeedback impact);
}

/// <summary>Most desks stand still.</summary>
public sealed class NoHaptics : IHaptics
{
    public bool IsPresent => false;

    public void Play(ImpactFeedback impact) { }
}

/// <summary>Whether the player wants to feel anything.</summary>
[SaveName("HapticsSaveData")]
public sealed class HapticsSaveData : StovanicSaveData
{
    [StovanicSave] public bool IsEnabled { get; set; } = true;
}

/// <summary>Lets the device vibrate, unless the player does not want it.</summary>
public sealed class TapticManager : Singleton<TapticManager>, IStateController<bool>
{
    private HapticsSaveData _saveData = null!;

    public event Action<bool>? OnStateChangedEvent;

    public bool StateValue => _saveData.IsEnabled;

    public override void Initialize()
    {
        base.Initialize();
        _saveData = StovanicSave.Instance.GetData<HapticsSaveData>()!;
    }

    public void Toggle()
    {
        _saveData.IsEnabled = !StateValue;
        OnStateChangedEvent?.Invoke(StateValue);
    }

    public void Impact(ImpactFeedback impact)
    {
        if (impact != ImpactFeedback.None && StateValue) OutsideServices.Current.Haptics.Play(impact);
    }
}
