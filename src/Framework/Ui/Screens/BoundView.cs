using Farmstead.Core;

namespace Farmstead.Ui;

/// <summary>Shows one thing, such as a reward, and can show another one later.</summary>
public abstract class BoundView : Component, IFollower
{
    public abstract void Dispose();
}

/// <summary>Shows a thing of a certain class.</summary>
public abstract class BoundView<TEntity> : BoundView where TEntity : class
{
    /// <summary>The shown thing; none between two things.</summary>
    public TEntity Entity { get; protected set; } = null!;

    /// <summary>The screen or popup that contains the view.</summary>
    public ICanvasVisual CanvasVisual { get; protected set; } = null!;

    public abstract void Initialize(TEntity entity, ICanvasVisual canvasVisual);

    /// <summary>Shows something until the follower ends.</summary>
    public void ShowFor(IFollower follower, TEntity entity, ICanvasVisual canvasVisual)
    {
        Initialize(entity, canvasVisual);
        follower.AtEnd(Dispose);
    }
}

/// <summary>Leaves the showing to its extensions, each of which shows one thing. They are made once.</summary>
public abstract class BoundView<TSelf, TEntity, TExt> : BoundView<TEntity>
    where TSelf : BoundView<TSelf, TEntity, TExt>
    where TEntity : class
    where TExt : OwnedPart<TSelf>
{
    /// <summary>Variants of the view add theirs in the other lists.</summary>
    [Authored] private List<TExt> _exts1 = [];
    [Authored] private List<TExt> _exts2 = [];
    [Authored] private List<TExt> _exts3 = [];

    private ExtController<TExt>? _exts;

    public ExtController<TExt> Exts => _exts ?? TryCreate();

    public override void Initialize(TEntity entity, ICanvasVisual canvasVisual)
    {
        CanvasVisual = canvasVisual;
        TryCreate();
        Entity = entity;
        Exts.Initialize();
    }

    public override void Dispose()
    {
        if (Entity is null) return;
        this.StopFollowing();
        Exts.Dispose();
        (Entity, CanvasVisual) = (null!, null!);
    }

    /// <summary>Makes the extensions, if that has not happened yet.</summary>
    public ExtController<TExt> TryCreate()
    {
        if (_exts is not null) return _exts;
        _exts = ExtController.Of<TExt, TSelf>((TSelf)this);
        foreach (var exts in (ReadOnlySpan<List<TExt>>)[_exts1, _exts2, _exts3]) _exts.AddExts(exts);
        _exts.Create();
        return _exts;
    }
}

/// <summary>Takes views of things from their pools and gives them back.</summary>
public static class BoundViews
{
    public static TView Spawn<TView, TEntity>(
        this List<TView> views, TView template, SceneObject root, TEntity entity, ICanvasVisual visual)
        where TView : BoundView<TEntity>
        where TEntity : class
    {
        var view = PoolUtils.GetFromPool(template, root);
        view.Object.MoveToFront();
        view.Initialize(entity, visual);
        views.Add(view);
        return view;
    }

    public static void Release<TView>(this List<TView> views) where TView : BoundView =>
        PoolUtils.ReturnAll(views, static view => view.Dispose());
}
