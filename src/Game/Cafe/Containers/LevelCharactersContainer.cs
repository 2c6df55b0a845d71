using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using Farmstead.Core;
using Farmstead.Levels;

namespace Farmstead.Cafe;

/// <summary>A group of figures in the level, such as guests or staff, or several such groups.</summary>
public abstract class LevelCharactersContainer : LevelControllerMB, ICharacterContainer
{
    /// <summary>Where newcomers appear; left out, at this object.</summary>
    [Authored] private List<Transform> _spawnPoints = [];

    /// <summary>A figure was taken from its pool; its last life is forgotten and the new one has not begun.</summary>
    public ActionsContainer<Character> OnPreInitCharacter { get; set; } = new();

    public ActionsContainer<Character> OnPostInitCharacter { get; set; } = new();

    public ActionsContainer<Character> OnDisposeCharacter { get; set; } = new();

    public ActionsContainer<Character> OnSpawnCharacter { get; set; } = new();

    public ActionsContainer OnCountChanged { get; set; } = new();

    /// <summary>Raised when a figure leaves, while it is still in the list.</summary>
    public ActionsContainer<Character> OnDeSpawnCharacter { get; set; } = new();

    public ActionsContainer<LevelCharactersContainer> OnSpeedAdded { get; set; } = new();

    /// <summary>Tells the group from others within one run of the game.</summary>
    public string Id { get; private set; } = "";

    /// <summary>One of the spawn points, by chance each time.</summary>
    public Vector3 SpawnPoint => _spawnPoints.GetRandomElement()?.Position ?? Transform.Position;

    public abstract int Count { get; }

    /// <summary>The group itself and, if it consists of several, those as well.</summary>
    public abstract IEnumerable<LevelCharactersContainer> AllContainers { get; }

    public abstract IEnumerable<Character> CharactersEnumerable { get; }

    public IReadOnlyList<Transform> SpawnPoints => _spawnPoints;

    public abstract Character this[int index] { get; }

    /// <summary>Of all groups of the given class, the first that has room for one more.</summary>
    public abstract bool TryGetFreeContainer<C>([NotNullWhen(true)] out C? container) where C : LevelCharactersContainer;

    public abstract IEnumerable<C> ContainersEnumerable<C>() where C : LevelCharactersContainer;

    /// <summary>For code that asks in every frame: fills a list that the caller keeps.</summary>
    public abstract void GetImpls<I>(List<I> found) where I : CharacterImpl;

    public abstract I? FindImpl<I>(Predicate<I> match) where I : CharacterImpl;

    public IEnumerable<I> ImplsEnumerable<I>() where I : CharacterImpl
    {
        var found = new List<I>();
        GetImpls(found);
        return found;
    }

    public Character? CreateCharacter() => CreateCharacter(new ContainerCreateInfo(SpawnPoint));

    public abstract Character? CreateCharacter(ContainerCreateInfo info);

    public void KillCharacter(Character character) => character.Kill();

    /// <summary>Multiplies one part of everybody's speed.</summary>
    public void AddSpeed(string key, float value)
    {
        AddSpeedImpl(key, value);
        OnSpeedAdded.Invoke(this);
    }

    protected internal abstract void AddSpeedImpl(string key, float value);

    protected override void CreateImpl() => Id = GetHashCode().ToString(CultureInfo.InvariantCulture);
}
