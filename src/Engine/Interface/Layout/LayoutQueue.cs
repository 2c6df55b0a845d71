namespace Farmstead.Engine;

/// <summary>When a listener to the layout is called: before the next layout, or after it.</summary>
public enum LayoutPhase
{
    Before,
    After,
}

/// <summary>A component that is called when the interface is laid out the next time, if it has asked for that.</summary>
public interface ILayoutListener
{
    void Rebuild(LayoutPhase phase);
}

/// <summary>The rectangles that must be laid out before the next picture. While none is marked a frame costs nothing.</summary>
public sealed class LayoutQueue
{
    /// <summary>
    /// The most passes of one layout. Sizes that depend on each other settle in two or three; more means that two components
    /// fight.
    /// </summary>
    private const int MostPasses = 8;

    private List<Rectangle> _marked = [];
    private List<Rectangle> _taken = [];
    private List<ILayoutListener?> _registered = [];
    private List<ILayoutListener?> _told = [];
    private bool _hasWarned;

    /// <summary>Whether the interface is being laid out just now.</summary>
    public bool IsRunning { get; private set; }

    /// <summary>Lays the rectangle out before drawing, with all rows and columns around it whose size may depend on it.</summary>
    public void Mark(Rectangle rectangle) => Mark(rectangle, LayoutAxes.Both);

    /// <summary>Lays out everything below a rectangle now: sizes and positions are final when this returns.</summary>
    public void Rebuild(Rectangle rectangle)
    {
        var wasRunning = IsRunning;
        var top = rectangle;
        // If a rectangle around this one waits for its layout as well, the size to fill is known only after that. A layout that
        // already runs has begun with the outer rectangles.
        for (var above = rectangle.Parent as Rectangle; above is not null && !wasRunning; above = above.Parent as Rectangle)
            if (above.StaleAxes != LayoutAxes.None && above.Group is not null) top = above;

        IsRunning = true;
        for (var pass = 0; pass < MostPasses; pass++)
        {
            LayoutPass.Run(top);
            if (!IsAnyStale(top)) break;
        }
        IsRunning = wasRunning;
    }

    /// <summary>
    /// Lays out all rectangles that are marked. While a layout runs this does nothing: the running one goes on until all is
    /// done.
    /// </summary>
    public void RebuildAll()
    {
        if (IsRunning) return;
        for (var pass = 0; _marked.Count > 0 || _registered.Count > 0; pass++)
        {
            if (pass == MostPasses)
            {
                Warn();
                return;
            }
            IsRunning = true;
            (_told, _registered) = (_registered, _told);
            Tell(LayoutPhase.Before);
            (_taken, _marked) = (_marked, _taken);
            foreach (var rectangle in _taken)
            {
                rectangle.IsQueued = false;
                if (rectangle.StaleAxes == LayoutAxes.None) continue;
                // Most texts that change lie in no row or column that depends on their size: nothing is laid out anew.
                if (rectangle.Object.Get<ILayoutController>() is null) rectangle.StaleAxes = LayoutAxes.None;
                else LayoutPass.Run(rectangle);
            }
            _taken.Clear();
            Tell(LayoutPhase.After);
            _told.Clear();
            IsRunning = false;
        }
    }

    /// <summary>Calls the listener before and after the next layout, even when nothing else is marked.</summary>
    public void Register(ILayoutListener listener)
    {
        if (!_registered.Contains(listener)) _registered.Add(listener);
    }

    public void Unregister(ILayoutListener listener)
    {
        _registered.Remove(listener);
        if (_told.IndexOf(listener) is >= 0 and var index) _told[index] = null;
    }

    internal void Mark(Rectangle rectangle, LayoutAxes axes)
    {
        if (!rectangle.Object.ActiveInHierarchy) return;
        rectangle.StaleAxes |= axes;
        while (rectangle.Parent is Rectangle { Group: not null } parent)
        {
            rectangle = parent;
            rectangle.StaleAxes |= axes;
        }
        Enqueue(rectangle);
    }

    /// <summary>
    /// Called when a rectangle has another size than before: by code, by its anchors, or by a component of its own.
    /// </summary>
    internal void SizeChanged(Rectangle rectangle, LayoutAxes axes)
    {
        if (rectangle.Parent is Rectangle { Group: { } group } parent && group.Placing != rectangle) Mark(parent, axes);
        if (rectangle.Group is null) return;
        rectangle.StaleAxes |= axes;
        Enqueue(rectangle);
    }

    private void Enqueue(Rectangle rectangle)
    {
        if (rectangle.IsQueued) return;
        rectangle.IsQueued = true;
        _marked.Add(rectangle);
    }

    private bool IsAnyStale(Rectangle top)
    {
        foreach (var rectangle in _marked)
            if (rectangle.StaleAxes != LayoutAxes.None && (rectangle == top || rectangle.Object.IsBelow(top.Object))) return true;
        return false;
    }

    private void Tell(LayoutPhase phase)
    {
        for (var i = 0; i < _told.Count; i++)
        {
            if (!_told[i].Exists()) continue;
            try
            {
                _told[i]!.Rebuild(phase);
            }
            catch (Exception exception)
            {
                Failures.Report(_told[i]!, exception, $"{_told[i]} in the layout");
            }
        }
    }

    private void Warn()
    {
        if (_hasWarned || _marked.Count == 0) return;
        _hasWarned = true;
        Log.Warning($"The layout of {_marked[0].Object.Path} never settles: two components set the same size.");
    }
}
