namespace Farmstead.Money;

/// <summary>Says how much experience each level takes. Levels count from 0.</summary>
public abstract class ProgressionConfigImpl
{
    /// <summary>The experience at which a level begins, by the level.</summary>
    public abstract Curve CalculateExpForLvl { get; }

    /// <summary>How many levels there are, the first one included.</summary>
    public int LevelsCount => LastLevel(CalculateExpForLvl) + 1;

    /// <summary>The curve that gives the level for an amount of experience.</summary>
    public abstract Curve CalculateLvlForExp { get; }

    /// <summary>The last level of a curve that gives the experience by level.</summary>
    protected static int LastLevel(Curve curve) => (int)MathF.Round(curve.End);

    protected static Curve ByLevel(IReadOnlyList<float> starts) =>
        new(starts.Select(static (start, level) => new CurveKey(level, start)));

    protected static Curve ByExp(IReadOnlyList<float> starts) =>
        new(starts.Select(static (start, level) => new CurveKey(start, level)));

    protected static float[] SumUp(IEnumerable<float> steps)
    {
        var sum = 0f;
        return [.. steps.Select(step => sum += step)];
    }
}

/// <summary>A curve of the experience that each level takes on top of the one before.</summary>
public sealed class NextLevelConfigImpl : ProgressionConfigImpl
{
    [Authored] private Curve _expForNextLvl = new();

    public override Curve CalculateExpForLvl => ByLevel(Starts);

    public override Curve CalculateLvlForExp => ByExp(Starts);

    private float[] Starts =>
        SumUp(Enumerable.Range(0, LastLevel(_expForNextLvl) + 1).Select(level => _expForNextLvl.Evaluate(level)));
}

/// <summary>A list of the experience that each level takes on top of the one before.</summary>
public sealed class NextLevelListConfigImpl : ProgressionConfigImpl
{
    [Authored(Needed = true, Rising = true)] private List<float> _values = [];

    public override Curve CalculateExpForLvl => ByLevel(SumUp(_values));

    public override Curve CalculateLvlForExp => ByExp(SumUp(_values));
}

/// <summary>A list of the experience at which each level begins.</summary>
public sealed class ResultValueListConfigImpl : ProgressionConfigImpl, ISelfChecking
{
    [Authored(Needed = true)] private List<float> _values = [];

    public override Curve CalculateExpForLvl => ByLevel(_values);

    public override Curve CalculateLvlForExp => ByExp(_values);

    public IEnumerable<string> FindMistakes()
    {
        for (var i = 1; i < _values.Count; i++)
            if (_values[i] <= _values[i - 1]) yield return $"Each level begins later than the one before, but {_values[i]} comes after {_values[i - 1]}.";
    }
}

/// <summary>A curve of the experience at which each level begins.</summary>
public sealed class SumExpConfigImpl : ProgressionConfigImpl
{
    [Authored(Rising = true)] private Curve _expForLvl = new();

    public override Curve CalculateExpForLvl => _expForLvl;

    public override Curve CalculateLvlForExp =>
        ByExp([.. Enumerable.Range(0, LastLevel(_expForLvl) + 1).Select(level => _expForLvl.Evaluate(level))]);
}
