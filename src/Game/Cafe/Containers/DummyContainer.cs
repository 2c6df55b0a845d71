namespace Farmstead.Cafe;

/// <summary>A container that holds visitors who are neither guests nor staff.</summary>
public sealed class DummyContainer : SpecificCharactersContainer<CharacterImpl>
{
    [Authored] private ContainerSpawnData _spawnData = new();

    public override ContainerSpawnData? DefaultSpawnData => _spawnData;

    protected override float DefaultSpeed => _spawnData.SpawnPrefab?.MovingController.DefaultSpeed ?? 0;
}
