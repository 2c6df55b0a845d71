using Farmstead.Core;
using Farmstead.States;
using Farmstead.Ui;

namespace Farmstead.Perks;

public sealed class PerksPopupShowInfo : PopupShowInfo
{
    public required PerksManager Manager { get; init; }
}

/// <summary>The window that tells how talents work.</summary>
public sealed class PerksInfoPopup : PopupBase;

/// <summary>The window with Robin's talents: those that are learned, and those that are not.</summary>
public sealed class PerksPopup : PopupBase
{
    [Authored] private Button? _infoButton;

    /// <summary>Parts of the talents' window that change their size with the length of the list.</summary>
    [Authored] private List<CustomResizableRect> _contentSizes = [];

    [Authored] private CustomScrollRect _scroll = null!;

    /// <summary>Where in the list of talents those stand that Robin has, and those that he has still to learn.</summary>
    [Authored] private ValueContainerByEnum<PerkStateUiInfo, PerkState> _infos = new();

    /// <summary>
    /// Whether there is room beside the list for one talent, so that the one to pay for next lies open from the start.
    /// </summary>
    [Authored] private bool _keepsOneOpen;

    /// <summary>What lies in the place of that talent when there is nothing left to pay for.</summary>
    [Authored] private SwitchableUiElementBase? _finishedSwitcher;

    private readonly List<PerkUiElement> _uiElements = [];
    private readonly List<PerksPopupUiContainer> _containers = [];

    public IReadOnlyList<PerkUiElement> UIElements => _uiElements;

    protected override void ShowImpl()
    {
        if (ShowData is not PerksPopupShowInfo { Manager: var manager }) return;
        foreach (var perk in manager.Perks)
        {
            perk.OnBought += Move;
            this.AtEnd(() => perk.OnBought -= Move);
        }
        Fill(manager);
        _scroll.Content!.AnchoredPosition = Vector2.Zero;
        this.Hear(_infoButton, static () => ScreensManager.Instance.ShowPopup<PerksInfoPopup>());
    }

    protected override void HideImpl()
    {
        // The popup of a single talent belongs to this list, and goes with it.
        CloseEntity(ScreenBaseHideInfo.Default);
        HideContainers();
    }

    /// <summary>
    /// The list's entries are given back for later use only when the talents' window has gone, since they disappear with it.
    /// </summary>
    protected override void HideFinishImpl() => Empty();

    /// <summary>Narrow windows show two groups of patches, wide ones a quilt.</summary>
    protected override void OnFormChanged()
    {
        if (!ScreensManager.Instance.IsPopupShowed<PerksPopup>() || ShowData is not PerksPopupShowInfo { Manager: var manager }) return;
        HideContainers();
        Empty();
        Fill(manager);
    }

    private static PerkEntity? Opened => ScreensManager.Instance.IsPopupShowed<PerkEntityPopup>()
        ? ScreensManager.Instance.GetScreen<PerkEntityPopup>()!.PerkEntity : null;

    private static void CloseEntity(ScreenBaseHideInfo how)
    {
        if (ScreensManager.Instance.IsPopupShowed<PerkEntityPopup>()) ScreensManager.Instance.HidePopup<PerkEntityPopup>(how);
    }

    private void Fill(PerksManager manager)
    {
        _containers.AddRange(_infos.Infos.Select(static info => info.Value.Container));
        foreach (var container in _containers) container.Initialize();
        foreach (var perk in manager.Perks) CreatePerkUi(perk);
        RefreshSizes();
        if (Opened is { } opened) ShowOpen(opened, true);
        else if (_keepsOneOpen) OpenNext();
    }

    private void Empty()
    {
        while (_uiElements.Count > 0) DisposePerkUi(_uiElements[^1]);
    }

    private void HideContainers()
    {
        foreach (var container in _containers) container.Hide();
        _containers.Clear();
    }

    private void OpenNext()
    {
        var next = _uiElements.Where(static element => !element.Entity.IsMax.Value).MinBy(static element => element.Entity.NextPrice);
        _finishedSwitcher?.SwitchActivity(next is null);
        if (next is not null) Open(next);
    }

    private void Open(PerkUiElement element)
    {
        // The popup of another talent makes way for this one.
        CloseEntity(ScreenBaseHideInfo.Force);
        if (ScreensManager.Instance.ShowPopup<PerkEntityPopup>(
            new PerkEntityPopupShowInfo { Entity = element.Entity }) is not { } popup)
            return;
        var perk = element.Entity;
        ShowOpen(perk, true);
        popup.OnHide += () => ShowOpen(perk, false);
        // Without the talent beside it, the list would have a hole.
        popup.OnClosedViaButton += () =>
        {
            if (_keepsOneOpen) ClosePopup();
        };
    }

    private void Move(PerkEntity perk)
    {
        if (Find(perk) is { } element) DisposePerkUi(element);
        CreatePerkUi(perk);
        // Each talent keeps its place among the others.
        foreach (var other in PerksManager.Instance.Perks) Find(other)?.Object.MoveToFront();
        // The talent was learned in its own popup, which stays.
        ShowOpen(perk, true);
        RefreshSizes();
    }

    private PerkUiElement? Find(PerkEntity perk) => _uiElements.Find(element => element.Entity == perk);

    private void ShowOpen(PerkEntity perk, bool isOpen) => Find(perk)?.ShowOpen(isOpen);

    private void CreatePerkUi(PerkEntity perk)
    {
        if (!_infos.TryGetValue(perk.State.Value, out var info)) return;
        var element = info.Container.CreateElement();
        element.OnOpenClicked += Open;
        element.Initialize(perk, this);
        _uiElements.Add(element);
    }

    private void DisposePerkUi(PerkUiElement element)
    {
        _uiElements.Remove(element);
        element.Dispose();
        element.UiContainer.RemoveElement(element);
    }

    private void RefreshSizes() => GuiUtils.ForceRefresh(_contentSizes);

    /// <summary>The place in the list for talents of one kind.</summary>
    [Authored]
    public sealed class PerkStateUiInfo
    {
        public PerksPopupUiContainer Container { get; set; } = null!;
    }
}

/// <summary>A group of talents in the list, with its heading.</summary>
[Authored]
public sealed class PerksPopupUiContainer : IFollower
{
    /// <summary>The entry that is copied for each talent.</summary>
    [Authored] private PerkUiElement _template = null!;

    [Authored] private SceneObject _root = null!;
    [Authored] private TextUniversal _countText = null!;

    /// <summary>The headline above a group of talents in the list, with {0} for their number.</summary>
    [Authored(Text = true)] private string _headerFormat = "{0}";

    /// <summary>What is shown while there are any talents of this kind.</summary>
    [Authored] private SwitchableUiElementBase? _hasElementsSwitcher;

    /// <summary>How many talents are in this group of the list.</summary>
    public ChangeableValue<int> Count { get; } = new();

    public void Initialize()
    {
        Count.Value = 0;
        this.Follow(Count, RefreshHeader);
    }

    public void Hide() => this.StopFollowing();

    public PerkUiElement CreateElement()
    {
        var element = PoolUtils.GetFromPool(_template, _root);
        element.UiContainer = this;
        Count.Value++;
        return element;
    }

    public void RemoveElement(PerkUiElement element)
    {
        Count.Value--;
        PoolUtils.ReturnObject(element);
    }

    private void RefreshHeader(int count)
    {
        _countText.SetText(_headerFormat, count);
        _hasElementsSwitcher?.SwitchActivity(count > 0);
    }
}
