using Farmstead.Effects;
using Farmstead.Tasks;

namespace Farmstead.Cafe;

/// <summary>Lets the animal be pleased when it is tapped.</summary>
public sealed class ClickAnimationAnimalExt : AnimalExtension
{
    public static readonly int ClickTriggerName = Animator.IdOf("Click");

    /// <summary>Whether a tap on the animal sets off the animation for taps.</summary>
    [Authored] private bool _isAnimatorTrigger = true;

    public override void Click()
    {
        if (_isAnimatorTrigger) Main.Animator?.SetTrigger(ClickTriggerName);
    }
}

/// <summary>Shows an effect when the animal is tapped.</summary>
public sealed class ClickEffectAnimalExt : AnimalExtension
{
    [Authored] private EffectSpawner _clickEffect = null!;

    public override void Click() => _clickEffect.Spawn();
}

/// <summary>A tap on the animal counts as stroking it.</summary>
public sealed class ClickEventAnimalExt : AnimalExtension
{
    public override void Click() => TasksManager.Instance.AddProgress<StrokeAnimalTaskImpl>(1);
}
