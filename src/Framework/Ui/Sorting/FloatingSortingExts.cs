using Farmstead.Core;
using Farmstead.Effects;

namespace Farmstead.Ui;

/// <summary>
/// One or several elements of the interface that a <see cref="FloatingSortingComponent"/> draws above the others.
/// </summary>
public abstract class FloatingSortingExt
{
    /// <summary>
    /// How far this object lies above the place in the drawing order that all things share which are lifted with it.
    /// </summary>
    [Authored(Signed = true)] private int _offset;

    public void Create() => CreateImpl();

    public void Initialize() => InitializeImpl();

    public void Dispose() => DisposeImpl();

    public void ApplySorting(SortingData data)
    {
        data.Order += _offset;
        ApplySortingImpl(data);
    }

    protected virtual void CreateImpl() { }

    protected virtual void InitializeImpl() { }

    protected virtual void DisposeImpl() { }

    protected abstract void ApplySortingImpl(SortingData data);
}

/// <summary>
/// Lifts a part of the interface above others. While the screen is hidden, the part lies where its parent does.
/// </summary>
public sealed class CanvasFloatingSortingExt : FloatingSortingExt
{
    [Authored] private Canvas _targetCanvas = null!;

    protected override void CreateImpl() => _targetCanvas.OverridesSorting = false;

    protected override void DisposeImpl() => _targetCanvas.OverridesSorting = false;

    protected override void ApplySortingImpl(SortingData data) => data.Apply(_targetCanvas);
}

/// <summary>Lifts one picture, skeleton or particle effect above a canvas.</summary>
public sealed class RendererFloatingSortingExt : FloatingSortingExt
{
    [Authored] private Drawable _renderer = null!;

    protected override void ApplySortingImpl(SortingData data) => data.Apply(_renderer);
}

/// <summary>Lifts something of several parts, such as a figure, in the drawing order.</summary>
public sealed class SortingGroupFloatingSortingExt : FloatingSortingExt
{
    [Authored] private SortingGroup _sortingGroup = null!;

    protected override void ApplySortingImpl(SortingData data) => data.Apply(_sortingGroup);
}

/// <summary>Lifts an effect that consists of several particle systems above other things in the drawing order.</summary>
public sealed class ParticleContainerFloatingSortingExt : FloatingSortingExt
{
    [Authored] private ParticleContainer _particleContainer = null!;

    protected override void ApplySortingImpl(SortingData data) => _particleContainer.ApplySorting(data);
}

/// <summary>Draws several elements of the interface above the others, each by its own offset.</summary>
public sealed class GroupFloatingSortingExt : FloatingSortingExt
{
    [Authored] private List<FloatingSortingExt> _exts = [];

    protected override void CreateImpl() => _exts.ForEach(static ext => ext.Create());

    protected override void InitializeImpl() => _exts.ForEach(static ext => ext.Initialize());

    protected override void DisposeImpl() => _exts.ForEach(static ext => ext.Dispose());

    protected override void ApplySortingImpl(SortingData data)
    {
        foreach (var ext in _exts) ext.ApplySorting(data);
    }
}
