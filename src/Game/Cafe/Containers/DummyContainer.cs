namespace Farmstead.Cafe;

/// <summary>The group of visitors in the level who are neither guests nor staff.</summary>
public sealed class DummyContainer : SpecificCharactersContainer<CharacterImpl>
{
    [Authored] private ContainerSpawnData _spawnData = new();

    public override ContainerSpawnData? DefaultSpawnData => _spawnData;

    protected override float DefaultSpeed => _spawnData.SpawnPrefab?.MovingController.DefaultSpeed ?? 0;
}
