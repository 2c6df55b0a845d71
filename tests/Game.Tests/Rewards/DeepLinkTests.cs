using Farmstead.Money;
using Farmstead.Outside;
using Farmstead.Skins;

namespace Farmstead.Game.Tests.Rewards;

[Collection(RunningGame.Name)]
public sealed class DeepLinkTests : IDisposable
{
    private readonly StartedGame _game = new();

    public void Dispose() => _game.Dispose();

    [Theory]
    [InlineData("neighbour", 25, false)]
    [InlineData("workday", 0, true)]
    [InlineData("Neighbour", 0, false)]
    public void EachLinkKeepsItsPromiseOnce(string link, double gems, bool isDressed)
    {
        var before = PremiumMoneyHandler.Instance.Balance;
        for (var i = 0; i < 2; i++) ((NoAttribution)OutsideServices.Current.Attribution).Open(link);
        Assert.Equal(gems, PremiumMoneyHandler.Instance.Balance - before);
        Assert.Equal(isDressed, BodySkinHandler.Instance.UsedSkinEntity!.Id == "dungarees");
    }
}
