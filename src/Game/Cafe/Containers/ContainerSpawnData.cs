using System.Diagnostics.CodeAnalysis;
using Farmstead.Core;
using Farmstead.Economy;
using Farmstead.Levels;

namespace Farmstead.Cafe;

/// <summary>Who comes, and what is changed about them.</summary>
public class ContainerSpawnData
{
    [Authored] public Character? SpawnPrefab { get; private set; }

    [Authored] public List<CharactersContainerExt> SpawnExts { get; private set; } = [];

    public E? GetExt<E>() where E : class => SpawnExts.GetTElement<E>();

    public bool TryGetExt<E>([NotNullWhen(true)] out E? ext) where E : class => SpawnExts.TryGetTElement(out ext);
}

public sealed class CustomerSpawnData : ContainerSpawnData;

/// <summary>A person who can be hired.</summary>
public sealed class EmployeeSpawnData : ContainerSpawnData
{
    /// <summary>The box in which the person comes; left out, they come without one.</summary>
    [Authored] public ContentBox? Box { get; private set; }
}

/// <summary>A request for a newcomer.</summary>
/// <param name="Position">In the world.</param>
/// <param name="SpawnData">None means the container's own.</param>
/// <param name="Root">What the figure is to ride on; none means the level.</param>
/// <param name="InitializeCallback">Runs as soon as the figure lives.</param>
public readonly record struct ContainerCreateInfo(
    Vector3 Position,
    ContainerSpawnData? SpawnData = null,
    SceneObject? Root = null,
    Action<Character>? InitializeCallback = null);

public interface ICharacterContainer
{
    int Count { get; }

    Level Level { get; }

    void AddSpeed(string key, float value);

    Character? CreateCharacter();

    Character? CreateCharacter(ContainerCreateInfo info);
}

/// <summary>A container that holds the figures itself.</summary>
public interface ISpecificContainer : ICharacterContainer
{
    string AnalyticsId { get; }

    IEnumerable<Character> CharactersEnumerable { get; }

    IReadOnlyList<CharactersContainerExt> CommonSpawnExts { get; }

    SpeedCharacterParameter SpeedParameter { get; }

    /// <summary>Moves a figure to another place in the list.</summary>
    void ChangeIndex(int newIndex, Character character);

    E? GetExt<E>() where E : class;

    bool TryGetExt<E>([NotNullWhen(true)] out E? ext) where E : class;
}
