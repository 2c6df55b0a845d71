namespace Farmstead.Effects;

// One colour can be given to pictures, particles or effects: each of these classes gives it to another kind of thing.

/// <summary>Gives a colour to the things that it was set up with.</summary>
public abstract class ColorApplier
{
    public virtual void Initialize() { }

    public abstract void ApplyColor(Color color);

    public virtual void Dispose() { }
}

/// <summary>Lets several things have one colour together.</summary>
public static class ColorApplierUtils
{
    public static void Initialize(this List<ColorApplier> appliers) => appliers.ForEach(static applier => applier.Initialize());

    public static void ApplyColor(this List<ColorApplier> appliers, Color color) =>
        appliers.ForEach(applier => applier.ApplyColor(color));

    public static void Dispose(this List<ColorApplier> appliers) => appliers.ForEach(static applier => applier.Dispose());
}

/// <summary>Gives the pictures and texts of an effect that lies on a canvas a new colour.</summary>
public sealed class GraphicsColorApplier : ColorApplier
{
    [Authored] private List<Graphic> _graphics = [];

    public override void ApplyColor(Color color)
    {
        foreach (var graphic in _graphics) graphic.Color = color;
    }
}

/// <summary>Colours all particles that its particle systems will let fly.</summary>
public sealed class ParticleMainColorApplier : ColorApplier
{
    [Authored] private List<ParticleSystem> _particles = [];

    public override void ApplyColor(Color color)
    {
        foreach (var system in _particles) system.StartColor = color;
    }
}

/// <summary>Gives the trails behind particles one colour, whatever colours the particles have.</summary>
public sealed class ParticleTrailColorApplier : ColorApplier
{
    [Authored] private List<ParticleSystem> _particles = [];

    public override void ApplyColor(Color color)
    {
        foreach (var system in _particles) system.TrailColor = color;
    }
}

/// <summary>Colours each effect that a spawner lets appear.</summary>
public sealed class EffectSpawnerMainColorApplier : ColorApplier
{
    [Authored] private EffectSpawner _effectSpawner = null!;

    /// <summary>The colour of the spawner's effects until another one is given.</summary>
    [Authored] private Color _color = Color.White;

    public override void Initialize() => _effectSpawner.Info.OnSpawned += SetupParticleColor;

    public override void ApplyColor(Color color) => _color = color;

    public override void Dispose() => _effectSpawner.Info.OnSpawned -= SetupParticleColor;

    private void SetupParticleColor(SpawnedEffect spawned) => spawned.Effect.StartColor = _color;
}
