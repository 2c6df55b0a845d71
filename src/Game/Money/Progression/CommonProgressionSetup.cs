using Farmstead.Core;

namespace Farmstead.Money;

/// <summary>The settings that say how much experience each next level takes.</summary>
public sealed class CommonProgressionConfig : ConfigAsset
{
    private CommonProgressionSetup? _dummyProgression;

    [Authored] public ProgressionConfigImpl Impl { get; private set; } = new SumExpConfigImpl();

    /// <summary>Tells which level an amount of experience reaches, for those who only look that up.</summary>
    public CommonProgressionSetup DummyProgression => _dummyProgression ??= new CommonProgressionSetup(Impl);
}

/// <summary>Finds the level that is reached with so much experience, and the experience that a level takes.</summary>
public sealed class CommonProgressionSetup
{
    private const float Accuracy = 0.001f;

    public CommonProgressionSetup(ProgressionConfigImpl impl)
    {
        Impl = impl;
        LevelForExperience = impl.CalculateLvlForExp.Copy();
        ExperienceForLevel = impl.CalculateExpForLvl.Copy();
        MinValue = ExperienceForLevel.Keys[0].Value;
        MaxLevel = (int)MathF.Round(ExperienceForLevel.End);
        LevelRange = new MinMaxInt(0, MaxLevel);
        MaxValueCurve = ExperienceForLevel.Keys[^1].Value;
    }

    public ProgressionConfigImpl Impl { get; set; }

    public int MaxLevel { get; set; }

    public float MinValue { get; set; }

    public float MaxValueCurve { get; set; }

    public MinMaxInt LevelRange { get; set; }

    public Curve LevelForExperience { get; set; }

    public Curve ExperienceForLevel { get; set; }

    public float MaxValue => ValueForLevel(MaxLevel);

    /// <summary>The experience at which a level begins.</summary>
    public float ValueForLevel(int level) => ExperienceForLevel.Evaluate(level);

    public int LevelForValue(float value) => (int)MathF.Floor(LevelForExperience.Evaluate(value));

    /// <summary>How far an experience is on its way to the next level; 1 on the last level.</summary>
    public float RatioForValue(float value)
    {
        var (start, end) = MinMaxForLevel(LevelForValue(value));
        return MathUtils.IsEquals(start, end, Accuracy) ? 1 : (value - start) / (end - start);
    }

    /// <summary>How much experience it takes to get from the level before to this one.</summary>
    public float ExpForLevel(int level) => level == 0 ? ValueForLevel(0) : ValueForLevel(level) - ValueForLevel(level - 1);

    public float ExpForRatio(float ratio, int levelOffset) => ExperienceForLevel.Evaluate((MaxLevel + levelOffset) * ratio);

    public MinMaxFloat MinMaxForLevel(int level) => new(ValueForLevel(level), ValueForLevel(level + 1));
}

/// <summary>
/// How the level of something, such as a piece of clothing, grows with its experience. The last level may be another one than
/// usual.
/// </summary>
/// <param name="MaxLevel">The highest level. Above 0 it changes the setup, for everybody who uses it.</param>
public readonly record struct CommonProgressionInitInfo(CommonProgressionSetup Settings, int MaxLevel);
