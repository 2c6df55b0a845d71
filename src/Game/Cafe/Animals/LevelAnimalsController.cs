using Farmstead.Core;
using Farmstead.Levels;
using Farmstead.Life;
using Farmstead.Saving;

namespace Farmstead.Cafe;

/// <summary>Takes the animals of the level through their life.</summary>
public sealed class LevelAnimalsController : LevelController
{
    /// <summary>The object below which all animals of the level are placed.</summary>
    [Authored] private SceneObject? _animalsRoot;

    private List<Animal> _animals = [];

    public IReadOnlyList<Animal> Animals => _animals;

    /// <summary>How often each animal was fed in this level, for the statistics.</summary>
    public string FeedAnalyticsData =>
        _animals.Where(static animal => animal.LevelSaveData.CollectCount > 0 && animal.TryGetExt<FeedableAnimalExt>(out _))
        .ToJoinedString(
            static animal => FormattableString.Invariant($"{animal.AnalyticsName}:{animal.LevelSaveData.CollectCount}"), "/");

    /// <summary>Opens the window where animals' food is cooked, when there is nothing for an animal to eat.</summary>
    public void ShowFoodPopup() => FeedableCurrencyManager.Instance.ShowFoodPopup(FeedableCurrencyManager.NoCurrencyReason);

    /// <summary>Makes all animals as glad as after a tap, but for those who walk.</summary>
    public void Rejoice()
    {
        foreach (var animal in _animals)
            if (animal.Object.ActiveInHierarchy && animal.GetExt<MovementByPointsAnimalExt>() is not { IsWalking: true })
                animal.Animator?.SetTrigger(ClickAnimationAnimalExt.ClickTriggerName);
    }

    protected override void PreInitializeImpl()
    {
        _animals = _animalsRoot?.GetBelow<Animal>() ?? [];
        var saved = StovanicSave.Instance.GetData<AnimalsSaveData>()!;
        foreach (var animal in _animals)
        {
            animal.SaveData = saved.GetSaveData(animal);
            animal.LevelSaveData = Main.SaveData.Animals.GetSaveData(animal);
            animal.Initialize(Main);
        }
        this.EverySecond(RefreshAnimals);
    }

    protected override void DisposeImpl()
    {
        foreach (var animal in _animals) animal.Dispose();
    }

    private void RefreshAnimals()
    {
        foreach (var animal in _animals) animal.Refresh();
    }
}
