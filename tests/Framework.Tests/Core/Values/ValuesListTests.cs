/*
 * Checks the lists that join contributions, stored under keys, into one result: votes, numbers,
 * priorities, rotations, vectors and colours. The tests set, add to and remove contributions, then
 * compare the joined result, and some also record when OnValueRefreshed is raised. Setting a key
 * again replaces its contribution, while adding joins the new one to the old.
 */
using Farmstead.Core;

namespace Farmstead.Framework.Tests.Core;

public sealed class ValuesListTests
{
    /// <summary>
    /// Each vote is a key and a digit, and a later vote of the same key replaces the earlier one.
    /// Without votes "and" is true and "or" is false. The "or" list names a refusal that stands
    /// before the first yes, even if the result is true, as in "a0 b1".
    /// </summary>
    [Theory]
    [InlineData("", true, "", false, "")]
    [InlineData("a1", true, "", true, "")]
    [InlineData("a1 b0 c0", false, "b", true, "")]
    [InlineData("a1 b0 c0 b1 c1", true, "", true, "")]
    [InlineData("a0 b1", false, "a", true, "a")]
    [InlineData("a0 b0", false, "a", false, "a")]
    public void VotesSayWhoObjected(string votes, bool all, string allFailKey, bool any, string anyFailKey)
    {
        var (and, or) = (new AndBoolValuesList(), new OrBoolValuesList());
        foreach (var vote in votes.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            and.SetValue(vote[..1], vote[1] == '1');
            or.SetValue(vote[..1], vote[1] == '1');
        }
        Assert.Equal((all, allFailKey, any, anyFailKey), (and.Result, and.FailKey, or.Result, or.FailKey));
    }

    [Fact]
    public void ContributionsJoinReplaceAndLeave()
    {
        var list = new IntValuesList([("a", 2), ("b", 3)]);
        var seen = new List<(int Sum, int Product)>();
        list.OnValueRefreshed += () => seen.Add((list.Sum, list.Multiplication));

        list.AddValue("a", 4);
        list.SetValue("a", 1);
        list.AddValue("c", 5);
        list.RemoveValue("a");
        // The key is already gone, so nobody is told. Clear is different and tells even when the
        // list is empty.
        list.RemoveValue("a");
        Assert.Equal([3, 5], list.Values);
        // A missing key reads as 0. The unique count still includes the removed "a" and falls to 0
        // with Clear.
        Assert.Equal((5, 0, 3), (list.GetValue("c"), list.GetValue("a"), list.UniqueCount));
        list.Clear();
        list.Clear();
        // Adding 4 to the 2 of "a" gives 6, so with 3 the sum is 9 and the product 18. An empty
        // list has the sum 0 and the product 1.
        Assert.Equal([(9, 18), (4, 3), (9, 15), (8, 15), (0, 1), (0, 1)], seen);
        Assert.Equal(0, list.UniqueCount);
    }

    [Fact]
    public void TheHighestPriorityCounts()
    {
        var list = new PriorityValuesList<string>();
        var refreshes = 0;
        list.OnValueRefreshed += () => refreshes++;
        Assert.Equal((null, null), (list.MustPriorityValue, list.GetValue(3)));
        list.SetValue(5, "a");
        list.SetValue(10, "b");
        list.SetValue(-1, "c");
        // The text keeps the order in which the priorities were set, not their rank.
        Assert.Equal(("b", "a,b,c"), (list.MustPriorityValue, list.ToString()));
        Assert.Equal(["b", "a"], list.ResultPriorityValue(2));
        list.SetValue(10, "d");
        Assert.Equal(("d", 3), (list.MustPriorityValue, list.UniqueCount));
        list.RemoveValue(5);
        list.RemoveValue(5);
        // Five are asked for, but the two that remain are enough; the list is not padded.
        Assert.Equal(["d", "c"], list.ResultPriorityValue(5));
        // Three first settings, one replacement and one removal make 5 refreshes; the second
        // removal of 5 adds none.
        Assert.Equal(("c", 3, 5), (list.GetValue(-1), list.UniqueCount, refreshes));
    }

    [Fact]
    public void EveryKindJoinsInItsOwnWay()
    {
        var quarter = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, MathF.PI / 2);
        var tilt = Quaternion.CreateFromAxisAngle(Vector3.UnitX, MathF.PI / 2);
        var rotations = new QuaternionValuesList();
        rotations.SetValue("", Quaternion.Identity);
        rotations.SetValue("turn", quarter);
        rotations.SetValue("tilt", tilt);
        // The rotation set last acts first: the tilt takes Y to Z, and the turn about Z leaves it
        // there. In the other order Y would end at -X.
        var turned = Vector3.Transform(Vector3.UnitY, rotations.Sum);
        Assert.True((turned - Vector3.UnitZ).Length() < 1e-6, $"the tilt comes first: {turned}");

        Assert.Equal(new Vector3(2, 2, 3), new Vector3ValuesList([("a", new(1, 2, 3)), ("b", new(1, 0, 0))]).Sum);

        var colors = new ColorsValueList();
        colors.AddValue("a", new Color(1, 0, 0));
        colors.AddValue("a", new Color(0, 0, 1));
        // Adding a colour under a known key mixes the two evenly, so red and blue give half of
        // each.
        Assert.Equal(new Color(0.5f, 0, 0.5f), colors.Values[0]);
    }
}
