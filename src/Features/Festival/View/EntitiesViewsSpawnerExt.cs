using System.Diagnostics.CodeAnalysis;
using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.Festival;

/// <summary>Shows festivals, each with the view that its config has for a place in the interface.</summary>
public abstract class EntitiesViewsSpawnerExt : FestivalMainViewExt
{
    /// <summary>The place where festivals are shown, one of <see cref="FestivalInfoTag"/>.</summary>
    [Authored(Words = typeof(FestivalInfoTag))] private string _viewTag = FestivalInfoTag.Popup;

    [Authored] private Rectangle _viewsRoot = null!;

    /// <summary>
    /// Boxes around the festivals on the screen, whose size is worked out anew when festivals have come or gone.
    /// </summary>
    [Authored] private List<CustomContentSizeFitter> _sizeFitters = [];

    /// <summary>What is shown while there is any festival to see.</summary>
    [Authored] private SwitchableUiElementBase? _hasAnySwitcher;

    private readonly List<FestivalEntityView> _createdViews = [];

    public IReadOnlyList<FestivalEntityView> CreatedViews => _createdViews;

    public bool HasView(FestivalEntity entity, [NotNullWhen(true)] out FestivalEntityView? view) =>
        (view = _createdViews.Find(created => created.Entity == entity)) is not null;

    protected void Spawn(FestivalEntity entity)
    {
        if (entity.GetViewPrefab(_viewTag) is not { } template) return;
        var view = PoolUtils.GetFromPool(template, _viewsRoot.Object);
        view.Object.MoveToFront();
        view.Initialize(entity, View.CanvasVisual);
        _createdViews.Add(view);
        RefreshSwitcher();
        SpawnImpl(view);
    }

    protected void Despawn(FestivalEntityView view)
    {
        DisposeView(view);
        _createdViews.Remove(view);
        RefreshSwitcher();
    }

    /// <summary>Called when the views of all festivals that the player is to see have been made.</summary>
    protected void FinishSpawn()
    {
        foreach (var fitter in _sizeFitters) fitter.ForceRefresh();
    }

    protected void Sort(Comparison<FestivalEntityView> comparison)
    {
        _createdViews.Sort(comparison);
        foreach (var view in _createdViews) view.Object.MoveToFront();
    }

    protected virtual void SpawnImpl(FestivalEntityView view) { }

    protected virtual void DisposeViewImpl(FestivalEntityView view) { }

    protected override void InitializeImpl() => RefreshSwitcher();

    protected override void DisposeImpl()
    {
        foreach (var view in _createdViews) DisposeView(view);
        _createdViews.Clear();
    }

    private void DisposeView(FestivalEntityView view)
    {
        DisposeViewImpl(view);
        view.Dispose();
        PoolUtils.ReturnObject(view);
    }

    private void RefreshSwitcher() => _hasAnySwitcher?.SwitchActivity(_createdViews.Count > 0);
}

/// <summary>Shows all festivals of the village.</summary>
public sealed class SpawnAllMainViewExt : EntitiesViewsSpawnerExt
{
    protected override void InitializeImpl()
    {
        base.InitializeImpl();
        foreach (var entity in Manager.Entities) Spawn(entity);
        FinishSpawn();
    }
}

/// <summary>Shows the festivals that run, the one that lasts longest first.</summary>
public sealed class SpawnActiveMainViewExt : EntitiesViewsSpawnerExt
{
    protected override void InitializeImpl()
    {
        base.InitializeImpl();
        foreach (var entity in Manager.Entities) this.Hear(entity.ActivateExt.IsActive, Refresh);
        Refresh();
    }

    protected override void SpawnImpl(FestivalEntityView view)
    {
        if (view.Exts.TryGetExt<ShowHideActivateViewExt>(out var leaving)) leaving.OnHide += Leave;
    }

    protected override void DisposeViewImpl(FestivalEntityView view)
    {
        if (view.Exts.TryGetExt<ShowHideActivateViewExt>(out var leaving)) leaving.OnHide -= Leave;
    }

    private void Refresh()
    {
        for (var i = CreatedViews.Count - 1; i >= 0; i--)
        {
            // A festival's card that has an animation of its own for leaving goes when that has ended, and is not removed
            // here.
            var view = CreatedViews[i];
            if (!view.Entity.ActivateExt.IsActive.Value && !view.Exts.TryGetExt<ShowHideActivateViewExt>(out _)) Despawn(view);
        }
        foreach (var entity in Manager.Entities)
            if (entity.ActivateExt.IsActive.Value && !HasView(entity, out _)) Spawn(entity);
        Sort(static (one, other) =>
            other.Entity.ActivateExt.ActivityTimer.Value.CompareTo(one.Entity.ActivateExt.ActivityTimer.Value));
        FinishSpawn();
    }

    private void Leave(FestivalEntityView view)
    {
        Despawn(view);
        FinishSpawn();
    }
}
