using Farmstead.Effects;

namespace Farmstead.Levels;

/// <summary>Lets an object leave an effect behind wherever it goes.</summary>
public sealed class Trail : Component
{
    /// <summary>How far the object goes from one print of its trail to the next.</summary>
    [Authored] private float _step = 0.5f;

    [Authored(Own = true)] private EffectSpawner _effect = null!;

    private Vector3 _last;

    protected override void OnUpdate()
    {
        if (Vector3.Distance(Transform.Position, _last) < _step) return;
        _last = Transform.Position;
        _effect.Spawn();
    }
}
