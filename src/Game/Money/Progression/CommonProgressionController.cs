using Farmstead.Core;

namespace Farmstead.Money;

/// <summary>
/// The experience that a thing in the game has gained, and the level that it has reached by that. Its owner keeps the
/// experience.
/// </summary>
public sealed class CommonProgressionController
{
    private readonly bool _isInitialized;
    private float _currentValue;

    public CommonProgressionController(CommonProgressionConfig config) : this(config.Impl) { }

    public CommonProgressionController(ProgressionConfigImpl impl) : this(new CommonProgressionSetup(impl)) { }

    public CommonProgressionController(
        CommonProgressionSetup settings) : this(new CommonProgressionInitInfo(settings, settings.MaxLevel)) { }

    public CommonProgressionController(CommonProgressionInitInfo info)
    {
        Settings = info.Settings;
        if (info.MaxLevel > 0) Settings.MaxLevel = info.MaxLevel;
        CurrentValue = Settings.MinValue;
        _isInitialized = true;
    }

    /// <summary>Raised with the old level that the experience had reached and the new one.</summary>
    public event Action<int, int>? OnLevelChanged;

    public event Action<int>? OnCurrentLevelChanged;

    /// <summary>Raised with every value of the experience that was set, also the same again.</summary>
    public event Action<float>? OnProgressChanged;

    public event Action? OnProgressChangedVoid;

    /// <summary>Raised when the collected experience is at its lowest value again.</summary>
    public event Action? OnProgressEmptied;

    public CommonProgressionSetup Settings { get; }

    /// <summary>Whether experience can still be lost once the last level of experience is reached.</summary>
    public bool CanDecreaseOnMaxLevel { get; set; } = true;

    public int CurrentLevel { get; private set; } = -1;

    public int MaxLevel => Settings.MaxLevel;

    public float MaxValue => Settings.MaxValue;

    public bool IsMax => IsMaxValue(CurrentValue);

    public float ExpForNextLevel => ExpForLevelUp(CurrentLevel + 1);

    public float CurrentValue
    {
        get => _currentValue;
        set
        {
            if (!CanDecreaseOnMaxLevel && CurrentLevel == MaxLevel && value < _currentValue) return;
            _currentValue = Math.Clamp(value, Settings.MinValue, Math.Max(Settings.MinValue, MaxValue));
            RefreshLevel();
            OnProgressChanged?.Invoke(_currentValue);
            OnProgressChangedVoid?.Invoke();
            if (_isInitialized && _currentValue == Settings.MinValue) OnProgressEmptied?.Invoke();
        }
    }

    public bool IsMaxValue(float value) => value >= MaxValue;

    public float ExpForLevelUp(int level) => Settings.ExpForLevel(level);

    public float ValueForLevel(int level) => Settings.ValueForLevel(level);

    public int LevelForValue(float value) => Settings.LevelForValue(value);

    public float RatioForValue(float value) => Settings.RatioForValue(value);

    public float ValueForAllRatio(float ratio, int levelOffset) => Settings.ExpForRatio(ratio, levelOffset);

    public MinMaxFloat MinMaxForCurrentLevel() => MinMaxForLevel(CurrentLevel);

    public MinMaxFloat MinMaxForLevel(int level) => Settings.MinMaxForLevel(level);

    private void RefreshLevel()
    {
        var level = LevelForValue(_currentValue);
        if (level == CurrentLevel) return;
        var old = CurrentLevel;
        CurrentLevel = level;
        OnLevelChanged?.Invoke(old, level);
        OnCurrentLevelChanged?.Invoke(level);
    }
}
