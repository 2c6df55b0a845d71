/*
 * Tests how two small list types grow and fill their places.
 */
using Farmstead.Core;

namespace Farmstead.Framework.Tests.Core;

public sealed class SmallListsTests
{
    [Theory]
    [InlineData(10000, "4 8 16 32")]
    [InlineData(8, "4 8 12 16 20")]
    public void ABigListGrowsSlowly(int bigCapacity, string capacities)
    {
        // Capacity starts at 4 and doubles while small. Once it reaches the given limit of 8 it
        // grows by 4, which wastes less room but copies more often.
        var list = new CustomList<int>(0, bigCapacity);
        var seen = new List<int>();
        for (var i = 0; i < 20; i++)
        {
            list.Add(i);
            if (seen.LastOrDefault() != list.Capacity) seen.Add(list.Capacity);
        }
        Assert.Equal(capacities, string.Join(' ', seen));
        Assert.Equal((19, 20), (list[19], list.Count));
        list.Clear();
        Assert.Equal("Out of range in CustomList", Assert.Throws<IndexOutOfRangeException>(() => list[0]).Message);
    }

    [Fact]
    public void FreePlacesAreTakenFirst()
    {
        var list = new FlexList<int>(3, 0);
        list.AddInDefault(5);
        // Putting 7 at index 0 pushes 5 to the next free place. Index 10 lies past the end, so 9
        // takes the first free place and the list becomes one longer. Once no place is free, 1 is
        // appended.
        list.AddItemAtIndex(7, 0);
        list.AddItemAtIndex(9, 10);
        Assert.Equal([7, 5, 9, 0], list);
        list.AddItemAtIndex(3, 3);
        list.AddInDefault(1);
        Assert.Equal([7, 5, 9, 3, 1], list);
    }
}
