using Farmstead.Levels;
using Farmstead.Life;
using Farmstead.Saving;

namespace Farmstead.Cafe;

/// <summary>Takes the animals of the level through their life.</summary>
public sealed class LevelAnimalsController : LevelController
{
    /// <summary>Lies above all animals.</summary>
    [Authored] private SceneObject? _animalsRoot;

    private List<Animal> _animals = [];

    public IReadOnlyList<Animal> Animals => _animals;

    protected override void PreInitializeImpl()
    {
        base.PreInitializeImpl();
        _animals = _animalsRoot?.GetBelow<Animal>() ?? [];
        var saved = StovanicSave.Instance.GetData<AnimalsSaveData>()!;
        foreach (var animal in _animals)
        {
            animal.SaveData = saved.GetSaveData(animal);
            animal.LevelSaveData = Main.SaveData.Animals.GetSaveData(animal);
            animal.Initialize(Main);
        }
        MainGameBehaviour.Instance.OftenUpdateEvent += RefreshAnimals;
    }

    protected override void DisposeImpl()
    {
        base.DisposeImpl();
        foreach (var animal in _animals) animal.Dispose();
        if (MainGameBehaviour.IsCreated) MainGameBehaviour.Instance.OftenUpdateEvent -= RefreshAnimals;
    }

    private void RefreshAnimals()
    {
        foreach (var animal in _animals) animal.Refresh();
    }
}
