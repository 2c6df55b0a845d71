using Farmstead.Core;
using Farmstead.Money;
using Farmstead.Rewards;
using Farmstead.Skins;

namespace Farmstead.Economy;

/// <summary>
/// A channel: one number that many features add to, each under a key of its own. Additions are summed up, never multiplied, and
/// not saved: whoever has written one writes it again after a start.
/// </summary>
public sealed class LevelProfitImpl : IRefreshableHandler, IHandler
{
    public const string KitKey = "sets";
    public const string SkinsKey = "skins";

    private readonly FloatValuesList _sourceValues = new();
    private readonly FloatValuesList _resultValues = new();
    private readonly Curve _profitCurve = new(new CurveKey(0, 0));
    private readonly Dictionary<string, List<string>> _groups = [];
    private readonly HashSet<string> _passingKeys = [];
    private bool _canRefresh = true;

    public LevelProfitImpl(ItemProfitConfig config)
    {
        Config = config;
        DefaultValue = config.DefaultValue;
        ProfitInfo = new UpgradableItemProfitInfo { ValueCurveByLevel = _profitCurve, Config = config };
        Exts = new ExtController<ProfitExt>(ext => ext.Create(this), static ext => ext.Initialize(), static ext => ext.Dispose());
        foreach (var ext in config.Exts)
            if (ext is ICreatableProfitConfigExt creatable) Exts.AddExt(creatable.CreateProfitExt);
        Exts.Create();
        _sourceValues.OnValueRefreshed += SourceRefreshed;
        SourceRefreshed();
    }

    public ActionsContainer<LevelProfitImpl> OnRefreshed { get; set; } = new();

    public ActionsContainer OnVoidRefreshed { get; set; } = new();

    public ItemProfitConfig Config { get; }

    public string Id => Config.AnalyticsName;

    public float DefaultValue { get; }

    /// <summary>The additions as they count now.</summary>
    public FloatValuesList Values => _resultValues;

    public ExtController<ProfitExt> Exts { get; }

    /// <summary>The additions as the interface shows those of clothes.</summary>
    public UpgradableItemProfitInfo ProfitInfo { get; }

    public float AdditionalValue => _resultValues.Sum;

    public float Value => DefaultValue + AdditionalValue;

    /// <summary>The value without additions that end by themselves.</summary>
    public float LastingValue => Value - _passingKeys.Sum(_resultValues.GetValue);

    /// <summary>What each kind of feature adds now, those first that came first.</summary>
    public IEnumerable<(string Group, float Added)> Groups =>
        _groups.Select(group => (group.Key, ValueForIds(group.Value)));

    /// <summary>The value as a share from 0 to 1.</summary>
    public float Value01 => Math.Clamp(Value, 0, 1);

    /// <summary>What clothes of one set add.</summary>
    public float KitValue => _resultValues.GetValue(KitKey);

    public string AdditionalValueUi => Config.ValueConvert.GetUiValue(AdditionalValue);

    /// <summary>Tries the player's luck, with the value as the chance.</summary>
    public bool ChanceCheck => Value >= 1 || Chance.Value < Value;

    public void Initialize() => Exts.Initialize();

    public void Dispose() => Exts.Dispose();

    /// <summary>Adds so much, in place of what the key has added before.</summary>
    /// <param name="groupId">The kind of feature, by which the keys can be found again.</param>
    public void WriteValue(string key, string groupId, float value)
    {
        var keys = _groups.ExtractValue(groupId);
        if (!keys.Contains(key)) keys.Add(key);
        _resultValues.SetValue(key, value);
        _sourceValues.SetValue(key, value);
    }

    /// <summary>Adds something that ends by itself.</summary>
    public void WritePassingValue(string key, string groupId, float value)
    {
        _passingKeys.Add(key);
        WriteValue(key, groupId, value);
    }

    public void RemoveValue(string key, string groupId)
    {
        if (_groups.TryGetValue(groupId, out var keys)) keys.Remove(key);
        _resultValues.RemoveValue(key);
        _sourceValues.RemoveValue(key);
    }

    /// <summary>Adds what a worn piece of clothing brings.</summary>
    public void Apply(SkinSlot slot)
    {
        var value = 0f;
        slot.SkinInfo?.GetProfitInfo(Config, slot.Level, out value);
        WriteValue(slot.Key, SkinsKey, value);
    }

    public void ApplyKitValue(float value) => WriteValue(KitKey, SkinsKey, value);

    public bool TryGetValue(string key, out float value) => _resultValues.TryGetValue(key, out value);

    public bool TryGetGroup(string groupId, out IReadOnlyList<string> keys)
    {
        keys = _groups.TryGetValue(groupId, out var found) ? found : [];
        return keys.Count > 0;
    }

    public float ValueForIds(IReadOnlyList<string> keys)
    {
        var sum = 0f;
        foreach (var key in keys) sum += _resultValues.GetValue(key);
        return sum;
    }

    /// <summary>Does nothing, since a channel keeps no rewards.</summary>
    public void CollectWithoutUpdateBalance(CommonRewardEntity reward, ResourceChangeInfo changeInfo) { }

    public void SwitchHandlerRefresh(bool canRefresh, bool withRefresh)
    {
        _canRefresh = canRefresh;
        if (withRefresh) RefreshHandler();
    }

    public void RefreshHandler()
    {
        if (!_canRefresh) return;
        foreach (var ext in Exts.Exts) ext.RefreshValues(_sourceValues, _resultValues);
        OnRefreshed.Invoke(this);
        OnVoidRefreshed.Invoke();
    }

    private void SourceRefreshed()
    {
        _profitCurve.Replace(0, new CurveKey(0, AdditionalValue));
        RefreshHandler();
    }
}
