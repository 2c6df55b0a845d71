/*
 * Checks that WholeChange holds back the notifications of two changeable values until Finish, so
 * each listener then reads both new values, even when another listener throws.
 */
using Farmstead.Core;

namespace Farmstead.Framework.Tests.Core;

public sealed class WholeChangeTests
{
    /// <summary>Everybody sees the whole change in whatever order they are called, and although one of them fails.</summary>
    [Fact]
    public void EverybodySeesAllOfItAtOnce()
    {
        using var host = new TestHost();
        var (price, name) = (new ChangeableValue<int>(), new ChangeableValueObject<string>("plot"));
        var seen = new List<string>();
        price.OnValueChangedEvent += () => throw new TimeoutException("gone");
        price.OnValueChangedEvent += () => seen.Add($"{price.Value} {name.Value}");
        name.OnValueChangedEvent += _ => seen.Add($"{price.Value} {name.Value}");
        var change = new WholeChange();
        change.Set(price, 5);
        change.Set(name, "stall");
        // Setting price a second time must not earn it a second notification: the list ends with
        // two entries, one from each listener that works.
        change.Set(price, 5);
        Assert.Empty(seen);
        change.Finish();
        Assert.Equal(["5 stall", "5 stall"], seen);
        Assert.Contains("gone", Assert.Single(host.TakeErrors()), StringComparison.Ordinal);
    }
}
