using System.Collections;
using Farmstead.Saving;
using Farmstead.Services;
using Farmstead.States;

namespace Farmstead.Outside;

/// <summary>Lets the device vibrate, once the player has asked for it.</summary>
public sealed class TapticManager : Singleton<TapticManager>, IStateController<bool>
{
    private readonly List<HapticEffectConfig> _effects = [];
    private HapticsSaveData _saveData = null!;
    private Routine? _pattern;

    public event Action<bool>? OnStateChangedEvent;

    public bool StateValue => _saveData.IsWanted;

    public override void Initialize() => _saveData = StovanicSave.Instance.GetData<HapticsSaveData>()!;

    public void Toggle()
    {
        _saveData.IsWanted = !StateValue;
        OnStateChangedEvent?.Invoke(StateValue);
    }

    public void Impact(ImpactFeedback impact)
    {
        if (impact == ImpactFeedback.None || !StateValue) return;
        var strength = _effects.Select(static effect => effect.Strength).DefaultIfEmpty(1).Min();
        OutsideServices.Current.Haptics.Play(impact, strength);
    }

    /// <summary>Changes how everything is felt until the change is taken back. Of several, the weakest counts.</summary>
    public void ApplyEffect(HapticEffectConfig? effect)
    {
        if (effect is not null && !_effects.Contains(effect)) _effects.Add(effect);
    }

    public void ResetEffect(HapticEffectConfig? effect)
    {
        if (effect is not null) _effects.Remove(effect);
    }

    /// <summary>Plays a pattern in place of a single knock. A pattern that still went on ends.</summary>
    public void Impact(ImpactFeedback impact, HapticPattern? pattern)
    {
        if (pattern is null) Impact(impact);
        else if (StateValue)
        {
            _pattern?.Stop();
            _pattern = DelayManager.Instance.ExecuteRoutine(Play(pattern));
        }
    }

    private IEnumerator Play(HapticPattern pattern)
    {
        foreach (var beat in pattern.Beats)
        {
            if (beat.Delay > 0) yield return Wait.RealSeconds(beat.Delay);
            Impact(beat.Impact);
        }
    }
}

/// <summary>What is saved about vibrations: whether the player wants to feel any.</summary>
[SaveName("HapticsSaveData")]
public sealed class HapticsSaveData : StovanicSaveData
{
    [StovanicSave] public bool IsWanted { get; set; }
}
