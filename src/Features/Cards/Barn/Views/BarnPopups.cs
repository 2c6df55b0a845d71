using Farmstead.Economy;
using Farmstead.Ui;

namespace Farmstead.Cards;

/// <summary>A request to look at one card or recipe of the barn.</summary>
public abstract class BarnItemPopupShowInfo : PopupShowInfo
{
    /// <summary>Whether the card can be upgraded in its window, or is only looked at.</summary>
    public bool IsInteractable { get; set; } = true;
}

/// <summary>A popup that shows one card or recipe of the barn by itself, with what the player can do with it.</summary>
public abstract class BarnItemPopup<TView, TInfo> : PopupBase where TView : BoundView where TInfo : BarnItemPopupShowInfo
{
    [Authored] private SwitchableUiElementBase _interactableSwitcher = null!;
    [Authored] private List<CustomResizableRect> _sizeFitters = [];

    [Authored] public TView View { get; private set; } = null!;

    protected override void ShowImpl()
    {
        if (ShowData is not TInfo info) return;
        ShowItem(info);
        _interactableSwitcher.SwitchActivity(info.IsInteractable);
        GuiUtils.ForceRefresh(_sizeFitters);
    }

    protected override void HideFinishImpl() => View.Dispose();

    protected abstract void ShowItem(TInfo info);
}

public sealed class CardPopupShowInfo : BarnItemPopupShowInfo
{
    public BarnCardEntity Card { get; set; } = null!;
}

/// <summary>Shows a card: what it is good for, and the button that makes it better.</summary>
public sealed class CardPopup : BarnItemPopup<BarnCardView, CardPopupShowInfo>
{
    protected override void ShowItem(CardPopupShowInfo info) => View.Initialize(info.Card, this);
}

public sealed class BarnBlueprintPopupShowInfo : BarnItemPopupShowInfo
{
    public BarnBlueprintEntity BlueprintData { get; set; } = null!;
}

/// <summary>Shows a recipe: what it makes, and of what.</summary>
public sealed class BarnBlueprintPopup : BarnItemPopup<BarnBlueprintView, BarnBlueprintPopupShowInfo>
{
    protected override void ShowItem(BarnBlueprintPopupShowInfo info) => View.Initialize(info.BlueprintData, this);
}

/// <summary>Lists all that the barn's cards add to the economy.</summary>
public sealed class BarnTotalProfitsPopup : TotalProfitsPopup;

/// <summary>Lists the numbers of the economy to which cards add, then those to which they could add.</summary>
public sealed class BarnAllProfitsContainerViewExt : ProfitsViewsContainerExt
{
    /// <summary>Shows a number of the economy to which no card adds yet.</summary>
    [Authored] private LevelProfitView _lockedView = null!;

    protected override void InitializeImpl()
    {
        var locked = new List<LevelProfitImpl>();
        foreach (var profit in BarnCardsManager.Instance.AllBarnProfits)
            if (!Container.TryCreateForGroup(profit, BarnCardsManager.Key)) locked.Add(profit);
        foreach (var profit in locked) Container.Create(profit, _lockedView);
    }
}
