using Farmstead.Core;

namespace Farmstead.Effects;

/// <summary>Knows all particle systems of an effect, so that nobody has to search it again each time it appears.</summary>
public sealed class ParticleContainer : Component
{
    /// <summary>The particle systems; left out, all on the object and below it.</summary>
    [Authored] private List<ParticleSystem> _particles = [];

    public IReadOnlyList<ParticleSystem> Particles
    {
        get
        {
            if (_particles.Count == 0) _particles.AddRange(Object.GetBelow<ParticleSystem>(includeInactive: true));
            return _particles;
        }
    }

    /// <summary>The last time that the effect was played, where it lies in the scene.</summary>
    internal SpawnedEffect? Played { get; set; }

    /// <summary>The component that holds an effect's particle systems; an effect without one gets one.</summary>
    public static ParticleContainer Of(ParticleSystem effect) =>
        effect.Get<ParticleContainer>() ?? effect.Object.Add<ParticleContainer>();

    public void ApplySorting(SortingData data)
    {
        for (var i = 0; i < Particles.Count; i++) data.Apply(Particles[i]);
    }
}
