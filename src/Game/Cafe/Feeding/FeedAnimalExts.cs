using Farmstead.Core;
using Farmstead.Effects;
using Farmstead.Levels;
using Farmstead.Services;
using Farmstead.Ui;

namespace Farmstead.Cafe;

/// <summary>The animal is there only when its food is cooked.</summary>
public sealed class AvailableAnimalExt : AnimalExtension
{
    [Authored] private FeedableAnimalConfig _config = null!;

    /// <summary>What is seen while the animal can be fed.</summary>
    [Authored] private SwitchableUiElementBase? _availableSwitcher;

    public override void PostInitialize() => Apply(Main, _config, _availableSwitcher);

    /// <summary>An animal whose time has not come takes no part in the level.</summary>
    internal static void Apply(Animal animal, FeedableAnimalConfig config, SwitchableUiElementBase? switcher)
    {
        var isAvailable = CommonConditionsUtils.IsConditionsSuccess(config.CookConditions);
        switcher?.SwitchActivity(isAvailable);
        if (!isAvailable) animal.Dispose();
    }
}

/// <summary>An animal that can be felt and heard when it is tapped.</summary>
public sealed class ClickImpactAnimalExt : AnimalExtension
{
    [Authored] private GameImpactInfo _clickImpact = new();

    public override void Click() => _clickImpact.Impact();
}

/// <summary>An animal that stops for a moment when it is tapped.</summary>
public sealed class StopMovementOnClickAnimalExt : AnimalExtension
{
    /// <summary>Seconds for which a tapped animal stops.</summary>
    [Authored] private float _stopDelay = 2;

    private MovementByPointsAnimalExt? _movementExt;
    private Routine? _resume;

    public override void Click()
    {
        if (_movementExt is null) return;
        _resume?.Stop();
        _movementExt.StopAll();
        _resume = DelayManager.Instance.ExecuteInTime(_stopDelay, () => _movementExt.ContinueMove(0));
    }

    protected override void InitializeImpl() => _movementExt = Main.GetExt<MovementByPointsAnimalExt>();

    protected override void DisposeImpl() => _resume?.Stop();
}

/// <summary>True while a level runs in which an animal can be fed.</summary>
public sealed class HasAnyAnimalCondition : OneCommonConditionBase
{
    public override IConditionController ConditionController => LevelsManager.Instance;

    protected override bool IsSuccessImpl => Level.Current?.AnimalsController.Animals
        .Any(static animal => animal.Object.ActiveInHierarchy
            && animal.GetExt<FeedableAnimalExt>() is { IsInteractable.Value: true }) == true;
}
