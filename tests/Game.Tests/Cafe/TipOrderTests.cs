using Farmstead.Cafe;
using Farmstead.Rewards;

namespace Farmstead.Game.Tests.Cafe;

[Collection(RunningGame.Name)]
public sealed class TipOrderTests
{
    [Fact]
    public void CoinsOnASlopingCounterLieBeforeItAndBehindWhoeverRestsThere()
    {
        using var player = Player.At(3);
        var level = Player.Level;
        var counter = level.Object.Find("scenery")!.Find("counter")!.Transform.Position.Y;
        var nearest = level.Object.GetBelow<WaitersContainer>().SelectMany(static staff => staff.SpawnPoints).Max(static point => point.Position.Y);
        var gems = Configs.GameConfigsProvider.Instance.GetConfig<AllRewardsContainer>()!.RewardById("gems")!;
        var points = level.Object.GetBelow<TipsPoint>();
        Assert.NotEmpty(points);
        foreach (var point in points)
        {
            point.AddTips(new CommonRewardEntity(gems, 1), false);
            var tip = point.CurrentElement!;
            Assert.InRange(tip.Transform.Position.Y - tip.Get<SortingGroup>()!.Lift, nearest + 0.01f, counter - 0.01f);
        }
    }
}
