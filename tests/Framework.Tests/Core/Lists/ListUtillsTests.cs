/*
 * Tests index clamping, list and dictionary helpers, and removal from lists whose elements store
 * their own index. The helpers change the lists they are given, so within a test each expected
 * result builds on the calls before it.
 */
using Farmstead.Core;

namespace Farmstead.Framework.Tests.Core;

public sealed class ListUtillsTests
{
    [Theory]
    [InlineData(5, -9, 0, 4, 4, false)]
    [InlineData(5, -1, 0, 4, 1, false)]
    [InlineData(5, 3, 3, 3, 3, true)]
    [InlineData(5, 5, 4, 0, 0, false)]
    [InlineData(5, 12, 4, 0, 2, false)]
    [InlineData(0, -7, 0, -1, 7, false)]
    [InlineData(0, 0, -1, 0, 0, false)]
    public void IndexesAreMadeToFit(int count, int index, int nearest, int circle, int remainder, bool isCorrect)
    {
        var list = new int[count];
        // With 5 elements, 12 clamps to 4, goes round to 0 and leaves remainder 2. Going round
        // jumps to the opposite end however far off the index is. The remainder ignores the sign,
        // so -1 gives 1 and not 4.
        Assert.Equal((nearest, circle, remainder, isCorrect),
            (list.ClampIndex(index), list.ClampIndexCircle(index), list.ClampIndexByRemainder(index),
            list.IsIndexCorrect(index)));
    }

    [Fact]
    public void ElementsWithoutOrderLeaveAtOnceAndTheOthersKnowTheirPlaces()
    {
        // The first way fills the gap with the last element, so only D moves; the second shifts C
        // and D and keeps the order. Both must renew the stored indexes.
        AssertLeft("ADC", ListUtills.RemoveUnorderedElement);
        AssertLeft("ACD", ListUtills.RemoveUnorderedElementDefault);

        static void AssertLeft(string names, Action<List<Element>, Element> remove)
        {
            var list = new List<Element>();
            foreach (var name in "ABCD") ListUtills.AddUnorderedElement(list, new Element(name));
            remove(list, list[1]);
            Assert.Equal(names, string.Concat(list.Select(e => e.Name)));
            Assert.Equal([0, 1, 2], list.Select(e => e.ListIndex));
        }
    }

    [Fact]
    public void SmallHelpersDoWhatTheySay()
    {
        List<string> list = ["a", "b", "c"];
        // The element changes places with the one at the new index, so a, b, c becomes c, b, a. An
        // element that is not in the list changes nothing.
        list.SetNewIndex("c", 0);
        list.SetNewIndex("x", 0);
        Assert.Equal(["c", "b", "a"], list);
        Assert.Equal("a", list.ExtractLastItem());
        Assert.Equal(["c", "b"], list.GetFirstNElements(7));
        Assert.Equal("1, 1", list.ToJoinedString(e => e.Length, ", "));
        Assert.False(new object[] { 1, "a" }.TryGetTElement<Exception>(out _));

        var lists = new Dictionary<string, List<int>>();
        // A missing key gets a new list that is stored, so the second call returns the same one.
        Assert.Same(lists.ExtractValue("new"), lists.ExtractValue("new"));
    }

    [Fact]
    public void ReadingAFlagAddsIt()
    {
        var flags = new SafeDictionary<string, int>();
        // The reads run from left to right. Reading "seen" stores 0, and the first call for
        // "level" stores 3, so the later default of 7 is not used.
        Assert.Equal((0, 3, 3), (flags["seen"], flags.GetValueSave("level", 3), flags.GetValueSave("level", 7)));
        Assert.Equal(["seen", "level"], flags.Keys);
    }

    private sealed record Element(char Name) : IUnorderedListElement
    {
        public int ListIndex { get; set; }
    }
}
