using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.Effects;

/// <summary>Lifts the effects of a spawner in the drawing order, from the next one on.</summary>
public sealed class EffectSpawnerFloatingSortingExt : FloatingSortingExt
{
    [Authored] private EffectSpawner _effectSpawner = null!;

    protected override void ApplySortingImpl(SortingData data) => _effectSpawner.Info.SetSortingData(data);
}
