using Farmstead.Core;
using Farmstead.Levels;

namespace Farmstead.Cafe;

/// <summary>Watches the figures of a container.</summary>
public abstract class LevelCharactersDirector : LevelControllerMB
{
    [Authored] private LevelCharactersContainer _container = null!;

    public LevelCharactersContainer Container => _container;

    protected override void InitializeImpl()
    {
        base.InitializeImpl();
        _container.OnSpawnCharacter += ContainerOnOnSpawnCharacter;
        this.AtEnd(() => _container.OnSpawnCharacter -= ContainerOnOnSpawnCharacter);
        _container.OnDeSpawnCharacter += ContainerOnOnDeSpawnCharacter;
        this.AtEnd(() => _container.OnDeSpawnCharacter -= ContainerOnOnDeSpawnCharacter);
        _container.OnPreInitCharacter += ContainerOnOnPreInitCharacter;
        this.AtEnd(() => _container.OnPreInitCharacter -= ContainerOnOnPreInitCharacter);
        _container.OnPostInitCharacter += ContainerOnOnPostInitCharacter;
        this.AtEnd(() => _container.OnPostInitCharacter -= ContainerOnOnPostInitCharacter);
        _container.OnDisposeCharacter += ContainerOnOnDisposeCharacter;
        this.AtEnd(() => _container.OnDisposeCharacter -= ContainerOnOnDisposeCharacter);
    }

    protected virtual void ContainerOnOnSpawnCharacter(Character character) { }

    protected virtual void ContainerOnOnDeSpawnCharacter(Character character) { }

    protected virtual void ContainerOnOnPostInitCharacter(Character character) { }

    protected virtual void ContainerOnOnPreInitCharacter(Character character) { }

    protected virtual void ContainerOnOnDisposeCharacter(Character character) { }
}
