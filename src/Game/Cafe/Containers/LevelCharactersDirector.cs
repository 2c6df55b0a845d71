using Farmstead.Core;
using Farmstead.Levels;

namespace Farmstead.Cafe;

/// <summary>Watches the guests or staff of one container.</summary>
public abstract class LevelCharactersDirector : LevelControllerMB
{
    [Authored] private LevelCharactersContainer _container = null!;

    public LevelCharactersContainer Container => _container;

    protected override void InitializeImpl()
    {
        this.Hear(_container.OnSpawnCharacter, ContainerOnOnSpawnCharacter);
        this.Hear(_container.OnDeSpawnCharacter, ContainerOnOnDeSpawnCharacter);
        this.Hear(_container.OnPreInitCharacter, ContainerOnOnPreInitCharacter);
        this.Hear(_container.OnPostInitCharacter, ContainerOnOnPostInitCharacter);
        this.Hear(_container.OnDisposeCharacter, ContainerOnOnDisposeCharacter);
    }

    protected virtual void ContainerOnOnSpawnCharacter(Character character) { }

    protected virtual void ContainerOnOnDeSpawnCharacter(Character character) { }

    protected virtual void ContainerOnOnPostInitCharacter(Character character) { }

    protected virtual void ContainerOnOnPreInitCharacter(Character character) { }

    protected virtual void ContainerOnOnDisposeCharacter(Character character) { }
}
