/*
 * Checks when a changeable value tells its listeners, in which order, and what they can read at
 * that moment. The listeners write to _trace, and AssertTrace compares and empties it, so each
 * check covers just the writes since the last one. Plain values and references differ in how they
 * compare and in when the new value becomes visible.
 */
using Farmstead.Core;

namespace Farmstead.Framework.Tests.Core;

public sealed class ChangeableValueTests
{
    private readonly List<string> _trace = [];

    [Fact]
    public void TheFirstWriteTellsEverybodyAndAnEqualOneNobody()
    {
        var value = new ChangeableValue<float>(1);
        value.OnOldValueRemovedEvent += old => _trace.Add($"old {old} now {value.Value}");
        value.OnValueChangedEvent += now => _trace.Add($"new {now}");
        value.OnConditionRefresh += () => _trace.Add("refresh");

        // The first write is told even though it equals the starting value; the second is silent.
        value.Value = 1;
        value.Value = 1;
        AssertTrace("old 1 now 1", "new 1", "refresh");
        value.Value = float.NaN;
        // NaN counts as equal to itself here, unlike with the == operator, so the second write is
        // silent.
        value.Value = float.NaN;
        AssertTrace("old 1 now NaN", "new NaN", "refresh");
        // Removing goes back to the starting value without telling anybody, and the next write
        // counts as a change from 1.
        value.RemoveValue();
        Assert.Equal((1, false), (value.Value, value.HasValue));
        AssertTrace();
        value.Value = float.NaN;
        AssertTrace("old 1 now NaN", "new NaN", "refresh");
    }

    [Fact]
    public void ReferencesAreComparedByIdentityAndReplacedLate()
    {
        var value = new ChangeableValueObject<string>("none");
        value.OnOldValueRemovedEvent += old => _trace.Add($"old {old} now {value.Value}");
        value.OnValueChangedEvent += now => _trace.Add($"new {now}");
        value.OnConditionRefresh += () => _trace.Add("refresh");

        // A string made at run time is a different object from the literal, which lets the test
        // tell identity from equal text.
        var milk = new string("milk");
        value.Value = milk;
        value.Value = milk;
        // The old value is still in place when its removal is told, whereas a plain value has
        // already been replaced by then.
        AssertTrace("old none now none", "new milk", "refresh");
        value.Value = new string("milk".AsSpan());
        AssertTrace("old milk now milk", "new milk", "refresh");
        // Null brings back the starting text, and writing it again is told again.
        value.Value = null;
        value.Value = null;
        AssertTrace("old milk now milk", "new none", "refresh", "old none now none", "new none", "refresh");
    }

    [Fact]
    public void AWriteFromACallbackLeavesTheOthersOnlyTheNewestValue()
    {
        var value = new ChangeableValue<int>();
        value.OnValueChangedEvent += now =>
        {
            _trace.Add($"A{now}");
            if (now == 2) value.Value = 3;
        };
        value.OnValueChangedEvent += now => _trace.Add($"B{now}");
        value.OnConditionRefresh += () => _trace.Add("refresh");
        value.Value = 2;
        // A writes 3 while 2 is being told, so B hears 3 but not 2. The refresh comes twice, once
        // for each write.
        AssertTrace("A2", "A3", "B3", "refresh", "refresh");
    }

    [Fact]
    public void ChangesCostNoMemory()
    {
        var value = new ChangeableValue<double>();
        var sum = 0.0;
        value.OnValueChangedEvent += now => sum += now;
        // Two writes before the measurement take care of what is allocated on first use. The loop
        // starts from 2, so each of its writes is a real change.
        value.Value = 1;
        value.Value = 2;
        Assert.Equal(0, Memory.AllocatedBy(() =>
        {
            for (var i = 0; i < 100; i++) value.Value = i;
        }));
    }

    /// <summary>
    /// Called without arguments it asserts that nothing was told.
    /// </summary>
    private void AssertTrace(params string[] expected)
    {
        Assert.Equal(expected, _trace);
        _trace.Clear();
    }
}
