/*
 * Carries figures from their pool into the group and back. CreateCharacter takes one, lets
 * listeners, extensions and the subclass prepare it in a fixed order, and lists it; a kill or the
 * end of the group disposes it and returns it to its pool. One index means the same figure in
 * _characters and _impls, so whatever changes one list must change the other alike. Parameters
 * reach the listed figures whenever they change, and a newcomer once it has joined.
 */
using System.Diagnostics.CodeAnalysis;
using Farmstead.Core;
using Farmstead.Levels;

namespace Farmstead.Cafe;

/// <summary>Holds figures of one kind: takes them from their pools, refreshes them, and gives them back.</summary>
public abstract class SpecificCharactersContainer<T> : LevelCharactersContainer, ISpecificContainer, ISelfChecking where T : CharacterImpl
{
    /// <summary>Extensions that adjust each newcomer.</summary>
    [Authored] private List<CharactersContainerExt> _commonSpawnExts = [];

    /// <summary>The name under which the figures are saved; without a name none are.</summary>
    [Authored] private string _id = "";

    /// <summary>The group's name in the statistics.</summary>
    [Authored] public string AnalyticsId { get; private set; } = "";

    /// <summary>Whether the figures are saved.</summary>
    [Authored] private bool _canSave = true;

    private readonly List<Character> _characters = [];

    // For each figure the part that makes it a guest or one of the staff; none where it is of another kind.
    private readonly List<T?> _impls = [];
    /// <summary>
    /// Kept so that later newcomers get them too, and so that DisposeImpl can unsubscribe from
    /// each.
    /// </summary>
    private readonly List<ICharacterParameter> _parameters = [];

    public SpeedCharacterParameter SpeedParameter { get; private set; } = null!;

    public override int Count => _characters.Count;

    public override IEnumerable<LevelCharactersContainer> AllContainers => [this];

    public override IEnumerable<Character> CharactersEnumerable => _characters;

    public IReadOnlyList<CharactersContainerExt> CommonSpawnExts => _commonSpawnExts;

    protected string SaveId => _id;

    /// <summary>
    /// These are created, initialized and disposed with the group. Extensions of other spawn data,
    /// passed in through ContainerCreateInfo, get only the calls about their figure.
    /// </summary>
    private IEnumerable<CharactersContainerExt> OwnExts => ExtsFor(DefaultSpawnData);

    /// <summary>Whether there is room for one more.</summary>
    public virtual bool CanSpawn => true;

    public abstract ContainerSpawnData? DefaultSpawnData { get; }

    /// <summary>How fast the figures walk, in units of the level a second, before upgrades.</summary>
    protected abstract float DefaultSpeed { get; }

    public override Character this[int index] => _characters[index];

    public E? GetExt<E>() where E : class => _commonSpawnExts.GetTElement<E>();

    public bool TryGetExt<E>([NotNullWhen(true)] out E? ext) where E : class => _commonSpawnExts.TryGetTElement(out ext);

    public override bool TryGetFreeContainer<C>([NotNullWhen(true)] out C? container) where C : class =>
        (container = CanSpawn ? this as C : null) is not null;

    /// <summary>
    /// Looks up the skins of the common extensions in the rig of the prefab's first skeleton.
    /// Without a prefab, skeleton or rig there is nothing to compare with, and no mistake is
    /// reported.
    /// </summary>
    public virtual IEnumerable<string> FindMistakes()
    {
        if (DefaultSpawnData?.SpawnPrefab?.Object.GetBelow<Skeleton>() is not [{ Rig: { } rig }, ..]) return [];
        return _commonSpawnExts.OfType<SkinCharacterContainerExt>().SelectMany(static ext => ext.Skins).SelectMany(rig.FindUnknownSkins);
    }

    public override IEnumerable<C> ContainersEnumerable<C>() => this is C container ? [container] : [];

    /// <summary>
    /// Adds to the list without clearing it, so that several groups can fill the same one; a caller
    /// who reuses a list clears it first. Figures without a matching part are passed over.
    /// </summary>
    public override void GetImpls<I>(List<I> found)
    {
        for (var i = 0; i < _impls.Count; i++)
            if (_impls[i] is I impl) found.Add(impl);
    }

