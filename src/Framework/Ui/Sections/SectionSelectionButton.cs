using Farmstead.Core;
using Farmstead.Services;

namespace Farmstead.Ui;

/// <summary>The button that opens a section of a screen, as a tab does.</summary>
public sealed class SectionSelectionButton : Component, IFollower
{
    [Authored(Own = true)] private Button _selectSectionButton = null!;

    [Authored] public Image? Icon { get; private set; }

    /// <summary>The look of the chosen tab.</summary>
    [Authored] private SwitchableUiElementBase? _switchable;

    /// <summary>Plays when the player chooses this tab, and backwards when another one is chosen.</summary>
    [Authored] private DynamicShowHideUiElementsSequence _dynamic = new();

    /// <summary>The chosen tab lies above the others.</summary>
    [Authored] private bool _shouldChangeSibling = true;

    [Authored] private List<SectionSelectionExt> _exts = [];

    private bool _isCreated;

    public SectionSelectionButton() =>
        Exts = ExtController.Of<SectionSelectionExt, SectionSelectionButton>(this);

    public event Action? OnSectionButtonClicked;

    public ExtController<SectionSelectionExt> Exts { get; }

    /// <summary>The section that the tab opens, while the screen is shown.</summary>
    public SectionBase? Section { get; private set; }

    public ChangeableValue<bool> IsActive { get; } = new();

    public void TryCreate()
    {
        if (_isCreated) return;
        _isCreated = true;
        _dynamic.Create();
        Exts.AddExts(_exts);
        Exts.Create();
    }

    public void Init(SectionBase section)
    {
        TryCreate();
        Section = section;
        IsActive.Value = false;
        this.Hear(_selectSectionButton, OnSectionSelected);
        Exts.Initialize();
    }

    public void Dispose()
    {
        this.StopFollowing();
        Exts.Dispose();
        _dynamic.Close();
        IsActive.Value = false;
        Section = null;
    }

    public void SwitchActivity(bool isActive, bool isForce)
    {
        if (isActive)
        {
            _dynamic.Show(isForce: isForce);
            if (_shouldChangeSibling) DelayManager.Instance.ExecuteInEndOnFrame(Object.MoveToFront);
        }
        else _dynamic.Hide(isForce: isForce);
        _switchable?.SwitchActivity(isActive);
        for (var i = 0; i < Exts.Count; i++) Exts[i].SwitchActivity(isActive);
        IsActive.Value = isActive;
    }

    public void OnSectionSelected()
    {
        OnSectionButtonClicked?.Invoke();
        for (var i = 0; i < Exts.Count; i++) Exts[i].OnSectionSelected();
    }
}

/// <summary>Adds behaviour to a tab that opens a section of a screen.</summary>
public abstract class SectionSelectionExt : OwnedPart<SectionSelectionButton>
{
    public SectionSelectionButton SelectionView => Owner;

    /// <summary>Called when the player has clicked the tab.</summary>
    public virtual void OnSectionSelected() { }

    /// <summary>Called when the tab becomes the chosen one of its row, or no longer is.</summary>
    public virtual void SwitchActivity(bool isActive) { }
}
