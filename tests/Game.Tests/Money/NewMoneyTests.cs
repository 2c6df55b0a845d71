using Farmstead.Money;
using Farmstead.Ui;

namespace Farmstead.Game.Tests.Money;

[Collection(RunningGame.Name)]
public sealed class NewMoneyTests
{
    [Fact]
    public void TheFirstOfEachMoneyComesWithWhatItIsGoodFor()
    {
        using var shopper = new Shopper();
        Assert.EndsWith("Take the place of a letter", Earn(), StringComparison.Ordinal);
        shopper.Step(6);
        Assert.Equal("", Earn());

        string Earn()
        {
            AdSkipHandler.Instance.AddResource(1, MoneyGame.Change);
            shopper.Step(0.5);
            return !ScreensManager.Instance.IsPopupShowed<ToastPopup>() ? ""
                : ScreensManager.Instance.GetScreen<ToastPopup>()!.Object.GetBelow<Text>().Single().Value;
        }
    }
}
