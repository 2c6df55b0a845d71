namespace Farmstead.Ui;

/// <summary>
/// A rectangle whose size depends on its content. Code that changes the content asks for a refresh and sees the new size in the
/// same frame; however many ask, the outermost one is laid out once more before the picture.
/// </summary>
public abstract class CustomResizableRect : Component
{
    private bool _pendingForceRefresh;

    /// <summary>Sizes the rectangle now, or as soon as it is active.</summary>
    public void ForceRefresh()
    {
        if (IsRunning) SetDirty(true);
        else _pendingForceRefresh = true;
    }

    public void SetDirty(bool shouldForceRebuild)
    {
        if (!IsRunning) return;
        MarkForRebuild();
        if (shouldForceRebuild) ForceRebuild();
    }

    /// <summary>Lays the rectangle out before the next picture, with everything around it that sizes itself as well.</summary>
    public virtual void MarkForRebuild()
    {
        Layout.Mark(Rectangle);
        GetParentResizable()?.MarkForRebuild();
    }

    /// <summary>Asks for a new layout of the outermost rectangle that sizes itself, and so of all within it.</summary>
    public virtual void ForceRebuild() => Layout.Mark(GetTopmostResizable().Rectangle);

    public virtual void ExecuteForceRebuild() => Layout.Rebuild(Rectangle);

    public CustomResizableRect? GetParentResizable() =>
        Object.GetAbove<CustomResizableRect>(includeSelf: false, includeInactive: false);

    public CustomResizableRect GetTopmostResizable() => GetParentResizable()?.GetTopmostResizable() ?? this;

    protected override void OnEnabled()
    {
        if (!_pendingForceRefresh) return;
        _pendingForceRefresh = false;
        ForceRefresh();
    }

    protected override void OnSizeChanged() => MarkForRebuild();
}
