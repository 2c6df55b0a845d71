using System.Collections;
using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.Offers;

/// <summary>A window with several tabs, such as the shop.</summary>
public interface ISectionScreen
{
    SectionsComponent Sections { get; }
}

/// <summary>A tab of a window. It can say that something waits on it, and scroll to a thing for sale.</summary>
public abstract class LocalSectionBase : SectionBase
{
    /// <summary>How fast the tab's list scrolls: it gets to the thing that it shall show in 1 / speed seconds.</summary>
    [Authored] private float _focusSpeed = 2;

    [Authored] private CustomScrollRect? _scrollView;

    /// <summary>On while something waits here and the player looks at another tab.</summary>
    [Authored] private SwitchableUiElementBase? _notificationSwitcher;

    private Routine? _focus;

    /// <summary>Whether something waits here and the player looks at another tab.</summary>
    public ChangeableValue<bool> SectionNotification { get; } = new();

    /// <summary>Whether something waits here.</summary>
    protected virtual ChangeableValue<bool> LocalNotification { get; } = new();

    public override void SwitchSectionActivity(bool isActive, bool withPartial, bool isForce)
    {
        base.SwitchSectionActivity(isActive, withPartial, isForce);
        _scrollView?.NormalizedPosition = isActive ? new Vector2(0, 1) : _scrollView.NormalizedPosition;
    }

    /// <summary>Says whether the player can scroll the tab's list.</summary>
    public void SwitchActiveScroll(bool isActive) => _scrollView?.Enabled = isActive;

    /// <summary>Scrolls the tab to a thing for sale, and then lets the animation of that thing play.</summary>
    public void FocusAtTarget(ShopUiElement target, Action? callback = null)
    {
        StopFocusing();
        _focus = StartRoutine(Focus(target, callback));
    }

    public void StopFocusing()
    {
        _focus?.Stop();
        _focus = null;
    }

    protected override void InitializeImpl()
    {
        if (_scrollView is { } scroll)
        {
            scroll.OnBeginDragEvent += StopFocusing;
            this.AtEnd(() => scroll.OnBeginDragEvent -= StopFocusing);
        }
        this.Hear(IsActive, RefreshNotification);
        this.Follow(LocalNotification, RefreshNotification);
    }

    protected override void DisposeImpl() => StopFocusing();

    private void RefreshNotification()
    {
        SectionNotification.Value = !IsActive.Value && LocalNotification.Value;
        _notificationSwitcher?.SwitchActivity(SectionNotification.Value);
    }

    private IEnumerator Focus(ShopUiElement target, Action? callback)
    {
        if (_scrollView is { } scroll)
            yield return ScrollViewFocusFunctions.FocusOnItemCoroutine(scroll, target.Root, _focusSpeed);
        _focus = null;
        target.FocusFinish(-1);
        callback?.Invoke();
    }
}
