using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using Farmstead.Core;
using Farmstead.Levels;

namespace Farmstead.Cafe;

/// <summary>Holds a group of figures in the level, such as guests or staff, or several such groups.</summary>
public abstract class LevelCharactersContainer : LevelControllerMB, ICharacterContainer
{
    /// <summary>The points of the level where new figures, such as guests, appear.</summary>
    [Authored] private List<Transform> _spawnPoints = [];

    /// <summary>A figure was taken from its pool; its last life is forgotten and the new one has not begun.</summary>
    public ActionsContainer<Character> OnPreInitCharacter { get; set; } = new();

    public ActionsContainer<Character> OnPostInitCharacter { get; set; } = new();

    public ActionsContainer<Character> OnDisposeCharacter { get; set; } = new();

    public ActionsContainer<Character> OnSpawnCharacter { get; set; } = new();

    public ActionsContainer OnCountChanged { get; set; } = new();

    /// <summary>Called when a figure, such as a guest, leaves its container; it is still in the list.</summary>
    public ActionsContainer<Character> OnDeSpawnCharacter { get; set; } = new();

    public ActionsContainer<LevelCharactersContainer> OnSpeedAdded { get; set; } = new();

    /// <summary>The name that tells this group of figures, such as guests, from others within one run of the game.</summary>
    public string Id { get; private set; } = "";

    /// <summary>A place where a new figure can appear in the level, chosen by chance each time.</summary>
    public Vector3 SpawnPoint => _spawnPoints.GetRandomElement()?.Position ?? Transform.Position;

    public abstract int Count { get; }

    /// <summary>This group of people in the level and, if it consists of several groups, those as well.</summary>
    public abstract IEnumerable<LevelCharactersContainer> AllContainers { get; }

    public abstract IEnumerable<Character> CharactersEnumerable { get; }

    public IReadOnlyList<Transform> SpawnPoints => _spawnPoints;

    public abstract Character this[int index] { get; }

    /// <summary>Of all groups of figures with the given class, the first that has room for one more.</summary>
    public abstract bool TryGetFreeContainer<C>([NotNullWhen(true)] out C? container) where C : LevelCharactersContainer;

    public abstract IEnumerable<C> ContainersEnumerable<C>() where C : LevelCharactersContainer;

    /// <summary>
    /// Adds the people of a group in the level, such as the guests, to a list that the caller keeps, for code that asks in
    /// every frame.
    /// </summary>
    public abstract void GetImpls<I>(List<I> found) where I : CharacterImpl;

    /// <summary>Finds the first guest or worker in this container who matches.</summary>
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

    /// <summary>Multiplies one part of the speed of all people in this group of the level, such as the guests.</summary>
    public void AddSpeed(string key, float value)
    {
        AddSpeedImpl(key, value);
        OnSpeedAdded.Invoke(this);
    }

    protected internal abstract void AddSpeedImpl(string key, float value);

    protected override void CreateImpl() => Id = GetHashCode().ToString(CultureInfo.InvariantCulture);
}
