using System.Diagnostics.CodeAnalysis;
using Farmstead.Core;
using Farmstead.Services;

namespace Farmstead.Ui;

/// <summary>
/// Shows one of several sections at a time: a row of tab buttons, maybe two arrows, and a change between the sections.
/// </summary>
public sealed class SectionsComponent : Component, ISectionsComponent, IFollower
{
    /// <summary>All sections, in the order of their tabs.</summary>
    [Authored] private List<SectionBase> _sections = [];

    /// <summary>The section that is open at first.</summary>
    [Authored] private int _startSectionIndex;

    [Authored] private Button? _switchSectionRight;
    [Authored] private Button? _switchSectionLeft;

    /// <summary>Rows that place their tabs once and then leave them, so that the chosen tab can lie above the others.</summary>
    [Authored] private List<LayoutGroup> _disabledLayouts = [];

    /// <summary>How one section makes room for the next.</summary>
    [Authored] private ShopSectionChangeImpl _sectionChangeImpl = new DummyShopSectionChangeImpl();

    /// <summary>
    /// All sections lie open side by side, and the tabs are only their headings. One of them is still the current one: that
    /// which somebody asked for.
    /// </summary>
    [Authored] private bool _showsAll;

    private bool _isCreated;
    private int _openSectionIndex = -1;
    private bool _shouldInvokeSectionRefreshInCurrentFrame = true;
    private bool _animateChange = true;
    private SectionBase? _oldSection;

    /// <summary>Raised once a frame at most, when any of them has new content.</summary>
    public event Action? OnSectionRefresh;

    /// <summary>Raised when another section is shown, with the old and the new one; none is new when the screen goes.</summary>
    public event Action<SectionBase?, SectionBase?>? OnSectionChanged;

    public IReadOnlyList<SectionBase> Sections => _sections;

    public int DefaultStartSectionIndex => _startSectionIndex;

    /// <summary>The section that is open when the screen is shown the next time.</summary>
    public int StartSectionIndex => _openSectionIndex < 0 ? _startSectionIndex : _openSectionIndex;

    public ChangeableValueObject<SectionBase> CurrentSection { get; } = new();

    /// <summary>The number of the shown section; -1 while none is shown.</summary>
    public int CurrentSectionIndex => CurrentSection.Value?.Index ?? -1;

    /// <summary>The index, from 0 on, of the tab that is open next time instead of the usual one; forgotten then.</summary>
    public int OverrideOpenSectionIndex { get; set; } = -1;

    /// <summary>Says which section is open next time, and is forgotten then.</summary>
    public Func<int>? OverrideOpenSectionIndexFunc { get; set; }

    public ICanvasVisual VisualRoot { get; private set; } = null!;

    /// <summary>Called when the screen is shown, maybe by a request for a certain tab.</summary>
    public void Open(ICanvasVisual visual)
    {
        if (visual.ShowData is IShopScreenShowInfo wish) OverrideOpenSectionIndex = _sections.ClampIndex(wish.OpenSectionIndex);
        Initialize(visual);
    }

    /// <summary>Called when the screen is shown.</summary>
    public void Initialize(ICanvasVisual visual)
    {
        VisualRoot = visual;
        if (!_isCreated) Create();
        _sectionChangeImpl.Initialize();
        foreach (var section in _sections)
        {
            section.OnSectionSelectClicked += Select;
            this.AtEnd(() => section.OnSectionSelectClicked -= Select);
            section.Initialize(visual);
        }
        if (CurrentSection.Value is null) OpenOnShow();
        this.Hear(_switchSectionRight, SwitchSectionRight);
        this.Hear(_switchSectionLeft, SwitchSectionLeft);
    }

    /// <summary>Called when the screen is hidden; the section that was open opens again with it.</summary>
    public void Dispose()
    {
        this.StopFollowing();
        _sectionChangeImpl.Dispose();
        foreach (var section in _sections) section.Dispose();
        if (CurrentSection.Value is { } current)
        {
            _openSectionIndex = current.Index;
            CurrentSection.Value = null;
        }
    }

