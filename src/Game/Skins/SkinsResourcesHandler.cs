/*
 * Joins three things for one kind of clothing: the rewards from the config, the saved pieces in a
 * list per reward id, and one live entity per piece of save data. Initialize fills them in that
 * order and makes sure of the default pieces before extensions are made. A piece is named by id
 * and index, where the index is its position in the list and a negative one stands for a locked
 * piece. Adding and removing go through AddResourceImpl and RemoveResourceImpl, which keep lists,
 * indexes and entities in step. Use and removal both end in Wear when the worn piece changes.
 */
using Farmstead.Configs;
using Farmstead.Core;
using Farmstead.Money;
using Farmstead.Outside;
using Farmstead.Rewards;
using PurchaseType = Farmstead.Outside.AnalyticsKeys.PurchaseType;
using Keys = Farmstead.Outside.AnalyticsKeys.Skins;

namespace Farmstead.Skins;

/// <summary>Keeps what the player has of one kind of clothing. Exactly one piece is worn; there may be several alike.</summary>
public abstract class SkinsResourcesHandler<TSelf, TData> : ResourceHandler<TSelf, TData>, ISkinHandler
    where TSelf : SkinsResourcesHandler<TSelf, TData>, new()
    where TData : SkinExtendData, new()
{
    private const string UntrackedPurpose = PurchaseType.Untracked;

    protected static readonly ResourceChangeInfo DebugSkinChangeInfo = new("debug");
    private static readonly ResourceChangeInfo DefaultSkinChangeInfo =
        ResourceChangeInfo.Free(Keys.UnlockSkinTypes.Default, UntrackedPurpose);

    /// <summary>
    /// Rewards by id, filled once in Initialize. Two rewards with the same id in the config make
    /// Add throw there.
    /// </summary>
    private readonly Dictionary<string, ISkinReward> _availableSkins = [];
    /// <summary>
    /// Compared by reference, because Index and other save values change while the data is a key
    /// here, and pieces alike may hold the same values.
    /// </summary>
    private readonly Dictionary<TData, SkinRewardEntity> _skinEntities = new(ReferenceEqualityComparer.Instance);
    /// <summary>
    /// One stand-by data object per id with Index -1, made on demand by GetEntityForId. When the
    /// piece is collected, this very object moves into the saved list and leaves this dictionary.
    /// </summary>
    private readonly Dictionary<string, TData> _lockedSkinData = [];
    private SkinsResourcesSaveData<TData> _saveData = null!;

    /// <summary>Raised when another piece is about to be worn.</summary>
    public event Action? OnPreChangeUsedSkin;

    /// <summary>Raised when the player has chosen what is worn already.</summary>
    public event Action<SkinRewardEntity>? OnTrySelectUsedSkin;

    /// <summary>
    /// Raised by Wear while the save data still names the old choice. If the old piece was just
    /// removed, its Index is already -1.
    /// </summary>
    public event Action<SkinRewardEntity>? OnDisuseSkin;

    /// <summary>
    /// Raised last in Wear, when the save data and the states of both pieces are up to date.
    /// </summary>
    public event Action<SkinRewardEntity>? OnChangeUsedSkin;

    public event Action<SkinRewardEntity>? OnAddNewSkin;

    /// <summary>
    /// Raised after the piece has left the list but before its entity is disposed, so listeners can
    /// still read it.
    /// </summary>
    public event Action<SkinRewardEntity>? OnRemoveSkin;

    /// <summary>
    /// Raised by each call of SetNew, even if no such piece is found, and when a piece still marked
    /// as new is removed.
    /// </summary>
    public event Action? OnChangeAnyNew;

    public SkinsResourcesConfig Config { get; private set; } = null!;

    public virtual string SkinType => _availableSkins.Values.FirstOrDefault()?.SkinType ?? "";

    public string MarketingName =>
        Config.MarketingName.Length > 0
            ? Config.MarketingName
            : typeof(TSelf).Name.Replace(HandlerKey, "", StringComparison.Ordinal);

    public IReadOnlyDictionary<string, ISkinReward> AvailableSkinsRewards => _availableSkins;

    /// <summary>
    /// Built afresh on each call with new lists, so a caller may remove pieces while walking
    /// through the result. Reading it can create entities that were not needed before.
    /// </summary>
    public IReadOnlyDictionary<string, List<SkinRewardEntity>> PurchasedSkinEntities =>
        Purchased.ToDictionary(static p => p.Key, p => EntitiesFor(p.Value, _availableSkins[p.Key]));

    public IReadOnlyList<RewardSO> NotPurchasedSkins => Config.AvailableSkins.FindAll(static skin => skin.CanCollect);

    /// <summary>
    /// The first default reward in the config, at index 0. It is the locked entity if the player
    /// has no such piece, and null if the config has no default or its id is not available.
    /// </summary>
    public SkinRewardEntity? DefaultSkinEntity =>
        Config.DefaultSkins.OfType<ISkinReward>().FirstOrDefault() is { } skin ? GetEntityForId(skin.Id, 0) : null;

    /// <summary>
    /// Falls back to the default only for an id that is not available. For a known id without a
    /// piece at that index, GetEntityForId gives the locked entity instead of null.
    /// </summary>
    public SkinRewardEntity? UsedSkinEntity => GetEntityForId(_saveData.UsedSkin, _saveData.UsedSkinIndex) ?? DefaultSkinEntity;

    public bool HasAnyNewSkin => Purchased.Values.Any(static pieces => pieces.Exists(static piece => piece.IsNewSkin.Value));

    public ProgressHandlerSaveData ProgressSaveData => _saveData.ProgressSave;

    public ExtController<SkinHandlerExt> Exts { get; private set; } = null!;

    /// <summary>Whether there can be several pieces alike.</summary>
    public virtual bool CanCollectDuplicate => false;

    /// <summary>A part of the name of its config.</summary>
    public abstract string Prefix { get; }

    protected abstract SkinsResourcesSaveData<TData> SaveDataImpl { get; }

    private Dictionary<string, List<TData>> Purchased => _saveData.PurchasedSkinsData;

    /// <summary>
    /// The order matters: save data needs the available rewards, and the default check needs the
    /// save data. Exts is still unset while the defaults are collected, so nothing that runs then
    /// may use it.
    /// </summary>
    public override void Initialize()
    {
        Config = GameConfigsProvider.Instance.GetOwnConfig<SkinsResourcesConfig>(Prefix);
        foreach (var skin in Config.AvailableSkins.OfType<ISkinReward>()) _availableSkins.Add(skin.Id, skin);
        InitializeSaveData();
        CheckDefaultPurchased();
        Exts = ExtController.Of<SkinHandlerExt, ISkinHandler>(this);
        foreach (var ext in Config.ConfigExts)
            if (ext is ICreateHandlerExt creator) Exts.AddExt(creator.CreateExt);
        Exts.Create();
        base.Initialize();
    }

    public void AddSkin(SkinRewardEntity entity, ResourceChangeInfo changeInfo) =>
        AddResource((TData)entity.SaveData, changeInfo);

    public void RemoveSkin(SkinRewardEntity entity, ResourceChangeInfo changeInfo) =>
        RemoveResource((TData)entity.SaveData, changeInfo);

    public bool HasResource(SkinRewardEntity entity) => PieceFor(entity.Id, entity.Index) is not null;

    public bool HasResource(ISkinReward reward) => Purchased.ContainsKey(reward.Id);

    public IReadOnlyList<SkinRewardEntity> PiecesOf(string id) =>
        Purchased.TryGetValue(id, out var pieces) ? EntitiesFor(pieces, _availableSkins[id]) : [];

    /// <summary>
    /// Gives null only for an id that is not available. An index without a piece, such as -1, or 2
    /// when there are two pieces, leads to the locked entity shared by that id.
    /// </summary>
    public SkinRewardEntity? GetEntityForId(string id, int index)
    {
        if (!_availableSkins.TryGetValue(id, out var reward)) return null;
        if (PieceFor(id, index) is { } piece) return EntityForData(piece, reward);
        if (!_lockedSkinData.TryGetValue(id, out var locked)) _lockedSkinData[id] = locked = new TData { Index = -1 };
        return EntityForData(locked, reward);
    }

    public bool IsNewSkin(string skinId, int index) => PieceFor(skinId, index)?.IsNewSkin.Value == true;

    public void SetNew(string skinId, int index, bool value)
    {
        if (PieceFor(skinId, index) is { } piece) piece.IsNewSkin.Value = value;
        OnChangeAnyNew?.Invoke();
    }

    /// <summary>
    /// Throws for a piece the player does not have. Choosing the worn piece again raises only
    /// OnTrySelectUsedSkin and changes nothing.
    /// </summary>
    public void Use(string skinId, int index)
    {
        if (PieceFor(skinId, index) is null)
            throw new InvalidOperationException(
                $"\"{skinId}\" {index} cannot be worn: the player does not have it. Collect it first.");
        var chosen = GetEntityForId(skinId, index)!;
        if (skinId == _saveData.UsedSkin && index == _saveData.UsedSkinIndex) OnTrySelectUsedSkin?.Invoke(chosen);
        else Wear(chosen, UsedSkinEntity);
    }

    public void UseDefault() => DefaultSkinEntity?.Use();

    public void UnlockAll() => GiveEach(_availableSkins.Values.Where(skin => !HasResource(skin)));

    public void AddAll() => GiveEach(_availableSkins.Values);

    public virtual void ReturnSkinsToDefault()
    {
        foreach (var piece in PurchasedSkinEntities.Values.SelectMany(static alike => alike))
            piece.UnCollect(DebugSkinChangeInfo);
    }

    protected override void PostInitialize() => Exts.Initialize();

    protected override void DestroyImpl() => Exts.Dispose();

    /// <summary>
    /// The data must already have an entity, since this lookup throws for unknown data.
    /// </summary>
    protected override void SetResourceImpl(TData setData, ResourceChangeInfo changeInfo) =>
        Use(EntityForData(setData).Id, setData.Index);

    /// <summary>Adds the extension that only this kind needs to a new piece.</summary>
    protected virtual void SkinEntityCreateImpl(SkinRewardEntity entity) { }

    /// <summary>The entity of a piece, the same one each time.</summary>
    protected SkinRewardEntity EntityForData(TData data) => _skinEntities[data];

    /// <summary>
    /// The given data serves only to find the id. What is stored is the locked data of that id, so
    /// passing an owned piece adds another one instead of listing the same object twice.
    /// </summary>
    protected override void AddResourceImpl(TData addData, ResourceChangeInfo changeInfo)
    {
        var id = EntityForData(addData).Id;
        var pieces = Purchased.ExtractValue(id);
        if (pieces.Count > 0 && !CanCollectDuplicate)
        {
            FailCollectDuplicate(GetEntityForId(id, 0)!, changeInfo);
            return;
        }
        // What the player already has stays as it is: they get a second piece like it.
        var entity = GetEntityForId(id, -1)!;
        // The new piece goes to the end: with two alike at 0 and 1 it gets index 2. The index must
        // be set before the state is refreshed, or the piece would stay locked.
        entity.SaveData.Index = pieces.Count;
        pieces.Add((TData)entity.SaveData);
        // The next request for a locked piece of this id must make new data, or one object would
        // be both owned and locked.
        _lockedSkinData.Remove(id);
        RefreshSkinState(entity);
        if (!entity.Reward.IsDefault) ShowAsNew(entity, changeInfo);
    }

    /// <summary>
    /// Does nothing if the player has no piece of this id. Otherwise the piece leaves the list
    /// first, then a replacement is chosen, and the entity is disposed last.
    /// </summary>
    protected override void RemoveResourceImpl(TData removeData, ResourceChangeInfo changeInfo)
    {
        var id = EntityForData(removeData).Id;
        if (!Purchased.TryGetValue(id, out var pieces)) return;
        // Whoever takes a piece away may name only its kind: then the newest one goes.
        var removed = removeData.Index < 0 ? pieces[^1] : removeData;
        var entity = EntityForData(removed, _availableSkins[id]);
        // The last default piece stays: there must be something to wear.
        if (entity.Reward.IsDefault && pieces.Count == 1) return;

        // Read before the list and the indexes change, because the refreshed state below no longer
        // tells whether this piece was worn.
        var isWorn = entity.IsUsed;
        pieces.Remove(removed);
        if (pieces.Count == 0) Purchased.Remove(id);
        else FixIndexes(id, pieces);
        _skinEntities.Remove(removed);
        // With -1 the next refresh makes the removed piece locked, whether Wear does it or the
        // branch below.
        removed.Index = -1;
        // The indexes are already closed up here, so the replacement is looked up by its new
        // place: with two left, LastSkin takes index 1. The removed entity is handed over as the
        // old one, because the save data can no longer find it.
        if (isWorn && FindReplacement(id, pieces.Count) is { } next) Wear(next, entity);
        else RefreshSkinState(entity);
        ApplyRemoveSkin(entity);
        entity.Dispose();
    }

    /// <summary>Called when the player gets one more of a piece of which there can only be one.</summary>
    protected virtual void FailCollectDuplicate(SkinRewardEntity entity, ResourceChangeInfo changeInfo) { }

    protected void ShowAsNew(SkinRewardEntity entity, ResourceChangeInfo changeInfo)
    {
        entity.SetNew(true);
        // A change without a purpose is reported as untracked.
        Report(
            Keys.UnlockEventName, entity,
            (Keys.UnlockTypeParam, string.IsNullOrEmpty(changeInfo.Purpose) ? UntrackedPurpose : changeInfo.Purpose));
        OnAddNewSkin?.Invoke(entity);
    }

    protected void ApplyRemoveSkin(SkinRewardEntity entity)
    {
        if (entity.IsNewSkin.Value) OnChangeAnyNew?.Invoke();
        OnRemoveSkin?.Invoke(entity);
    }

    /// <summary>What is worn in place of a piece that is gone.</summary>
    /// <param name="left">How many pieces like the removed one there still are.</param>
    private SkinRewardEntity? FindReplacement(string id, int left) => Config.UsedRemoveType switch
    {
        RemoveUsedSkinType.FirstSkin when left > 0 => GetEntityForId(id, 0),
        RemoveUsedSkinType.LastSkin when left > 0 => GetEntityForId(id, left - 1),
        _ => DefaultSkinEntity,
    };

    /// <summary>
    /// Relies on index and list position being equal, which FixIndexes restores after loading and
    /// removal. Negative or too large indexes give null, which callers read as not owned.
    /// </summary>
    private TData? PieceFor(string id, int index) =>
        index >= 0 && Purchased.TryGetValue(id, out var pieces) && index < pieces.Count ? pieces[index] : null;

    /// <summary>Reads what the player has, and puts right what an earlier version or a fault left behind.</summary>
    private void InitializeSaveData()
    {
        _saveData = SaveDataImpl;
        // Several rewards may share an old id, and ToDictionary would throw on that, so the first
        // one of each is taken.
        _saveData.TakeOverOldSkins(_availableSkins.Values.DistinctBy(static skin => skin.OldSkinId)
            .ToDictionary(static skin => skin.OldSkinId, static skin => skin.Id));
        _saveData.Sort(_availableSkins.ContainsKey);
        // Clothes of which no piece is left cannot be worn.
        foreach (var (id, pieces) in Purchased.ToArray())
            if (pieces.Count == 0) Purchased.Remove(id);
        // Changes only the pieces, not the dictionary, so this loop needs no copy, unlike the one
        // above that removes entries.
        foreach (var (id, pieces) in Purchased) FixIndexes(id, pieces);
    }

    private void CheckDefaultPurchased()
    {
        // Must be read before the loop below collects the defaults, after which the count says
        // nothing about a first start.
        var isFirstStart = Purchased.Count == 0;
        // Cleared on all rewards first, so that afterwards only those in the config's default list
        // carry the mark.
        foreach (var skin in _availableSkins.Values) skin.IsDefault = false;
        foreach (var skin in Config.DefaultSkins.OfType<ISkinReward>())
        {
            skin.IsDefault = true;
            if (!HasResource(skin)) GetEntityForId(skin.Id, -1)!.Collect(DefaultSkinChangeInfo);
        }
        if (DefaultSkinEntity is not { } first) return;
        // AddResourceImpl does not announce default pieces, so the first start is reported here,
        // for the first default only.
        if (isFirstStart) Report(Keys.UnlockEventName, first, (Keys.UnlockTypeParam, UntrackedPurpose));
        // Covers a save that names no worn piece, or one the player no longer has.
        if (PieceFor(_saveData.UsedSkin, _saveData.UsedSkinIndex) is null) first.Use();
    }

    private List<SkinRewardEntity> EntitiesFor(List<TData> pieces, ISkinReward reward) =>
        pieces.ConvertAll(piece => EntityForData(piece, reward));

    private SkinRewardEntity EntityForData(TData data, ISkinReward reward)
    {
        if (_skinEntities.TryGetValue(data, out var entity)) return entity;
        // Stored before the steps below, so that a lookup made during them finds this entity and
        // does not create a second one. Its state is set before it is initialized.
        _skinEntities[data] = entity = new SkinRewardEntity(reward, data, this);
        SkinEntityCreateImpl(entity);
        RefreshSkinState(entity);
        entity.Initialize();
        return entity;
    }

    /// <summary>
    /// The first two events run before the save data changes, so listeners can still see the old
    /// choice. Both states are refreshed only afterwards, since they are worked out from the save
    /// data; for a moment both pieces can count as used.
    /// </summary>
    private void Wear(SkinRewardEntity worn, SkinRewardEntity? old)
    {
        if (old is not null) OnDisuseSkin?.Invoke(old);
        OnPreChangeUsedSkin?.Invoke();
        (_saveData.UsedSkin, _saveData.UsedSkinIndex) = (worn.Id, worn.Index);
        RefreshSkinState(worn);
        if (old is not null) RefreshSkinState(old);
        Report(Keys.UseEventName, worn, (Keys.OpenedSkinsParam, OpenedSkinsAnalytics()));
        OnChangeUsedSkin?.Invoke(worn);
    }

    /// <summary>
    /// With id "hat" and index 1 saved as worn, "hat" 1 is Used, "hat" 0 is Unlocked, and index -1
    /// is Locked whatever is saved.
    /// </summary>
    private void RefreshSkinState(SkinRewardEntity entity) => entity.CurrentSkinState.Value =
        entity.Index < 0 ? SkinState.Locked
        : _saveData.UsedSkin == entity.Id && _saveData.UsedSkinIndex == entity.Index ? SkinState.Used
        : SkinState.Unlocked;

    /// <summary>Lets the indexes count on without a gap; the worn piece stays the worn one.</summary>
    private void FixIndexes(string id, List<TData> pieces)
    {
        for (var i = 0; i < pieces.Count; i++)
        {
            // The old index must be compared before it is overwritten. If piece 0 of three goes
            // while 2 is worn, the pieces left at 1 and 2 become 0 and 1, and the worn index
            // follows from 2 to 1.
            if (_saveData.UsedSkin == id && _saveData.UsedSkinIndex == pieces[i].Index) _saveData.UsedSkinIndex = i;
            pieces[i].Index = i;
        }
    }

    /// <summary>Lists all that the player has, and how many alike, for the statistics.</summary>
    private string OpenedSkinsAnalytics() => PurchasedSkinEntities.Values.SelectMany(static pieces => pieces)
        .CountBy(static piece => piece.Reward.ExtendAnalyticsName(piece))
        .ToJoinedString(static count => $"{count.Key}:{count.Value}", "/");

    private static void Report(string eventName, SkinRewardEntity entity, (string Name, string Value) detail)
    {
        var parameters = new Dictionary<string, object>();
        entity.FillAnalytics(parameters);
        // Written after the entity's own values, so the detail wins if both use the same name.
        parameters[detail.Name] = detail.Value;
        AnalyticsManager.SendWhenActiveEvent(eventName, parameters);
    }

    private void GiveEach(IEnumerable<ISkinReward> skins)
    {
        // The copy settles which rewards are meant before the first is collected; UnlockAll passes
        // a filter that depends on what the player has.
        foreach (var skin in skins.ToArray()) skin.LockedData.Collect(DebugSkinChangeInfo);
    }
}
