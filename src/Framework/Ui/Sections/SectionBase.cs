using Farmstead.Core;

namespace Farmstead.Ui;

/// <summary>One section of a screen with tabs. Features derive from it and fill it while it is the current one.</summary>
public class SectionBase : Component, IFollower
{
    /// <summary>The name of a click on the tab in the statistics.</summary>
    [Authored] public string SectionKey { get; private set; } = "default";

    /// <summary>Shows and hides what lies on the section.</summary>
    [Authored] private SwitchableUiElementBase? _sectionSwitcher;

    /// <summary>Slides when the screen changes to another section; left out, the section's own rectangle.</summary>
    [Authored] private Rectangle? _rootSectionRect;

    /// <summary>The tab button that leads here.</summary>
    [Authored] public SectionSelectionButton? SelectSectionButton { get; private set; }

    /// <summary>Rectangles that are measured anew when the section's content appears.</summary>
    [Authored] private List<CustomContentSizeFitter> _contentSizeFitters = [];

    [Authored] private List<SectionExt> _exts = [];

    /// <summary>Follows values for as long as this section is the open one.</summary>
    private readonly FollowPhase _shown = new();

    private bool _isCreated;
    private bool _prevCanRefresh;

    public SectionBase() => Exts = ExtController.Of<SectionExt, SectionBase>(this);

    /// <summary>Raised when the section has new content.</summary>
    public event Action<SectionBase>? OnSectionRefreshEvent;

    /// <summary>Raised when the player wants to see this section.</summary>
    public event Action<SectionBase>? OnSectionSelectClicked;

    public Rectangle RootSectionRect => _rootSectionRect ?? Rectangle;

    public ExtController<SectionExt> Exts { get; }

    public ICanvasVisual VisualRoot { get; private set; } = null!;

    /// <summary>The section's place among the tabs.</summary>
    public int Index { get; internal set; }

    public ChangeableValue<bool> IsActive { get; } = new();

    /// <summary>Votes on whether the content may be renewed.</summary>
    public AndBoolValuesList CanRefresh { get; } = new();

    /// <summary>Called when the section's screen is shown.</summary>
    public void Initialize(ICanvasVisual visual)
    {
        VisualRoot = visual;
        if (!_isCreated) Create();
        if (SelectSectionButton is { } tab)
        {
            tab.Init(this);
            tab.OnSectionButtonClicked += OnTabClicked;
            this.AtEnd(() => tab.OnSectionButtonClicked -= OnTabClicked);
        }
        this.Hear(IsActive, OnActivityChanged);
        InitializeImpl();
        Exts.Initialize();
        if (IsActive.Value) InitializeSection();
    }

    /// <summary>Called when the section's screen is hidden.</summary>
    public void Dispose()
    {
        this.StopFollowing();
        if (IsActive.Value) DisposeSection();
        SelectSectionButton?.Dispose();
        DisposeImpl();
        Exts.Dispose();
    }

    /// <summary>Shows or hides everything on the section, and the look of the tab's button with it or not.</summary>
    public virtual void SwitchSectionActivity(bool isActive, bool withPartial, bool isForce)
    {
        _sectionSwitcher?.SwitchActivity(isActive);
        if (withPartial) SwitchPartialSectionActivity(isActive, isForce);
        if (isActive) RefreshSize();
        IsActive.Value = isActive;
    }

    /// <summary>Switches only the look of the tab's button.</summary>
    public virtual void SwitchPartialSectionActivity(bool isActive, bool isForce) =>
        SelectSectionButton?.SwitchActivity(isActive, isForce);

    public void RefreshSize() => GuiUtils.ForceRefresh(_contentSizeFitters);

    /// <summary>Renews the content, unless somebody objects.</summary>
    public void RefreshSection()
    {
        if (!CanRefresh.Result) return;
        RefreshSectionImpl();
        InvokeOnSectionRefresh();
    }

    public void InvokeOnSectionRefresh() => OnSectionRefreshEvent?.Invoke(this);

    /// <summary>Called once, before the section is shown for the first time.</summary>
    protected virtual void CreateImpl() { }

    /// <summary>Called with each showing of the screen.</summary>
    protected virtual void InitializeImpl() { }

    protected virtual void DisposeImpl() { }

    /// <summary>Called when this section has become the one that is shown.</summary>
    protected virtual void InitializeSectionImpl() { }

    protected virtual void DisposeSectionImpl() { }

    protected virtual void RefreshSectionImpl() { }

    private void Create()
    {
        _isCreated = true;
        Exts.AddExts(_exts);
        CreateImpl();
        Exts.Create();
        IsActive.Value = false;
    }

    private void OnActivityChanged(bool isActive)
    {
        if (isActive) InitializeSection();
        else DisposeSection();
    }

    private void InitializeSection()
    {
        InitializeSectionImpl();
        for (var i = 0; i < Exts.Count; i++) Exts[i].InitializeSection();
        RefreshSize();
        RefreshSection();
        _prevCanRefresh = CanRefresh.Result;
        _shown.Hear(CanRefresh, OnCanRefreshChanged);
    }

    private void DisposeSection()
    {
        _shown.StopFollowing();
        DisposeSectionImpl();
        for (var i = 0; i < Exts.Count; i++) Exts[i].DisposeSection();
    }

    private void OnCanRefreshChanged()
    {
        var isAllowedAgain = CanRefresh.Result && !_prevCanRefresh;
        _prevCanRefresh = CanRefresh.Result;
        if (isAllowedAgain) RefreshSection();
    }

    private void OnTabClicked()
    {
        CanvasVisualUtils.SendAction(VisualRoot, $"{SectionKey}_tab_click");
        OnSectionSelectClicked?.Invoke(this);
    }
}

/// <summary>Adds behaviour to one section.</summary>
public abstract class SectionExt : OwnedPart<SectionBase>
{
    public SectionBase Section => Owner;

    /// <summary>Called when the section has become the one that is shown.</summary>
    public void InitializeSection() => InitializeSectionImpl();

    public void DisposeSection() => DisposeSectionImpl();

    protected virtual void InitializeSectionImpl() { }

    protected virtual void DisposeSectionImpl() { }
}
