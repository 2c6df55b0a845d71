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
        _container.OnDeSpawnCharacter += ContainerOnOnDeSpawnCharacter;
        _container.OnPreInitCharacter += ContainerOnOnPreInitCharacter;
        _container.OnPostInitCharacter += ContainerOnOnPostInitCharacter;
        _container.OnDisposeCharacter += ContainerOnOnDisposeCharacter;
    }

    protected override void DisposeImpl()
    {
        base.DisposeImpl();
        _container.OnSpawnCharacter -= ContainerOnOnSpawnCharacter;
        _container.OnDeSpawnCharacter -= ContainerOnOnDeSpawnCharacter;
        _container.OnPreInitCharacter -= ContainerOnOnPreInitCharacter;
        _container.OnPostInitCharacter -= ContainerOnOnPostInitCharacter;
        _container.OnDisposeCharacter -= ContainerOnOnDisposeCharacter;
    }

    protected virtual void ContainerOnOnSpawnCharacter(Character character) { }

    protected virtual void ContainerOnOnDeSpawnCharacter(Character character) { }

    protected virtual void ContainerOnOnPostInitCharacter(Character character) { }

    protected virtual void ContainerOnOnPreInitCharacter(Character character) { }

    protected virtual void ContainerOnOnDisposeCharacter(Character character) { }
}
