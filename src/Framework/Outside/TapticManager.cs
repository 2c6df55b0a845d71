using Farmstead.Saving;
using Farmstead.Services;
using Farmstead.States;

namespace Farmstead.Outside;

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

/// <summary>What is saved about vibrations: whether the player wants to feel any.</summary>
[SaveName("HapticsSaveData")]
public sealed class HapticsSaveData : StovanicSaveData
{
    [StovanicSave] public bool IsEnabled { get; set; } = true;
}
