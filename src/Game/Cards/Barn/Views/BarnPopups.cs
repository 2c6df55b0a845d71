using Farmstead.Economy;
using Farmstead.Ui;

namespace Farmstead.Cards;

public sealed class CardPopupShowInfo : PopupShowInfo
{
    public BarnCardEntity Card { get; set; } = null!;

    /// <summary>Off, it is only looked at.</summary>
    public bool IsInteractable { get; set; } = true;
}

/// <summary>A card by itself: what it is good for, and the button that makes it better.</summary>
public sealed class CardPopup : PopupBase
{
    [Authored] private SwitchableUiElementBase _interactableSwitcher = null!;
    [Authored] private List<CustomResizableRect> _sizeFitters = [];

    [Authored] public BarnCardView View { get; private set; } = null!;

    protected override void ShowImpl()
    {
        base.ShowImpl();
        if (ShowData is not CardPopupShowInfo info) return;
        View.Initialize(info.Card, this);
        _interactableSwitcher.SwitchActivity(info.IsInteractable);
        GuiUtils.ForceRefresh(_sizeFitters);
    }

    protected override void HideFinishImpl()
    {
        base.HideFinishImpl();
        View.Dispose();
    }
}

public sealed class BarnBlueprintPopupShowInfo : PopupShowInfo
{
    public BarnBlueprintEntity BlueprintData { get; set; } = null!;

    /// <summary>Off, it is only looked at.</summary>
    public bool IsInteractable { get; set; } = true;
}

/// <summary>A recipe by itself: what it makes, and of what.</summary>
public sealed class BarnBlueprintPopup : PopupBase
{
    [Authored] private SwitchableUiElementBase _interactableSwitcher = null!;
    [Authored] private List<CustomResizableRect> _sizeFitters = [];

    [Authored] public BarnBlueprintView View { get; private set; } = null!;

    protected override void ShowImpl()
    {
        base.ShowImpl();
        if (ShowData is not BarnBlueprintPopupShowInfo info) return;
        View.Initialize(info.BlueprintData, this);
        _interactableSwitcher.SwitchActivity(info.IsInteractable);
        GuiUtils.ForceRefresh(_sizeFitters);
    }

    protected override void HideFinishImpl()
    {
        base.HideFinishImpl();
        View.Dispose();
    }
}

/// <summary>Lists all that cards add to the economy.</summary>
public sealed class BarnTotalProfitsPopup : TotalProfitsPopup;

/// <summary>Lists what cards add, then what they could add.</summary>
public sealed class BarnAllProfitsContainerViewExt : ProfitsViewsContainerExt
{
    /// <summary>Shows a number to which no card adds yet.</summary>
    [Authored] private LevelProfitView _lockedView = null!;

    protected override void InitializeImpl()
    {
        base.InitializeImpl();
        var locked = new List<LevelProfitImpl>();
        foreach (var profit in BarnCardsManager.Instance.AllBarnProfits)
            if (!Container.TryCreateForGroup(profit, BarnCardsManager.Key)) locked.Add(profit);
        foreach (var profit in locked) Container.Create(profit, _lockedView);
    }
}