    public override I? FindImpl<I>(Predicate<I> match) where I : class
    {
        for (var i = 0; i < _impls.Count; i++)
            if (_impls[i] is I impl && match(impl)) return impl;
        return null;
    }

    /// <summary>
    /// The new index counts after the figure has been taken out: in A, B, C, moving A to 2 gives B,
    /// C, A. The figure must be in the group, or the index is -1 and the lookup throws.
    /// </summary>
    public void ChangeIndex(int newIndex, Character character)
    {
        var index = _characters.IndexOf(character);
        var impl = _impls[index];
        _characters.RemoveAt(index);
        _impls.RemoveAt(index);
        _characters.Insert(newIndex, character);
        _impls.Insert(newIndex, impl);
    }

    public override Character? CreateCharacter(ContainerCreateInfo info)
    {
        var spawnData = info.SpawnData ?? DefaultSpawnData!;
        // An empty-handed pool ends the call before any event, so listeners never hear of a figure
        // that did not come.
        if (Take(spawnData, info) is not { } character) return null;
        character.Container = this;
        character.SpawnData = spawnData;
        character.Transform.Position = info.Position;
        // Pooled figures are used again, so each subscription made here is paired with the removal
        // in DisposeCharacter; otherwise one kill would be handled several times.
        character.OnKilled += OnKilled;
        character.TryCreate();

        // Listeners come before the extensions and before Initialize. CookZone uses this moment to
        // hand cooks their zone and guests their stations, which PostInitializeCharacter may
        // already need.
        OnPreInitCharacter.Invoke(character);
        foreach (var ext in ExtsFor(spawnData)) ext.CharacterPreInit(this, character);
        var impl = character.Impl as T;
        // From here until the figure is listed, _impls is one longer than _characters: GetImpls
        // and FindImpl already find the newcomer, while Count and the indexer do not.
        _impls.Add(impl);
        InitializeCharacterWithImpl(character, impl);
        character.Initialize(Level);
        info.InitializeCallback?.Invoke(character);

        PostInitializeCharacter(character, impl);
        foreach (var ext in ExtsFor(spawnData)) ext.CharacterPostInit(this, character);
        OnPostInitCharacter.Invoke(character);

        _characters.Add(character);
        foreach (var ext in ExtsFor(spawnData)) ext.CharacterInserted(this, character);
        OnSpawnCharacter.Invoke(character);
        OnCountChanged.Invoke();

        // ApplyParameter reaches only listed figures, so the newcomer gets all current values
        // here. Spawn listeners have run by then and still see it without them.
        foreach (var parameter in _parameters) parameter.Apply(character);
        foreach (var ext in ExtsFor(spawnData)) ext.CharacterFinishCreate(this, character);
        return character;
    }

    public void AddParameter(ICharacterParameter parameter)
    {
        parameter.OnChanged += ApplyParameter;
        _parameters.Add(parameter);
        ApplyParameter(parameter);
    }

    /// <summary>
    /// Stops later changes only; what the parameter has already done to the figures stays.
    /// </summary>
    public void RemoveParameter(ICharacterParameter parameter)
    {
        parameter.OnChanged -= ApplyParameter;
        _parameters.Remove(parameter);
    }

    /// <summary>The game never calls this: of people, it only saves whose parcels lie unopened.</summary>
    public sealed override void TrySave()
    {
        if (_id.Length > 0 && _canSave) FillSaveDataImpl(Level.SaveData.StateSave, _id);
    }

    public sealed override void TryLoadSave()
    {
        if (_canSave) TryLoadSaveImpl(Level.SaveData.StateSave, _id);
    }

    protected internal override void AddSpeedImpl(string key, float value)
    {
        // Calls with the same key build on each other: the booster starts at 1, so 2 and then 1.5
        // leave it at 3. Multiplying by the inverse takes a boost back.
        SpeedParameter.Value.SetValue(key, SpeedParameter.Value.GetValue(key) * value);
        SpeedParameter.Refresh();
    }

