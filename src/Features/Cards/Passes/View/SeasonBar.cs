using Farmstead.Core;
using Farmstead.Money;
using Farmstead.Ui;

namespace Farmstead.Cards;

/// <summary>A bar that shows how far it is to the next step of the season.</summary>
public sealed class SeasonBar : CommonProgressionUiControllerBase, IScreenComponent
{
    public void Show() => this.Follow(RegularBattlePass.Instance.CurrentPass, pass => SetController(pass?.Progression));

    public void Hide() => Dispose();
}
