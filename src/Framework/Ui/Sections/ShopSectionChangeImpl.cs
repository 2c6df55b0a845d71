using Farmstead.Core;

namespace Farmstead.Ui;

/// <summary>How one section of a screen makes room for the next. The old one is switched off when this has ended.</summary>
public abstract class ShopSectionChangeImpl
{
    private Action<SectionBase?, SectionBase?>? _changeCallback;
    private SectionBase? _targetSection;
    private SectionBase? _oldSection;

    protected ISectionsComponent Screen { get; private set; } = null!;

    public virtual void Create(ISectionsComponent owner) => Screen = owner;

    public virtual void Initialize() { }

    /// <summary>Ends a change between two sections that still runs when their screen goes.</summary>
    public virtual void Dispose() => InvokeFinish();

    public void ChangeSection(SectionBase? old, SectionBase target, Action<SectionBase?, SectionBase?> callback, bool isForce)
    {
        // If the player changes sections before the last change has ended, its old section must go all the same, unless it
        // comes back.
        if (_oldSection != target) InvokeFinish();
        (_changeCallback, _targetSection, _oldSection) = (callback, target, old);
        StartChange(target, isForce);
    }

    protected abstract void StartChange(SectionBase section, bool isForce);

    protected virtual void InvokeFinish()
    {
        var (callback, old, target) = (_changeCallback, _oldSection, _targetSection);
        (_changeCallback, _oldSection, _targetSection) = (null, null, null);
        callback?.Invoke(old, target);
    }
}

/// <summary>Changes from one section of a screen to the next at once, without an animation.</summary>
public sealed class DummyShopSectionChangeImpl : ShopSectionChangeImpl
{
    protected override void StartChange(SectionBase section, bool isForce) => InvokeFinish();
}

/// <summary>A change in which the sections lie side by side and the list slides from one to the other.</summary>
public sealed class ScrollShopSectionChangeImpl : ShopSectionChangeImpl
{
    /// <summary>The rectangle with all sections of a screen, which slides when the player changes to another section.</summary>
    [Authored] private Rectangle _scrollRoot = null!;

    /// <summary>The rectangle where the sections are seen; as wide as one of them.</summary>
    [Authored] private Rectangle _rootRect = null!;

    [Authored] private TweenInfo _focusInfo = new();

    private Tween? _scrollTween;

    public override void Create(ISectionsComponent owner)
    {
        base.Create(owner);
        for (var i = 0; i < owner.Sections.Count; i++)
        {
            var section = owner.Sections[i].RootSectionRect;
            section.AnchoredPosition = section.AnchoredPosition with { X = _rootRect.Size.X * i };
        }
    }

    public override void Dispose()
    {
        _scrollTween?.Kill();
        base.Dispose();
    }

    protected override void StartChange(SectionBase section, bool isForce)
    {
        _scrollTween?.Kill();
        var target = _scrollRoot.AnchoredPosition with { X = -section.RootSectionRect.AnchoredPosition.X };
        if (isForce)
        {
            _scrollRoot.AnchoredPosition = target;
            InvokeFinish();
            return;
        }
        _scrollTween = _scrollRoot.MoveAnchoredTo(target, _focusInfo.Duration, VectorAxis.X)
            .WithEase(_focusInfo.Curve).InRealTime().OnComplete(InvokeFinish);
    }
}
