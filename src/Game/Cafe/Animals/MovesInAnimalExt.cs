using Farmstead.Core;
using Farmstead.Effects;

namespace Farmstead.Cafe;

/// <summary>Lets an animal come to live in a place when the stations have got on, and be greeted by everybody there.</summary>
public sealed class MovesInAnimalExt : AnimalExtension
{
    /// <summary>How far the level's stations have to be before the animal moves in, 0 to 1.</summary>
    [Authored] private float _progress = 0.4f;

    /// <summary>The effect that surrounds the animal when it arrives.</summary>
    [Authored] private EffectSpawner _greeting = null!;

    /// <summary>The impact that is felt and heard when the animal arrives.</summary>
    [Authored] private GameImpactInfo _arrival = new();

    protected override void InitializeImpl() => this.Follow(Main.Level!.SaveData.FullProgression, MoveIn);

    private void MoveIn(float progress)
    {
        var isHere = progress >= _progress;
        if (Main.Object.Active == isHere) return;
        Main.Object.Active = isHere;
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
