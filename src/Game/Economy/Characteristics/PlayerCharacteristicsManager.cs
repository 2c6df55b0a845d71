using Farmstead.Core;

namespace Farmstead.Economy;

/// <summary>
/// One characteristic of the player, summed from all contributions, and how a change that is only tried on would show.
/// </summary>
public sealed class CurrentPlayerCharacteristicsInfo(PlayerCharacteristicsConfigEntity config)
{
    private readonly FloatValuesList _valuesList = new();

    /// <summary>Raised when the characteristic has changed, or the preview of its change.</summary>
    public ActionsContainer OnValueAdded { get; } = new();

    public PlayerCharacteristicsConfigEntity Config { get; } = config;

    public PlayerCharacteristicsType Type => Config.DefaultInfo.Type;

    /// <summary>The sum of all contributions, also beyond the most that counts.</summary>
    public float FullValue => _valuesList.Sum;

    public float ClampedValue => Math.Clamp(FullValue, 0, Config.MaxValue);

    /// <summary>By how much the characteristic would change in what is previewed now.</summary>
    public float ValueOffset { get; internal set; }

    public float VisibleValue => ClampedValue + ValueOffset;

    public void SetValueForKey(string key, float value)
    {
        _valuesList.SetValue(key, value);
        OnValueAdded.Invoke();
    }

    public float GetValueForKey(string key) => _valuesList.TryGetValue(key, out var value) ? value : 0;
}

/// <summary>
/// Sums up what the player can do, from all that they wear and carry. None of this is saved: whoever adds to it does so at each
/// start.
/// </summary>
public sealed class PlayerCharacteristicsManager
{
    private readonly Dictionary<PlayerCharacteristicsType, CurrentPlayerCharacteristicsInfo> _characteristics = [];

    public PlayerCharacteristicsManager(PlayerCharacteristicsConfig config)
    {
        foreach (var entity in config.Entities)
        {
            var characteristic = new CurrentPlayerCharacteristicsInfo(entity);
            characteristic.OnValueAdded.Add(() => OnStatChangedEvent?.Invoke(characteristic));
            _characteristics.Add(entity.DefaultInfo.Type, characteristic);
            SetPartCharacteristics(entity.DefaultInfo);
        }
    }

    /// <summary>Raised when a characteristic or its preview has changed.</summary>
    public event Action<CurrentPlayerCharacteristicsInfo>? OnStatChangedEvent;

    /// <summary>All characteristics of the player, in the order in which they are shown.</summary>
    public IReadOnlyDictionary<PlayerCharacteristicsType, CurrentPlayerCharacteristicsInfo> PlayerCharacteristics =>
        _characteristics;

    /// <summary>How much of a characteristic counts: at most the greatest value that it can have.</summary>
    public float ValueForType(PlayerCharacteristicsType type) => _characteristics[type].ClampedValue;

    public void SetPartCharacteristics(PlayerCharacteristicsInfo info) =>
        _characteristics[info.Type].SetValueForKey(info.Id.Key, info.Value);

    public void SetPartCharacteristics(IEnumerable<PlayerCharacteristicsInfo> infos)
    {
        foreach (var info in infos) SetPartCharacteristics(info);
    }

    /// <summary>Takes back what a tool or anything else adds.</summary>
    public void RemoveCharacteristics(PlayerCharacteristicsInfo info) => RemovePartCharacteristics(info.Id.Key, info.Type);

    public void RemoveCharacteristics(IEnumerable<PlayerCharacteristicsInfo> infos)
    {
        foreach (var info in infos) RemoveCharacteristics(info);
    }

    public void RemovePartCharacteristics(string key, PlayerCharacteristicsType type) =>
        _characteristics[type].SetValueForKey(key, 0);

    /// <summary>
    /// Shows how the characteristics would be with this contribution, besides those that are tried on already.
    /// </summary>
    public void AddTemporary(PlayerCharacteristicsInfo info) => TellPreview(() => Preview(info));

    /// <summary>Shows how the characteristics would be with nothing but this contribution changed.</summary>
    public void AddOneTemporary(PlayerCharacteristicsInfo info) => AddListTemporary([info]);

    /// <summary>Shows how the characteristics would be with these contributions in place of the present ones.</summary>
    public void AddListTemporary(IEnumerable<PlayerCharacteristicsInfo> infos) => TellPreview(() =>
    {
        CleanTemporary(isSilent: true);
        foreach (var info in infos) Preview(info);
    });

    /// <param name="isSilent">
    /// Whether nobody is told that the characteristics are no longer tried on, since others are tried on at once.
    /// </param>
    public void CleanTemporary(bool isSilent = false)
    {
        if (isSilent) foreach (var characteristic in _characteristics.Values) characteristic.ValueOffset = 0;
        else TellPreview(() => CleanTemporary(isSilent: true));
    }

    private void Preview(PlayerCharacteristicsInfo info)
    {
        var changed = _characteristics[info.Type];
        changed.ValueOffset = info.Value - changed.GetValueForKey(info.Id.Key);
    }

    /// <summary>
    /// Makes a change, and tells the listeners of each characteristic whose preview has changed by it.
    /// </summary>
    private void TellPreview(Action change)
    {
        var before = _characteristics.Values.ToDictionary(static shown => shown, static shown => shown.ValueOffset);
        change();
        foreach (var (shown, offset) in before)
            if (shown.ValueOffset != offset) shown.OnValueAdded.Invoke();
    }
}
