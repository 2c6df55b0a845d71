using Farmstead.Core;
using Farmstead.Life;

namespace Farmstead.Levels;

/// <summary>
/// Tells each thing below it how far it lies from a chosen object, in bands of distance: what is far away can be left out.
/// </summary>
public sealed class DynamicCustomCullingGroup() : RefreshedComponent(EngineUpdateType.Late)
{
    /// <summary>
    /// The distances at which one band ends and the next begins, by which far things are left out; the nearest first.
    /// </summary>
    [Authored] private float[] _distances = [];

    private readonly List<CullingDataInfo> _entries = [];
    private Transform? _target;

    /// <param name="target">The object from which the distances to things in the level are measured, wherever it goes.</param>
    public void Initialize(Transform target)
    {
        Dispose();
        SetTarget(target);
        foreach (var entity in Object.GetBelow<CullingEntity>(includeInactive: true)) AddData(entity);
    }

    /// <summary>Measures the distances to things in the level from another object.</summary>
    public void SetTarget(Transform target) => _target = target;

    public void Dispose()
    {
        _target = null;
        _entries.Clear();
    }

    /// <summary>
    /// Adds a thing of the level that comes later than the others, and is watched for being far away just like them.
    /// </summary>
    public void AddData(CullingEntity entity) => _entries.Add(new CullingDataInfo(entity, entity.Radius, -1));

    public void Remove(CullingEntity entity) => _entries.RemoveAll(entry => entry.Entity == entity);

    public override void Refresh()
    {
        if (_target is null) return;
        for (var i = 0; i < _entries.Count; i++)
        {
            var entry = _entries[i];
            var band = BandOf(Vector3.Distance(entry.Entity.Transform.Position, _target.Position) - entry.Radius);
            if (band == entry.Band) continue;
            _entries[i] = entry with { Band = band };
            entry.Entity.SetDistanceIndex(band);
        }
    }

    private int BandOf(float distance)
    {
        var band = 0;
        while (band < _distances.Length && distance > _distances[band]) band++;
        return band;
    }

    private readonly record struct CullingDataInfo(CullingEntity Entity, float Radius, int Band);
}
