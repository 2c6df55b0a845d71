/*
 * Keeps a running sum and product over keyed contributions, for numbers, vectors and rotations.
 * ValuesList calls ApplyChanged after a change and raises its event afterwards, so listeners
 * already see the new Sum and Multiplication. The concrete lists supply the starting values and
 * the two operations. ColorsValueList stands apart: it derives from ValuesList directly and has no
 * total, just a rule for joining two colours under one key.
 */
namespace Farmstead.Core;

/// <summary>Contributions with a sum and a product, both in the order of the keys.</summary>
public abstract class NumbersValuesList<T> : ValuesList<T>
{
    /// <summary>
    /// An empty list has not been refreshed yet, so the results are set here. This reads overridden
    /// properties before the derived constructor body has run, so Default and DefaultMult must not
    /// depend on anything set there.
    /// </summary>
    protected NumbersValuesList()
    {
        Sum = Default;
        Multiplication = DefaultMult;
    }

    /// <summary>
    /// A repeated key keeps its first place but takes its last value: a=2, b=3, a=5 ends with Sum 8
    /// and Multiplication 15.
    /// </summary>
    protected NumbersValuesList(IEnumerable<(string Key, T Value)> values) : this()
    {
        foreach (var (key, value) in values) SetValue(key, value);
    }

    public T Sum { get; private set; }

    public T Multiplication { get; private set; }

    /// <summary>The product of nothing.</summary>
    protected abstract T DefaultMult { get; }

    protected abstract T SumValues(T oldValue, T newValue);

    protected abstract T MultValues(T oldValue, T newValue);

    /// <summary>
    /// Adding to an existing key sums within that key, even for the product: 2 and then 3 under one
    /// key count as a single factor 5, not as 6.
    /// </summary>
    protected override T MergeValues(T value1, T value2) => SumValues(value1, value2);

    /// <summary>
    /// Starts over from the neutral values instead of adjusting the old results, so a removed
    /// contribution needs no undoing. A product that held a zero could not be divided back.
    /// </summary>
    protected override void ApplyChanged()
    {
        var sum = Default;
        var product = DefaultMult;
        for (var i = 0; i < Values.Count; i++)
        {
            sum = SumValues(sum, Values[i]);
            product = MultValues(product, Values[i]);
        }
        // Published after the loop, so an exception in an operation leaves both former results in
        // place.
        Sum = sum;
        Multiplication = product;
    }
}

public sealed class FloatValuesList : NumbersValuesList<float>
{
    public FloatValuesList() { }

    public FloatValuesList(IEnumerable<(string Key, float Value)> values) : base(values) { }

    protected override float Default => 0;

    protected override float DefaultMult => 1;

    protected override float SumValues(float oldValue, float newValue) => oldValue + newValue;

    protected override float MultValues(float oldValue, float newValue) => oldValue * newValue;
}

public sealed class DoubleValuesList : NumbersValuesList<double>
{
    protected override double Default => 0;

    protected override double DefaultMult => 1;

    protected override double SumValues(double oldValue, double newValue) => oldValue + newValue;

    protected override double MultValues(double oldValue, double newValue) => oldValue * newValue;
}

public sealed class IntValuesList : NumbersValuesList<int>
{
    public IntValuesList() { }

    public IntValuesList(IEnumerable<(string Key, int Value)> values) : base(values) { }

    protected override int Default => 0;

    protected override int DefaultMult => 1;

    protected override int SumValues(int oldValue, int newValue) => oldValue + newValue;

    protected override int MultValues(int oldValue, int newValue) => oldValue * newValue;
}

public sealed class Vector2ValuesList : NumbersValuesList<Vector2>
{
    public Vector2ValuesList() { }

    public Vector2ValuesList(IEnumerable<(string Key, Vector2 Value)> values) : base(values) { }

    protected override Vector2 Default => Vector2.Zero;

    protected override Vector2 DefaultMult => Vector2.One;

    protected override Vector2 SumValues(Vector2 oldValue, Vector2 newValue) => oldValue + newValue;

    /// <summary>
    /// Multiplies component by component: (2, 3) and (4, 5) give (8, 15).
    /// </summary>
    protected override Vector2 MultValues(Vector2 oldValue, Vector2 newValue) => oldValue * newValue;
}

/// <summary>Its product is the cross product.</summary>
public sealed class Vector3ValuesList : NumbersValuesList<Vector3>
{
    public Vector3ValuesList() { }

    public Vector3ValuesList(IEnumerable<(string Key, Vector3 Value)> values) : base(values) { }

    protected override Vector3 Default => Vector3.Zero;

    protected override Vector3 DefaultMult => Vector3.One;

    protected override Vector3 SumValues(Vector3 oldValue, Vector3 newValue) => oldValue + newValue;

    /// <summary>
    /// Cross products depend on order and grouping, so the order in which the keys came decides the
    /// result.
    /// </summary>
    protected override Vector3 MultValues(Vector3 oldValue, Vector3 newValue) => Vector3.Cross(oldValue, newValue);
}

/// <summary>Rotations, of which the last one added turns first.</summary>
public sealed class QuaternionValuesList : NumbersValuesList<Quaternion>
{
    protected override Quaternion Default => Quaternion.Identity;

    protected override Quaternion DefaultMult => Quaternion.Identity;

    /// <summary>
    /// Rotations combine by multiplication, so Sum and Multiplication are equal here. Adding to an
    /// existing key multiplies onto that key's rotation and keeps its place in the order.
    /// </summary>
    protected override Quaternion SumValues(Quaternion oldValue, Quaternion newValue) => oldValue * newValue;

    protected override Quaternion MultValues(Quaternion oldValue, Quaternion newValue) => oldValue * newValue;
}

/// <summary>Colours of an effect. Two of the same owner give their mean.</summary>
public sealed class ColorsValueList : ValuesList<Color>
{
    protected override Color Default => Color.Clear;

    /// <summary>
    /// The newest colour weighs half, so three additions under one key count a quarter, a quarter
    /// and a half.
    /// </summary>
    protected override Color MergeValues(Color value1, Color value2) => Color.Lerp(value1, value2, 0.5f);
}
