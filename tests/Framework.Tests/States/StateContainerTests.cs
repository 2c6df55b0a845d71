/*
 * Checks lookups that go from a state to a value, and from an amount of memory to a quality level.
 * The containers are filled by hand and need no running game. Searches go through the entries in
 * order, so the order of a list is part of its meaning.
 */
using Farmstead.Core;
using Farmstead.States;
using Farmstead.Ui;

namespace Farmstead.Framework.Tests.States;

public sealed class StateContainerTests
{
    [Fact]
    public void TheFirstEntryOfAStateCounts()
    {
        var byNumber = new ValueContainer<string, int>
        {
            Infos = [new() { State = 2, Value = "first" }, new() { State = 2, Value = "second" }],
        };
        // An unknown state gives the default of the value type: null for a string here, 0 for a
        // number below.
        Assert.Equal(("first", null), (byNumber.GetValue(2), byNumber.GetValue(3)));
        var key = new string("milk");
        var byObject = new ObjectContainer<int, string> { Infos = [new() { State = key, Value = 5 }] };
        // The second key has the same letters but is another object, so it is not found: keys are
        // compared by reference.
        Assert.Equal((5, 0), (byObject.GetValue(key), byObject.GetValue(new string("milk".AsSpan()))));
    }

    [Fact]
    public void OnlyTheElementsOfTheStateAreOn()
    {
        Switch shared = new(), other = new();
        var switcher = new SwitcherValueContainer<int>
        {
            Infos = [Entry(1, shared), Entry(2, other), Entry(3, shared), new() { State = 4, Value = new StateSwitchableInfo() }],
        };
        Assert.Same(shared, switcher.ApplyState(1)!.Switchable);
        Assert.Equal((true, false), (shared.IsOn, other.IsOn));
        switcher.ApplyState(2);
        Assert.Equal((false, true), (shared.IsOn, other.IsOn));
        // A state without an entry turns everything off.
        Assert.Null(switcher.ApplyState(7));
        Assert.Equal((false, false), (shared.IsOn, other.IsOn));
    }

    private static ContainerBase<StateSwitchableInfo, int>.StateInfo Entry(int state, Switch element) =>
        new() { State = state, Value = new StateSwitchableInfo { Switchable = element } };

    private sealed class Switch : SwitchableUiElementBase
    {
        public bool IsOn { get; private set; }

        protected override void SetActivity(bool isActive) => IsOn = isActive;
    }

    /// <summary>
    /// With limits of 2048, 4096 and 8192, exactly 4096 is not below its own limit and falls to the
    /// next kind, index 2. 16384 is above them all and gets the last.
    /// </summary>
    [Theory]
    [InlineData(1000, 0)]
    [InlineData(4096, 2)]
    [InlineData(16384, 2)]
    public void AMachineBelongsToTheFirstKindWithMoreMemory(float megabytes, int expected)
    {
        var kinds = new DeviceSpecificSettingsStorage();
        foreach (var most in (float[])[2048, 4096, 8192]) kinds.QualityInfos.Add(new DeviceSpecificInfo { MaxSystemMemory = most });
        Assert.Equal(expected, kinds.CalculateQuality(megabytes));
    }
}
