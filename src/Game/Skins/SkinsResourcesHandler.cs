using Farmstead.Configs;
using Farmstead.Economy;
using Farmstead.Outside;

namespace Farmstead.Skins;

/// <summary>Keeps what the player has of one kind of clothing. Exactly one piece is worn; there may be several alike.</summary>
public abstract class SkinsResourcesHandler<TSelf, TData> : ResourceHandler<TSelf, TData>, ISkinHandler
    where TSelf : SkinsResourcesHandler<TSelf, TData>, new()
    where TData : SkinExtendData, new()
{
    private const string UntrackedPurpose = "untracked";

    private static readonly ResourceChangeInfo DefaultSkinChangeInfo = new("default", UntrackedPurpose, "free");

    private readonly Dictionary<string, ISkinReward> _availableSkins = [];
    private readonly Dictionary<TData, SkinRewardEntity> _skinEntities = new(ReferenceEqualityComparer.Instance);
    private readonly Dictionary<string, TData> _lockedSkinData = [];
    private readonly Dictionary<string, object> _analyticsParams = [];
    private SkinsResourcesSaveData<TData> _saveData = null!;

    public event Action<SkinRewardEntity>? OnDisuseSkin;

    public event Action<SkinRewardEntity>? OnChangeUsedSkin;

    public event Action<SkinRewardEntity>? OnAddNewSkin;

    public event Action<SkinRewardEntity>? OnRemoveSkin;

    public SkinsResourcesConfig Config { get; private set; } = null!;

    public virtual string SkinType => _availableSkins.Values.FirstOrDefault()?.SkinType ?? "";

    public IReadOnlyDictionary<string, ISkinReward> AvailableSkinsRewards => _availableSkins;

    public SkinRewardEntity? DefaultSkinEntity { get; private set; }

    public SkinRewardEntity? UsedSkinEntity => GetEntityForId(_saveData.UsedSkin, _saveData.UsedSkinIndex) ?? DefaultSkinEntity;

    /// <summary>There can be several alike.</summary>
    public virtual bool CanCollectDuplicate => false;

    /// <summary>A part of the config's name.</summary>
    public abstract string Prefix { get; }

    protected abstract SkinsResourcesSaveData<TData> SaveDataImpl { get; }

    private Dictionary<string, List<TData>> Purchased => _saveData.PurchasedSkinsData;

    public override void Initialize()
    {
        Config = GameConfigsProvider.Instance.GetOwnConfig<SkinsResourcesConfig>(Prefix);
        foreach (var skin in Config.AvailableSkins.OfType<ISkinReward>()) _availableSkins.Add(skin.Id, skin);
        _saveData = SaveDataImpl;
        // What is no longer in the game cannot be worn.
        foreach (var id in Purchased.Keys.Except(_availableSkins.Keys).ToArray()) Purchased.Remove(id);
        foreach (var (id, pieces) in Purchased) FixIndexes(id, pieces);
        GiveDefaultSkins();
        base.Initialize();
    }

    public void AddSkin(SkinRewardEntity entity, ResourceChangeInfo changeInfo) => AddResource((TData)entity.SaveData, changeInfo);

    public void RemoveSkin(SkinRewardEntity entity, ResourceChangeInfo changeInfo) =>
        RemoveResource((TData)entity.SaveData, changeInfo);

    public bool HasResource(ISkinReward reward) => Purchased.ContainsKey(reward.Id);

    public SkinRewardEntity? GetEntityForId(string id, int index)
    {
        if (!_availableSkins.TryGetValue(id, out var reward)) return null;
        if (index >= 0 && Purchased.TryGetValue(id, out var pieces) && index < pieces.Count) return EntityFor(pieces[index], reward);
        if (!_lockedSkinData.TryGetValue(id, out var locked)) _lockedSkinData[id] = locked = new TData { Index = -1 };
        return EntityFor(locked, reward);
    }

    public void Use(string skinId, int index)
    {
        if (skinId == _saveData.UsedSkin && index == _saveData.UsedSkinIndex) return;
        var old = UsedSkinEntity;
        if (old is not null) OnDisuseSkin?.Invoke(old);
        (_saveData.UsedSkin, _saveData.UsedSkinIndex) = (skinId, index);
        if (UsedSkinEntity is not { } worn) return;
        RefreshSkinState(worn);
        if (old is not null) RefreshSkinState(old);
        Report("skin_change", worn);
        OnChangeUsedSkin?.Invoke(worn);
    }

    protected override void AddResourceImpl(TData addData, ResourceChangeInfo changeInfo)
    {
        var entity = _skinEntities[addData];
        if (!Purchased.TryGetValue(entity.Id, out var pieces)) Purchased[entity.Id] = pieces = [];
        if (pieces.Count > 0 && !CanCollectDuplicate) return;
        addData.Index = pieces.Count;
        pieces.Add(addData);
        _lockedSkinData.Remove(entity.Id);
        RefreshSkinState(entity);
        if (entity.Reward.IsDefault) return;
        addData.IsNewSkin.Value = true;
        Report("skin_unlock", entity, string.IsNullOrEmpty(changeInfo.Purpose) ? UntrackedPurpose : changeInfo.Purpose);
        OnAddNewSkin?.Invoke(entity);
    }

    protected override void RemoveResourceImpl(TData removeData, ResourceChangeInfo changeInfo)
    {
        // Whoever takes away a kind rather than a piece means the newest one.
        var entity = _skinEntities[removeData];
        if (!Purchased.TryGetValue(entity.Id, out var pieces)) return;
        var removed = removeData.Index < 0 ? pieces[^1] : removeData;
        var wasWorn = _saveData.UsedSkin == entity.Id && _saveData.UsedSkinIndex == removed.Index;
        pieces.Remove(removed);
        if (pieces.Count == 0) Purchased.Remove(entity.Id);
        else FixIndexes(entity.Id, pieces);
        if (wasWorn && DefaultSkinEntity is { } first) Use(first.Id, first.Index);
        if (_skinEntities.Remove(removed, out var gone)) gone.CurrentSkinState.Value = SkinState.Locked;
        OnRemoveSkin?.Invoke(entity);
    }

    protected override void SetResourceImpl(TData setData, ResourceChangeInfo changeInfo) =>
        Use(_skinEntities[setData].Id, setData.Index);

    /// <summary>Adds to a new entity what its kind needs.</summary>
    protected virtual void SkinEntityCreateImpl(SkinRewardEntity entity) { }

    private void GiveDefaultSkins()
    {
        foreach (var skin in _availableSkins.Values) skin.IsDefault = false;
        foreach (var skin in Config.DefaultSkins.OfType<ISkinReward>())
        {
            skin.IsDefault = true;
            if (!HasResource(skin)) GetEntityForId(skin.Id, -1)!.Collect(DefaultSkinChangeInfo);
            DefaultSkinEntity ??= GetEntityForId(skin.Id, 0);
        }
        if (DefaultSkinEntity is { } first && !Purchased.ContainsKey(_saveData.UsedSkin)) Use(first.Id, first.Index);
    }

    private SkinRewardEntity EntityFor(TData data, ISkinReward reward)
    {
        if (_skinEntities.TryGetValue(data, out var entity)) return entity;
        _skinEntities[data] = entity = new SkinRewardEntity(reward, data, this);
        SkinEntityCreateImpl(entity);
        RefreshSkinState(entity);
        return entity;
    }

    private void RefreshSkinState(SkinRewardEntity entity) => entity.CurrentSkinState.Value =
        !Purchased.ContainsKey(entity.Id) ? SkinState.Locked
        : _saveData.UsedSkin == entity.Id && _saveData.UsedSkinIndex == entity.Index ? SkinState.Used
        : SkinState.Unlocked;

    /// <summary>Lets the pieces count on without a gap; the worn one stays the worn one.</summary>
    private void FixIndexes(string id, List<TData> pieces)
    {
        for (var i = 0; i < pieces.Count; i++)
        {
            if (_saveData.UsedSkin == id && _saveData.UsedSkinIndex == pieces[i].Index) _saveData.UsedSkinIndex = i;
            pieces[i].Index = i;
        }
    }

    private void Report(string eventName, SkinRewardEntity entity, string? unlockType = null)
    {
        _analyticsParams.Clear();
        entity.FillAnalytics(_analyticsParams);
        if (unlockType is not null) _analyticsParams["unlock_type"] = unlockType;
        AnalyticsManager.SendWhenActiveEvent(eventName, new Dictionary<string, object>(_analyticsParams), AnalyticsType.CustomEvents, false);
    }
}
