/*
 * Checks whom the tutorial FirstMarket leads to the market: a newcomer gets there without a
 * TaskInfoPopup on the way, while for a player with a saved FarmIncome the tutorial is not
 * available.
 */
using Farmstead.Competitions;
using Farmstead.Levels;
using Farmstead.Tasks;
using Farmstead.Ui;

namespace Farmstead.Features.Tests.Competitions;

[Collection(RunningGame.Name)]
public sealed class FirstMarketTests : IDisposable
{
    /// <summary>
    /// Created before the constructor's body runs, which already needs the game's managers.
    /// </summary>
    private readonly Player _player = new();

    public FirstMarketTests()
    {
        Doors.Open("Market");
        MissionsMarathonManager.Instance.Entity.Value!.Begin(MarathonEntityState.Active, TimeSpan.FromDays(2));
    }

    public void Dispose() => _player.Dispose();

    /// <summary>Whoever is led there need not read where it is.</summary>
    [Fact]
    public void TheHandLeadsToTheFirstMarketInPlaceOfWords()
    {
        var notes = 0;
        // Counting begins before the lesson does, so that no popup shown on the way is missed.
        ScreensManager.Instance.GetScreen<TaskInfoPopup>()!.OnShownGlobal += () => notes++;
        _player.Learn("FirstMarket", place: "meadow3", steps: 2);
        _player.Step(5);
        Assert.Equal(("market", 0), (Player.Level.Name, notes));
    }

    [Fact]
    public void WhoHasBeenAtAMarketIsNotLedThere()
    {
        MissionsMarathonManager.Instance.SaveData.FarmIncome = 5;
        _player.Learn("FirstMarket", place: "meadow3", steps: 0);
        Assert.False(CommonTutorialManager.Instance.GetTutorialAvailable(Content.Load<CommonTutorialConfig>("Tutorials/Steps/FirstMarket")!));
    }
}
