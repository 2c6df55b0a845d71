using Farmstead.Ui;

namespace Farmstead.Economy;

/// <summary>Lists what one kind of feature adds to the economy's numbers.</summary>
public class TotalProfitsPopup : PopupBase
{
    [Authored] private ProfitsViewsContainer _containerView = null!;

    protected override void ShowImpl() => _containerView.Initialize(this);

    protected override void HideImpl() => _containerView.Dispose();
}
