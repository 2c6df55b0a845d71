using Farmstead.Effects;
using Farmstead.Levels;
using Farmstead.Tasks;

namespace Farmstead.Cafe;

/// <summary>
/// An animal that grazes at a stall or beside a place. It stays there and has no name, but likes to be stroked as others do.
/// </summary>
public sealed class GrazingAnimal : Component, IClickComponent
{
    [Authored(Own = true)] private Animator _animator = null!;

    /// <summary>Rises from the animal when it is tapped.</summary>
    [Authored] private EffectSpawner _joy = null!;

    public void ProcessInputClick()
    {
        _animator.SetTrigger(ClickAnimationAnimalExt.ClickTriggerName);
        _joy.Spawn();
        TasksManager.Instance.AddProgress<StrokeAnimalTaskImpl>(1);
    }
}
