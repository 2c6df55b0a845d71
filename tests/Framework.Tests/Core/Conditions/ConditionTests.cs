/*
 * Tests how conditions are judged, singly, in nested groups and in containers that watch for
 * changes. Small conditions with fixed answers show the order of evaluation, while others hang on
 * a changeable number or a service whose listeners can be seen. Containers are built first, then
 * the watched value or the game's clock is changed, and the outcome is read from the container.
 */
using Farmstead.Core;
using Farmstead.Services;

namespace Farmstead.Framework.Tests.Core;

/// <summary>
/// Tests of one xUnit collection do not run side by side, which matters because the conditions use
/// shared state such as the date manager.
/// </summary>
[Collection(RunningGame.Name)]
public sealed class ConditionTests : IDisposable
{
    private static readonly Plain Yes = new(true);
    private static readonly Plain No = new(false);
    /// <summary>
    /// Throws when evaluated, so a list that passes with it inside proves that evaluation stopped
    /// earlier.
    /// </summary>
    private static readonly Plain Unasked = new(null);

    private readonly TestHost _game = new();

    /// <summary>Lists of conditions, and which of them decides that the list fails.</summary>
    public static TheoryData<CommonConditionBase[], CommonConditionBase?> Lists => new()
    {
        { [], null },
        { [Yes, No, Unasked], No },
        { [Yes, new AndCondition(Yes, No, Unasked)], No },
        { [new OrCondition(No, Yes, Unasked), new OrCondition(), new AndCondition()], null },
        { [new OrCondition(new Plain(false), No)], No },
    };

    public void Dispose() => _game.Dispose();

    [Theory]
    [MemberData(nameof(Lists))]
    public void TheFirstFailureDecides(CommonConditionBase[] conditions, CommonConditionBase? expected)
    {
        // The reported failure is the innermost condition, not the group: a list with an "and"
        // group of Yes, No and Unasked reports No. An "or" group whose members all fail reports
        // the last of them. Empty lists and empty groups succeed.
        Assert.Equal(expected is null, CommonConditionsUtils.IsConditionsSuccess(conditions, out var failed));
        Assert.Same(expected, failed);
    }

    [Fact]
    public void AContainerFollowsWhatItsConditionsWatch()
    {
        var eggs = new ChangeableValue<int>();
        var container = new ConditionsContainer();
        Assert.True(container.IsSuccess.Value);
        var enough = new AtLeast(eggs, 3);
        // With no eggs all three limits fail, and the first one met in depth, at least 3, is
        // reported.
        container.AddConditions([new AndCondition(enough, new AtLeast(eggs, 1)), new AtLeast(eggs, 2)]);
        Assert.Equal((false, enough), (container.IsSuccess.Value, container.FailCondition));
        var changes = 0;
        container.IsSuccess.OnValueChangedEvent += _ => changes++;
        // One egg leaves the container failing, so nothing is raised. Three eggs satisfy every
        // limit, and although several conditions watch the same number, the listener hears a
        // single change.
        eggs.Value = 1;
        eggs.Value = 3;
        Assert.Equal((true, null, 1), (container.IsSuccess.Value, container.FailCondition, changes));
    }

    /// <summary>Each level has groups of its own and watches services that stay.</summary>
    [Fact]
    public void AGroupLeavesWhatItWatchesWithItsLastListener()
    {
        var level = new FollowPhase();
        var service = new Service();
        // The service is two groups deep, so its listener must be passed down through both and
        // taken back the same way. Otherwise a service that outlives the level would keep hold of
        // the level's groups.
        level.Hear([new OrCondition(new AndCondition(new Watching(service)))], () => { });
        Assert.NotNull(service.Listeners);
        level.StopFollowing();
        Assert.Null(service.Listeners);
    }

    [Fact]
    public void ATimerHoldsWhenItsTimeHasPassedOnTheGamesClock()
    {
        var container = new ConditionsContainer([new CustomTimerCondition(TimeSpan.FromMinutes(5))]);
        Assert.False(container.IsSuccess.Value);
        // Moving the game's clock is enough to end the five minutes; the step then lets the
        // container take in the new answer.
        CommonDateManager.Instance.AddDebugTime(TimeSpan.FromMinutes(5));
        _game.Step();
        Assert.True(container.IsSuccess.Value);
    }

    private sealed class Plain(bool? answer) : OneCommonConditionBase
    {
        public override IConditionController? ConditionController => null;

        protected override bool IsSuccessImpl => answer ?? throw new InvalidOperationException("Nobody should ask.");
    }

    private sealed class Service : IConditionController
    {
        public event Action? OnConditionRefresh
        {
            add => Listeners += value;
            remove => Listeners -= value;
        }

        /// <summary>
        /// Becomes null again once the last handler is removed, which is how the test sees that
        /// nobody listens.
        /// </summary>
        public Action? Listeners { get; private set; }
    }

    private sealed class Watching(Service service) : OneCommonConditionBase
    {
        public override IConditionController ConditionController => service;

        protected override bool IsSuccessImpl => true;
    }

    private sealed class AtLeast(ChangeableValue<int> count, int least) : OneCommonConditionBase
    {
        public override IConditionController ConditionController => count;

        protected override bool IsSuccessImpl => count.Value >= least;
    }
}
