/*
 * Tests random ranges, picks from lists and weighted tables, and the reuse of created list
 * elements. Most random tests gather the distinct results of a hundred draws, which shows both
 * that each expected value turns up and that no other does. The table test counts draws instead,
 * and the element test uses no chance.
 */
using System.Reflection;
using Farmstead.Core;

namespace Farmstead.Framework.Tests.Core;

/// <summary>Everything that draws random numbers, with one seed.</summary>
[Collection(RunningGame.Name)]
public sealed class ChanceTests : IDisposable
{
    private readonly TestHost _game = new();

    public void Dispose() => _game.Dispose();

    [Fact]
    public void RangesReachTheirEnds()
    {
        // The upper end belongs to the range unless it is left out explicitly, so 3 to 5 gives
        // three values or two.
        Assert.Equal([3, 4, 5], Draw(() => new MinMaxInt(3, 5).RandomValue));
        Assert.Equal([3, 4], Draw(() => new MinMaxInt(3, 5).RandomValueExcludeLast));
        Assert.Equal([4], Draw(() => new MinMaxInt(4, 4).RandomValue));
        Assert.Equal([-1, 1], Draw(RandomUtils.RandomSign));
        Assert.Contains(Draw(() => MinMaxInt.All.RandomValue), v => v < 0);
        Assert.Contains(Draw(() => MinMaxInt.All.RandomValue), v => v > 0);
        Assert.All(Draw(() => new MinMaxDouble(1e15, 2e15).RandomValue), v => Assert.InRange(v, 1e15, 2e15));
    }

    [Fact]
    public void PicksLeaveOutWhatIsExcluded()
    {
        int[] numbers = [10, 20, 30];
        Assert.Equal([10, 20, 30], Draw(() => numbers.GetRandomElement()));
        // An element is excluded by its value, an index by its place. When nothing is left to
        // pick, the default comes back, which for numbers looks like a real 0.
        Assert.Equal([10, 30], Draw(() => numbers.GetRandomElement(20)));
        Assert.Equal([1], Draw(() => numbers.GetRandomIndex([0, 2])));
        Assert.Equal([0], Draw(() => numbers.GetRandomElement(numbers)));
        Assert.Equal(0, Array.Empty<int>().GetRandomElement());

        var all = numbers.GetRandomElements(3);
        Assert.Equal(numbers, all.Order());
        Assert.Throws<ArgumentOutOfRangeException>(() => numbers.GetRandomElements(4));
        // Three numbers have 3 x 2 x 1 = 6 orders, so picking all of them also shuffles them.
        Assert.Equal(6, Draw(() => string.Join(' ', numbers.GetRandomElements(3))).Length);
    }

    [Fact]
    public void TablesDrawByWeightAndUseUpWhatIsLimited()
    {
        var table = new RandomData<Prize>();
        table.AddInfo(new Prize { Name = "rare", Chance = 1 });
        table.AddInfo(new Prize { Name = "often", Chance = 3 });
        // Weights 1 and 3 give the rare prize a quarter of the draws, about 1000 of 4000. A count
        // of 0 that was never set does not limit the draws.
        var rare = Enumerable.Range(0, 4000).Count(_ => table.RandomInfo()!.Name == "rare");
        Assert.InRange(rare, 900, 1100);

        var copy = SystemUtils.MakeDeepCopy(table);
        // Two of each prize allow four draws, and the fifth finds nothing. The counts in the
        // source table stay at 0 because the copy has prizes of its own.
        foreach (var prize in copy.Infos) prize.AvailableRandomCount = 2;
        Assert.Equal(["often", "often", "rare", "rare"], Enumerable.Range(0, 4).Select(_ => copy.RandomInfo()!.Name).Order());
        Assert.Null(copy.RandomInfo());
        Assert.Equal([0, 0], table.Infos.Select(p => p.AvailableRandomCount));
    }

    [Fact]
    public void ElementsAreCopiedOnceAndThenHidden()
    {
        var root = new SceneObject("list");
        var creator = root.Add<ElementsCreator<Row>>();
        Author(creator, "_elementTemplate", new SceneObject("row").Add<Row>());
        Author(creator, "_createRoot", root);
        // Fewer rows hide the surplus instead of destroying it, so going from 1 to 2 wakes an old
        // copy. A negative count shows none, and the root ends with the 3 children of the largest
        // request.
        foreach (var (count, shown) in new[] { (3, "111"), (1, "100"), (2, "110"), (-1, "000") })
        {
            creator.Refresh(count);
            Assert.Equal(shown, string.Concat(creator.CreatedElements.Select(r => r.Object.Active ? '1' : '0')));
        }
        Assert.Equal(3, root.Children.Count);
    }

    private static T[] Draw<T>(Func<T> draw) => [.. Enumerable.Range(0, 100).Select(_ => draw()).Distinct().Order()];

    /// <summary>
    /// Sets a private field as authored content would. The field must be declared by the target's
    /// own class, since reflection does not return inherited private fields; a wrong name ends in
    /// an exception.
    /// </summary>
    private static void Author(object target, string field, object value) =>
        target.GetType().GetField(field, BindingFlags.Instance | BindingFlags.NonPublic)!.SetValue(target, value);

    private sealed class Prize : RandomDataInfo, ILimitedRandomData
    {
        [Authored] public string Name { get; set; } = "";

        [Authored] public int AvailableRandomCount { get; set; }
    }

    private sealed class Row : Component;
}
