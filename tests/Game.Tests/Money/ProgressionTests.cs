/*
 * Checks that four ways of writing down a level progression lead to the same levels, and how a
 * controller built on such a progression limits its value and tells of changes. The setup is the
 * part that reckons: it turns a value into a level and into a share of the way to the next one.
 * The controller keeps the current value and raises the events. The tests need no running game,
 * since With puts the numbers straight into the named fields of each configuration.
 */
using Farmstead.Money;

namespace Farmstead.Game.Tests.Money;

public sealed class ProgressionTests
{
    /// <summary>
    /// Steps holds what each level costs on its own and Starts the running sum of it: 100, then 100
    /// + 200 = 300, then 300 + 300 = 600.
    /// </summary>
    private static readonly CurveKey[] Steps = [new(0, 100), new(1, 200), new(2, 300)];
    private static readonly CurveKey[] Starts = [new(0, 100), new(1, 300), new(2, 600)];

    /// <summary>Four ways to write the same: levels begin at 100, 300 and 600.</summary>
    public static TheoryData<ProgressionConfigImpl> Ways =>
    [
        new NextLevelConfigImpl().With("expForNextLvl", new Curve(Steps)),
        new NextLevelListConfigImpl().With("values", new List<float> { 100, 200, 300 }),
        new ResultValueListConfigImpl().With("values", new List<float> { 100, 300, 600 }),
        new SumExpConfigImpl().With("expForLvl", new Curve(Starts)),
    ];

    [Theory]
    [MemberData(nameof(Ways))]
    public void ExperienceLeadsToTheSameLevelHoweverItIsWritten(ProgressionConfigImpl way)
    {
        var setup = new CommonProgressionSetup(way);
        Assert.Equal((100, 600, 2, 300), (setup.MinValue, setup.MaxValue, setup.MaxLevel, setup.ExpForLevel(2)));
        // The values lie on both sides of each threshold: 299 is still level 0 and 300 is level 1.
        // 50 lies below the first threshold and stays at 0, 900 lies beyond the last and stays at
        // 2.
        float[] values = [50, 100, 299, 300, 450, 599, 600, 900];
        Assert.Equal([0, 0, 0, 1, 1, 1, 2, 2], values.Select(setup.LevelForValue));
        // 450 is halfway from 300 to 600, which gives 0.5. The last level has no next one, so its
        // share is full.
        Assert.Equal([0.5f, 1], new[] { 450f, 600 }.Select(setup.RatioForValue));
    }

    [Fact]
    public void EveryValueIsToldButOnlyANewLevelAsALevel()
    {
        var progress = new CommonProgressionController(new ResultValueListConfigImpl().With("values", new List<float> { 100, 300, 600 }));
        Assert.Equal((100, 0), (progress.CurrentValue, progress.CurrentLevel));
        var told = new List<string>();
        progress.OnLevelChanged += (old, level) => told.Add($"{old}>{level}");
        progress.OnProgressChanged += value => told.Add($"{value}");
        progress.OnProgressEmptied += () => told.Add("empty");
        // 250 is told twice, as the same value counts too, but brings no level. 900 is cut to 600
        // and jumps from level 0 to 2 in one message. 0 is raised to the minimum of 100, which
        // counts as emptied. The level is told before the value.
        foreach (var value in (float[])[250, 250, 900, 0]) progress.CurrentValue = value;
        Assert.Equal(["250", "250", "0>2", "600", "2>0", "100", "empty"], told);

        // From here on a full progression stays full: setting 300 at 600 changes nothing and
        // raises no event.
        progress.CanDecreaseOnMaxLevel = false;
        progress.CurrentValue = 600;
        told.Clear();
        progress.CurrentValue = 300;
        Assert.Empty(told);
        Assert.True(progress.IsMax);
    }

    [Fact]
    public void ALowerLastLevelEndsItEarlier()
    {
        var setup = new CommonProgressionSetup(new ResultValueListConfigImpl().With("values", new List<float> { 0, 10, 20, 30 }));
        // The 2 is the last level that may be reached. Level 2 begins at 20, so 99 is cut to 20
        // although the list goes on to 30.
        var progress = new CommonProgressionController(new CommonProgressionInitInfo(setup, 2)) { CurrentValue = 99 };
        Assert.Equal((20, 2, 2), (progress.CurrentValue, progress.CurrentLevel, progress.MaxLevel));
    }
}