    protected override void CreateImpl()
    {
        base.CreateImpl();
        SpeedParameter = new SpeedCharacterParameter(new FloatValuesList());
        // The speed parameter exists by now, so extensions can reach it through the container. The
        // booster and default values are set afterwards and replace anything stored under those
        // two keys.
        foreach (var ext in OwnExts) ext.Create(this);
        SpeedParameter.Value.SetValue(SpeedCharacterParameter.BoosterKey, 1);
        SpeedParameter.Value.SetValue(SpeedCharacterParameter.DefaultKey, DefaultSpeed);
        AddParameter(SpeedParameter);
    }

    protected override void InitializeImpl()
    {
        foreach (var ext in OwnExts) ext.Initialize();
    }

    protected override void DisposeImpl()
    {
        for (var i = 0; i < _characters.Count; i++)
        {
            DisposeCharacter(_characters[i], _impls[i]);
            Return(_characters[i]);
        }
        // Cleared only after the loop, so listeners still find each leaving figure in the list, as
        // after a kill. OnCountChanged is not raised here.
        _characters.Clear();
        foreach (var parameter in _parameters) parameter.OnChanged -= ApplyParameter;
        _parameters.Clear();
        foreach (var ext in OwnExts) ext.Dispose();
        _impls.Clear();
    }

    protected override void RefreshImpl(float deltaTime)
    {
        // Say B is refreshed in A, B, C. If B leaves, i stays 1, where C now stands; if A leaves,
        // B is found at 0 and i becomes 1, again C.
        for (var i = 0; i < _characters.Count;)
        {
            var character = _characters[i];
            character.Refresh(deltaTime);
            // Figures come and go meanwhile. When one has left, the next has moved up and must not be skipped.
            if (_characters.IndexOf(character) is >= 0 and var index) i = index + 1;
        }
        for (var i = 0; i < _commonSpawnExts.Count; i++) _commonSpawnExts[i].Update(deltaTime);
    }

    /// <summary>Called when a figure has just been taken from its pool.</summary>
    protected virtual void InitializeCharacterWithImpl(Character character, T? impl) { }

    /// <summary>Called when a figure lives, but is not in the list yet.</summary>
    protected virtual void PostInitializeCharacter(Character character, T? impl) { }

    protected virtual void DisposeCharacterWithImpl(Character character, T? impl) { }

    protected virtual void TryLoadSaveImpl(LevelStateSave save, string id) { }

    protected virtual void FillSaveDataImpl(LevelStateSave save, string id) { }

    private IEnumerable<CharactersContainerExt> ExtsFor(ContainerSpawnData? spawnData) =>
        _commonSpawnExts.Concat(spawnData?.SpawnExts ?? []);

    private Character? Take(ContainerSpawnData spawnData, in ContainerCreateInfo info)
    {
        var template = spawnData.SpawnPrefab
            ?? throw new InvalidOperationException($"{Object.Path} does not know who is to come: it needs a \"spawnPrefab\".");
        var character = info.Root is null
            ? OptimizedPoolUtils.GetFromOptimizedPool(template, OptimizedPoolTargetType.Default)
            : PoolUtils.GetFromPool(template, info.Root);
        // Remembered on the figure because Return must give it back to the kind of pool it came
        // from.
        if (character is not null) character.PoolType = info.Root is null ? PoolType.Optimized : PoolType.Default;
        return character;
    }

    private static void Return(Character character) => PoolUtils.ReturnObject(character, character.PoolType);

    private void OnKilled(Character character)
    {
        DisposeCharacter(character, _impls[_characters.IndexOf(character)]);
        // The figure's place is looked up only now: whoever heard that the figure leaves may have let others come.
        var index = _characters.IndexOf(character);
        _characters.RemoveAt(index);
        _impls.RemoveAt(index);
        Return(character);
        // Raised last, when both lists are shorter, so that listeners read the new count.
        OnCountChanged.Invoke();
    }

    private void DisposeCharacter(Character character, T? impl)
    {
        // Unsubscribed first, so a kill signalled while the figure is being disposed does not
        // start the removal again.
        character.OnKilled -= OnKilled;
        OnDisposeCharacter.Invoke(character);
        DisposeCharacterWithImpl(character, impl);
        character.Dispose();
        OnDeSpawnCharacter.Invoke(character);
    }

    private void ApplyParameter(ICharacterParameter parameter)
    {
        for (var i = 0; i < _characters.Count; i++) parameter.Apply(_characters[i]);
    }
}
