using Farmstead.Configs;
using Farmstead.Core;
using Farmstead.Levels;

namespace Farmstead.Game.Tests.Levels;

[Collection(RunningGame.Name)]
public sealed class DoorTests
{
    [Fact]
    public void FeaturesOpenOneAfterTheOtherAndStayOpen()
    {
        using var game = new StartedGame();
        var (shop, barn) = (new Wish(), new Wish());
        List<FeatureDoor> all = [Door("shop", shop), Door("barn", barn)];
        GameConfigsProvider.Instance.GetConfig<FeatureDoorsConfig>()!.With("doors", all);
        var doors = FeatureDoorsManager.Instance;
        List<string> opened = [];
        doors.OnOpened += door => opened.Add(door.Name);
        game.Host.Step(15);
        Assert.Equal(all[0], doors.Next);

        (shop.Holds, barn.Holds) = (true, true);
        game.Host.Step(25);
        shop.Holds = false;
        Assert.Equal(["shop", "barn"], opened);
        Assert.Null(doors.Next);
        Assert.True(CommonConditionsUtils.IsConditionsSuccess([new DoorOpenCondition().With("door", all[0])]));
    }

    private static FeatureDoor Door(string name, Wish wish) => new FeatureDoor { Name = name }.With("conditions", new List<CommonConditionBase> { wish });

    private sealed class Wish : OneCommonConditionBase
    {
        public bool Holds { get; set; }

        public override IConditionController? ConditionController => null;

        protected override bool IsSuccessImpl => Holds;
    }
}
