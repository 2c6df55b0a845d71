using Farmstead.Levels;
using Farmstead.Ui;

namespace Farmstead.Game.Tests.Levels;

public sealed class MarksTests
{
    [Fact]
    public void OneThingIsMarkedAtATimeAndTheOthersWait()
    {
        var marks = new LevelWocController();
        var shown = new Shown();
        Thing investor = new(), critic = new(), helper = new();
        foreach (var thing in (Thing[])[investor, critic, helper]) marks.TryAddTarget(thing, shown);
        Assert.Equal([investor], shown.Things);
        marks.TryRemoveTarget(investor, shown);
        Assert.Equal([critic], shown.Things);
        marks.TryRemoveTarget(helper, shown);
        Assert.Equal([critic], shown.Things);
        marks.TryRemoveTarget(critic, shown);
        Assert.Empty(shown.Things);
    }

    private sealed class Thing : IWocTarget
    {
        public Vector3 WorldObjectPosition => default;
    }

    private sealed class Shown : IWocConnector
    {
        public List<IWocTarget> Things { get; } = [];

        public void AddTarget(IWocTarget target) => Things.Add(target);

        public void RemoveTarget(IWocTarget target) => Things.Remove(target);
    }
}
