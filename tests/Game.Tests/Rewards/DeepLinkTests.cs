/*
 * Opens links through the attribution service, as if they came from outside, and checks what the
 * player gets, both in a running game and while one starts.
 */
using Farmstead.Life;
using Farmstead.Money;
using Farmstead.Outside;
using Farmstead.Skins;

namespace Farmstead.Game.Tests.Rewards;

[Collection(RunningGame.Name)]
public sealed class DeepLinkTests : IDisposable
{
    private StartedGame _game = new();

    public void Dispose() => _game.Dispose();

    /// <summary>
    /// Each link is opened twice, so 25 gems and not 50 show that the second time gives nothing.
    /// The capital letter in the last case makes it an unknown link.
    /// </summary>
    [Theory]
    [InlineData("neighbour", 25, false)]
    [InlineData("workday", 0, true)]
    [InlineData("Neighbour", 0, false)]
    public void EachLinkKeepsItsPromiseOnce(string link, double gems, bool isDressed)
    {
        var before = PremiumMoneyHandler.Instance.Balance;
        for (var i = 0; i < 2; i++) Open(link);
        Assert.Equal(gems, PremiumMoneyHandler.Instance.Balance - before);
        Assert.Equal(isDressed, BodySkinHandler.Instance.UsedSkinEntity!.Id == "dungarees");
    }

    [Fact]
    public void ALinkThatIsFoundWhileTheGameStartsKeepsItsPromise()
    {
        // The game from the field has already started, so it makes way for one that gets its link
        // from a create listener.
        _game.Dispose();
        _game = new StartedGame(static () => GameManager.AddCreateListener(static () => Open("neighbour")));
        Assert.Equal(25, PremiumMoneyHandler.Instance.Balance);
    }

    private static void Open(string link) => ((NoAttribution)OutsideServices.Current.Attribution).Open(link);
}
