/*
 * Passes five signals of one container on to virtual methods that do nothing here, so a subclass
 * overrides just those it cares about. The link is made in InitializeImpl, and an override of it
 * must call the base or no signal arrives.
 */
using Farmstead.Core;
using Farmstead.Levels;

namespace Farmstead.Cafe;

/// <summary>Watches the guests or staff of one container.</summary>
public abstract class LevelCharactersDirector : LevelControllerMB
{
    [Authored] public LevelCharactersContainer Container { get; private set; } = null!;

    protected override void InitializeImpl()
    {
        this.Hear(Container.OnSpawnCharacter, ContainerOnOnSpawnCharacter);
        this.Hear(Container.OnDeSpawnCharacter, ContainerOnOnDeSpawnCharacter);
        this.Hear(Container.OnPreInitCharacter, ContainerOnOnPreInitCharacter);
        this.Hear(Container.OnPostInitCharacter, ContainerOnOnPostInitCharacter);
        this.Hear(Container.OnDisposeCharacter, ContainerOnOnDisposeCharacter);
    }

    /// <summary>
    /// The figure is already listed, but the container's parameters, such as speed, are applied
    /// only after this.
    /// </summary>
    protected virtual void ContainerOnOnSpawnCharacter(Character character) { }

    protected virtual void ContainerOnOnDeSpawnCharacter(Character character) { }

    protected virtual void ContainerOnOnPostInitCharacter(Character character) { }

    protected virtual void ContainerOnOnPreInitCharacter(Character character) { }

    /// <summary>
    /// Comes before the figure is disposed, so its state can still be read.
    /// </summary>
    protected virtual void ContainerOnOnDisposeCharacter(Character character) { }
}
