namespace Farmstead.Core;

/// <summary>A range of decimals, both ends included.</summary>
[Authored(Signed = true)]
public readonly record struct MinMaxFloat(float Min, float Max) : IRange
{
    public static readonly MinMaxFloat Positive = new(0, float.MaxValue);
    public static readonly MinMaxFloat Negative = new(-float.MaxValue, 0);
    public static readonly MinMaxFloat All = new(-float.MaxValue, float.MaxValue);
    public static readonly MinMaxFloat Progress = new(0, 1);

    public float Size => Max - Min;

    public float RandomValue => Chance.Range(Min, Max);

    public float Clamp(float value) => value < Min ? Min : value > Max ? Max : value;

    public float ValueByRatio(float ratio) => Min + (Max - Min) * ratio;

    /// <summary>
    /// How far a value lies on the way through the range, beyond the ends too; for a range without width, the answer that the
    /// caller gives for it.
    /// </summary>
    public float RatioByValue(float value, float nanRatio = 1) =>
        MathUtils.IsEquals(Min, Max) ? nanRatio : (value - Min) / (Max - Min);

    /// <summary>How far a value lies outside the range.</summary>
    public float Distance(float value) => Math.Abs(value - Clamp(value));

    double IRange.Lowest => Min;

    double IRange.Highest => Max;

    public bool IsInside(float value) => value >= Min && value <= Max;

    public bool IsOutside(float value) => value < Min || value > Max;

    public override string ToString() => FormattableString.Invariant($"MIN:{Min}/MAX:{Max}");
}

/// <summary>A range of amounts. Its random value never reaches the upper end.</summary>
[Authored(Signed = true)]
public readonly record struct MinMaxDouble(double Min, double Max) : IRange
{
    public static readonly MinMaxDouble All = new(-double.MaxValue, double.MaxValue);

    public double RandomValue => RandomUtils.Range(Min, Max);

    public double Clamp(double value) => Math.Clamp(value, Min, Max);

    public double ValueByRatio(double ratio) => Min + (Max - Min) * ratio;

    public float RatioByValue(double value, float nanRatio = 1) =>
        MathUtils.IsEquals(Min, Max) ? nanRatio : (float)((value - Min) / (Max - Min));

    public double Distance(double value) => Math.Abs(value - Clamp(value));

    double IRange.Lowest => Min;

    double IRange.Highest => Max;

    public bool IsInside(double value) => value >= Min && value <= Max;

    public bool IsOutside(double value) => value < Min || value > Max;

    public override string ToString() => FormattableString.Invariant($"MIN:{Min}/MAX:{Max}");
}

/// <summary>A range of whole numbers, both ends included.</summary>
[Authored(Signed = true)]
public readonly record struct MinMaxInt(int Min, int Max) : IRange
{
    public static readonly MinMaxInt One = new(1, 1);
    public static readonly MinMaxInt All = new(int.MinValue, int.MaxValue);

    public int RandomValue => Max <= Min ? Min : (int)(Min + (long)(Chance.Share * ((long)Max - Min + 1)));

    public int RandomValueExcludeLast => Chance.Range(Min, Max);

    public int Clamp(int value) => value < Min ? Min : value > Max ? Max : value;

    public int ValueByRatio(float ratio, ValueRoundType roundType = ValueRoundType.Round) =>
        MathUtils.RoundToInt(FloatValueByRatio(ratio), roundType);

    public float FloatValueByRatio(float ratio) => ((float)Max - Min) * ratio + Min;

    public float RatioByValue(int value, float nanRatio = 1) => Min == Max ? nanRatio : ((float)value - Min) / ((float)Max - Min);

    double IRange.Lowest => Min;

    double IRange.Highest => Max;

    public bool IsInside(int value) => value >= Min && value <= Max;

    public bool IsOutside(int value) => value < Min || value > Max;

    public override string ToString() => FormattableString.Invariant($"MIN:{Min}/MAX:{Max}");
}

/// <summary>An upright rectangle, within which chance can pick a point: how far it reaches in each direction.</summary>
[Authored]
public readonly record struct MinMaxVector2(MinMaxFloat X, MinMaxFloat Y)
{
    public MinMaxVector2(Vector2 min, Vector2 max) : this(new MinMaxFloat(min.X, max.X), new MinMaxFloat(min.Y, max.Y)) { }

    public Vector2 RandomValue => new(X.RandomValue, Y.RandomValue);

    public Vector2 Clamp(Vector2 value) => new(X.Clamp(value.X), Y.Clamp(value.Y));

    public Vector2 ValueByRatio(float ratio) => new(X.ValueByRatio(ratio), Y.ValueByRatio(ratio));

    /// <summary>
    /// How far a point lies on the way from one corner of the area to the opposite one: the mean of both directions.
    /// </summary>
    public float RatioByValue(Vector2 value) => (X.RatioByValue(value.X) + Y.RatioByValue(value.Y)) / 2;
}

/// <summary>A box in space: how far it reaches in each direction.</summary>
[Authored]
public readonly record struct MinMaxVector3(MinMaxFloat X, MinMaxFloat Y, MinMaxFloat Z)
{
    public MinMaxVector3(Vector3 min, Vector3 max)
        : this(new MinMaxFloat(min.X, max.X), new MinMaxFloat(min.Y, max.Y), new MinMaxFloat(min.Z, max.Z)) { }

    public Vector3 RandomValue => new(X.RandomValue, Y.RandomValue, Z.RandomValue);

    public Vector3 Clamp(Vector3 value) => new(X.Clamp(value.X), Y.Clamp(value.Y), Z.Clamp(value.Z));

    public Vector3 ValueByRatio(float ratio) => new(X.ValueByRatio(ratio), Y.ValueByRatio(ratio), Z.ValueByRatio(ratio));

    /// <summary>How far a point lies on the way from one corner of a box to the other: the mean of all directions.</summary>
    public float RatioByValue(Vector3 value) => (X.RatioByValue(value.X) + Y.RatioByValue(value.Y) + Z.RatioByValue(value.Z)) / 3;
}
