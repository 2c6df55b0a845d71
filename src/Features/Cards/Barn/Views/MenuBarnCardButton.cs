using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.Cards;

/// <summary>Opens the barn, and shows when something waits there.</summary>
public sealed class MenuBarnCardButton : IndicatorUiButton
{
    public override void Show()
    {
        base.Show();
        this.Follow(BarnCardsManager.Instance.News.IsNotification, SetIndicatorValue);
    }

    protected override void Click() => BarnCardsManager.Instance.ShowPopup();
}