    /// <summary>Shows a section. Past the last one comes the first, and before the first the last.</summary>
    public void SelectSection(int index, bool isAnimate)
    {
        _animateChange = isAnimate;
        CurrentSection.Value = _sections[_sections.ClampIndexCircle(index)];
        _animateChange = true;
    }

    public void RefreshCurrentSection() => CurrentSection.Value?.RefreshSection();

    public void SwitchSectionLeft() => SelectSection(CurrentSectionIndex - 1, isAnimate: true);

    public void SwitchSectionRight() => SelectSection(CurrentSectionIndex + 1, isAnimate: true);

    /// <summary>The first section of a class.</summary>
    public bool TryGetSection<T>([NotNullWhen(true)] out T? section) where T : class => _sections.TryGetTElement(out section);

    /// <summary>What lay behind tabs comes to light when the window becomes wide, and the other way round.</summary>
    protected override void OnFormChanged()
    {
        if (CurrentSection.Value is not { } current) return;
        foreach (var section in _sections)
            if (section != current) section.SwitchSectionActivity(_showsAll, withPartial: true, isForce: true);
        current.SwitchSectionActivity(true, withPartial: true, isForce: true);
    }

    private void Create()
    {
        _isCreated = true;
        DelayManager.Instance.ExecuteInEndOnFrame(() => _disabledLayouts.ForEach(static layout => layout.Enabled = false));
        CurrentSection.OnOldValueRemovedEvent += CurrentSectionOnOldValueChangedEvent;
        CurrentSection.OnValueChangedEvent += CurrentSectionOnValueChangedEvent;
        for (var i = 0; i < _sections.Count; i++)
        {
            _sections[i].Index = i;
            _sections[i].OnSectionRefreshEvent += OnShopSectionRefresh;
        }
        _sectionChangeImpl.Create(this);
    }

    private void OpenOnShow()
    {
        foreach (var section in _sections) section.SwitchSectionActivity(_showsAll, withPartial: true, isForce: true);
        var index = StartSectionIndex;
        if (OverrideOpenSectionIndex >= 0)
        {
            index = OverrideOpenSectionIndex;
            OverrideOpenSectionIndex = -1;
        }
        else if (OverrideOpenSectionIndexFunc is { } choose)
        {
            OverrideOpenSectionIndexFunc = null;
            index = choose();
        }
        if (_sections.Count > 0) SelectSection(index, isAnimate: false);
    }

    private void Select(SectionBase section) => SelectSection(section.Index, isAnimate: true);

    private void CurrentSectionOnOldValueChangedEvent(SectionBase? old)
    {
        _oldSection = old;
        if (!_showsAll) old?.SwitchPartialSectionActivity(false, isForce: false);
    }

    private void CurrentSectionOnValueChangedEvent(SectionBase? current)
    {
        var old = _oldSection;
        _oldSection = null;
        if (current is null)
        {
            foreach (var section in _sections)
                if (_showsAll || section == old) section.SwitchSectionActivity(false, withPartial: true, isForce: true);
        }
        else if (!_showsAll)
        {
            var isForce = old is null || !_animateChange;
            current.SwitchSectionActivity(true, withPartial: true, isForce);
            _sectionChangeImpl.ChangeSection(old, current, FinishChangeSection, isForce);
        }
        OnSectionChanged?.Invoke(old, current);
    }

    private void FinishChangeSection(SectionBase? old, SectionBase? current) =>
        old?.SwitchSectionActivity(false, withPartial: false, isForce: false);

    private void OnShopSectionRefresh(SectionBase section)
    {
        if (!_shouldInvokeSectionRefreshInCurrentFrame) return;
        _shouldInvokeSectionRefreshInCurrentFrame = false;
        DelayManager.Instance.ExecuteInOneFrame(() => _shouldInvokeSectionRefreshInCurrentFrame = true);
        OnSectionRefresh?.Invoke();
    }
}
