using Farmstead.Effects;

namespace Farmstead.Cafe;

/// <summary>Keeps an animal away from a place until its time has come, and lets everybody there greet it.</summary>
public abstract class NewcomerAnimalExt : AnimalExtension
{
    /// <summary>Surrounds the animal when it arrives.</summary>
    [Authored] private EffectSpawner _greeting = null!;

    /// <summary>The impact that is felt and heard when the animal arrives.</summary>
    [Authored] private GameImpactInfo _arrival = new();

    protected void Show(bool isHere)
    {
        if (Main.Object.Active == isHere) return;
        Main.Object.Active = isHere;
        if (isHere) Main.GetExt<MovementByPointsAnimalExt>()?.ContinueMove(0);
        // No greeting for a player who comes back to the level: the animal lived here before.
        if (isHere && Main.Level is { IsInitialized: true }) Greet();
    }

    private void Greet()
    {
        _arrival.Impact();
        _greeting.Spawn();
        Main.Animator?.SetTrigger(ClickAnimationAnimalExt.ClickTriggerName);
        Main.GetExt<TalkingAnimalExt>()?.Talk();
        Main.Level!.CheerAll();
    }
}
