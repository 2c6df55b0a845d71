using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.Perks;

/// <summary>The button that opens Robin's talents, and shows when one can be learned or practised.</summary>
public sealed class PerksUiButton : IndicatorUiButton
{
    public override void Show()
    {
        base.Show();
        this.Follow(PerksManager.Instance.HasNotificator, SetIndicatorValue);
    }

    protected override void Click() => PerksManager.Instance.ShowPopup();
}
