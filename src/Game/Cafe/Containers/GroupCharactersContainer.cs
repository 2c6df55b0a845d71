/*
 * Makes several groups answer as one LevelCharactersContainer: it holds no figures itself and asks
 * its members, which may be groups too. PreInitializeImpl fills the member list from the authored
 * one and passes the members' events on as its own; DisposeImpl empties it. Searches and listings
 * of figures go through Ordered, which applies the order of turns, while Count, the indexer and
 * AllContainers use the stored list.
 */
using System.Diagnostics.CodeAnalysis;
using Farmstead.Core;

namespace Farmstead.Cafe;

/// <summary>Several groups joined into one.</summary>
public sealed class GroupCharactersContainer : LevelCharactersContainer
{
    [Authored] private ContainerExtractType _containerExtractType;

    /// <summary>The groups at the start; others are added.</summary>
    [Authored(Own = true)] private ContainersList? _list;

    private readonly List<LevelCharactersContainer> _currentContainers = [];

    /// <summary>The order in which the groups have their turns.</summary>
    public enum ContainerExtractType
    {
        None = 0,

        /// <summary>The groups have their turns in an order that is drawn anew each time.</summary>
        Shuffle = 1,

        /// <summary>The last group comes first.</summary>
        OutOrder = 2,
    }

    public override int Count
    {
        get
        {
            var count = 0;
            foreach (var container in _currentContainers) count += container.Count;
            return count;
        }
    }

    public override IEnumerable<LevelCharactersContainer> AllContainers =>
        _currentContainers.SelectMany(static member => member.AllContainers).Prepend(this);

    public override IEnumerable<Character> CharactersEnumerable => Ordered().SelectMany(static c => c.CharactersEnumerable);

    /// <summary>
    /// Skips whole groups by their counts: with groups of 2 and 3, index 3 becomes 1 in the second
    /// group. Under Shuffle this need not match the order of CharactersEnumerable.
    /// </summary>
    public override Character this[int index]
    {
        get
        {
            foreach (var container in _currentContainers)
            {
                if (index < container.Count) return container[index];
                index -= container.Count;
            }
            throw new ArgumentOutOfRangeException(nameof(index), "Index out of bounds.");
        }
    }

    public void AddContainer(LevelCharactersContainer container) => _currentContainers.Add(container);

    public override bool TryGetFreeContainer<C>([NotNullWhen(true)] out C? container) where C : class
    {
        foreach (var member in Ordered())
            if (member.TryGetFreeContainer(out container)) return true;
        container = null;
        return false;
    }

    /// <summary>
    /// Before PreInitializeImpl has filled the member list, the authored list answers, in its
    /// authored order whatever the extract type.
    /// </summary>
    public override IEnumerable<C> ContainersEnumerable<C>()
    {
        // Whoever checks a level asks before it begins.
        var members = _currentContainers.Count == 0 && _list is not null ? _list.Containers : Ordered();
        return members.SelectMany(static c => c.ContainersEnumerable<C>());
    }

    public override void GetImpls<I>(List<I> found)
    {
        foreach (var container in Ordered()) container.GetImpls(found);
    }

    /// <summary>
    /// The first group with a match wins, so the order of turns decides whose staff
    /// CharactersContainerUtils.GetFreeEmployee goes on to compare.
    /// </summary>
    public override I? FindImpl<I>(Predicate<I> match) where I : class
    {
        foreach (var container in Ordered())
            if (container.FindImpl(match) is { } found) return found;
        return null;
    }

    /// <summary>
    /// A newcomer must be asked of a member, such as one from TryGetFreeContainer; here the request
    /// is only logged and yields null.
    /// </summary>
    public override Character? CreateCharacter(ContainerCreateInfo info)
    {
        Log.Error("GroupCharactersContainer create request!");
        return null;
    }

    protected internal override void AddSpeedImpl(string key, float value)
    {
        foreach (var container in _currentContainers)
        {
            container.AddSpeedImpl(key, value);
            // The members are reached through AddSpeedImpl, so their event is raised here; a
            // nested group does the same for its own members.
            container.OnSpeedAdded.Invoke(container);
        }
    }

    protected override void PreInitializeImpl()
    {
        if (_list is not null) _currentContainers.AddRange(_list.Containers);
        // Reversed once in place, so A, B, C is stored as C, B, A and Ordered need not treat this
        // case.
        if (_containerExtractType == ContainerExtractType.OutOrder) _currentContainers.Reverse();
        foreach (var container in _currentContainers)
        {
            this.Hear(container.OnSpawnCharacter, OnSpawnCharacter.Invoke);
            this.Hear(container.OnDeSpawnCharacter, OnDeSpawnCharacter.Invoke);
            this.Hear(container.OnPreInitCharacter, OnPreInitCharacter.Invoke);
            this.Hear(container.OnPostInitCharacter, OnPostInitCharacter.Invoke);
            this.Hear(container.OnDisposeCharacter, OnDisposeCharacter.Invoke);
            container.OnCountChanged += OnCountChanged.Invoke;
            this.AtEnd(() => container.OnCountChanged -= OnCountChanged.Invoke);
        }
    }

    /// <summary>
    /// Without this, another PreInitializeImpl would add the authored groups a second time.
    /// </summary>
    protected override void DisposeImpl() => _currentContainers.Clear();

    /// <summary>
    /// Except under Shuffle this is the stored list itself, which must not change while a caller
    /// walks through it. Under Shuffle two calls may give different orders.
    /// </summary>
    private List<LevelCharactersContainer> Ordered()
    {
        if (_containerExtractType != ContainerExtractType.Shuffle) return _currentContainers;
        // A caller may still be walking through the last list.
        List<LevelCharactersContainer> shuffled = [.. _currentContainers];
        ListUtills.Shuffle(shuffled);
        return shuffled;
    }
}

/// <summary>A list of groups that belong together.</summary>
public sealed class ContainersList : Component
{
    [Authored] private List<LevelCharactersContainer> _containers = [];

    public IReadOnlyList<LevelCharactersContainer> Containers => _containers;
}
