using System.Diagnostics.CodeAnalysis;
using Farmstead.Core;

namespace Farmstead.Ui;

/// <summary>A screen that consists of sections with tabs.</summary>
public abstract class SectionsScreenBase : ScreenBase, ISectionsComponent
{
    [Authored(Own = true)] private SectionsComponent _sections = null!;
    [Authored] private Button? _closeButton;

    public event Action? OnSectionRefresh
    {
        add => _sections.OnSectionRefresh += value;
        remove => _sections.OnSectionRefresh -= value;
    }

    public override IReadOnlyList<Button> CloseButtons => _closeButton is null ? [] : [_closeButton];

    public IReadOnlyList<SectionBase> Sections => _sections.Sections;

    public ChangeableValueObject<SectionBase> CurrentSection => _sections.CurrentSection;

    public int CurrentSectionIndex => _sections.CurrentSectionIndex;

    public int StartSectionIndex => _sections.StartSectionIndex;

    /// <summary>
    /// The section, counted from 0, that a screen with tabs opens the next time in place of the usual one, and only then.
    /// </summary>
    public int OverrideOpenSectionIndex
    {
        get => _sections.OverrideOpenSectionIndex;
        set => _sections.OverrideOpenSectionIndex = value;
    }

    public override void Create()
    {
        base.Create();
        _sections.OnSectionChanged += OnSectionValueChangedImpl;
    }

    public void SelectSection(int index, bool isAnimate) => _sections.SelectSection(index, isAnimate);

    public void RefreshCurrentSection() => _sections.RefreshCurrentSection();

    public void SwitchSectionLeft() => _sections.SwitchSectionLeft();

    public void SwitchSectionRight() => _sections.SwitchSectionRight();

    public bool TryGetSection<T>([NotNullWhen(true)] out T? section) where T : class => _sections.TryGetSection(out section);

    /// <summary>Closes the screen, for the close button and the back key.</summary>
    public void CloseInteract() => CloseShop();

    protected override void ShowImpl()
    {
        _sections.Open(this);
        HearCloseButton(_closeButton, CloseInteract);
    }

    /// <summary>
    /// The sections of the screen are removed only once the screen has gone: otherwise it would be seen empty.
    /// </summary>
    protected override void HideFinishImpl() => _sections.Dispose();

    /// <summary>Called when another section is the current one, or none when the screen goes.</summary>
    protected virtual void OnSectionValueChangedImpl(SectionBase? old, SectionBase? current) { }

    /// <summary>Called when the player wants to leave the screen.</summary>
    protected virtual void CloseShop() { }
}
