namespace Farmstead.Core;

/// <summary>
/// Numbers or the like that several owners contribute, with their sum and product, both in the order of the owners' keys.
/// </summary>
public abstract class NumbersValuesList<T> : ValuesList<T>
{
    protected NumbersValuesList()
    {
        Sum = Default;
        Multiplication = DefaultMult;
    }

    protected NumbersValuesList(IEnumerable<(string Key, T Value)> values) : this()
    {
        foreach (var (key, value) in values) SetValue(key, value);
    }

    public T Sum { get; private set; }

    public T Multiplication { get; private set; }

    /// <summary>The product of a list of numbers while the list is empty.</summary>
    protected abstract T DefaultMult { get; }

    protected abstract T SumValues(T oldValue, T newValue);

    protected abstract T MultValues(T oldValue, T newValue);

    protected override T MergeValues(T value1, T value2) => SumValues(value1, value2);

    protected override void ApplyChanged()
    {
        var sum = Default;
        var product = DefaultMult;
        for (var i = 0; i < Values.Count; i++)
        {
            sum = SumValues(sum, Values[i]);
            product = MultValues(product, Values[i]);
        }
        Sum = sum;
        Multiplication = product;
    }
}

/// <summary>A list of plain numbers under keys, with their sum and product.</summary>
public abstract class PlainNumbersValuesList<T> : NumbersValuesList<T> where T : INumber<T>
{
    protected PlainNumbersValuesList() { }

    protected PlainNumbersValuesList(IEnumerable<(string Key, T Value)> values) : base(values) { }

    protected sealed override T Default => T.Zero;

    protected sealed override T DefaultMult => T.One;

    protected sealed override T SumValues(T oldValue, T newValue) => oldValue + newValue;

    protected sealed override T MultValues(T oldValue, T newValue) => oldValue * newValue;
}

public sealed class FloatValuesList : PlainNumbersValuesList<float>
{
    public FloatValuesList() { }

    public FloatValuesList(IEnumerable<(string Key, float Value)> values) : base(values) { }
}

public sealed class DoubleValuesList : PlainNumbersValuesList<double>;

public sealed class IntValuesList : PlainNumbersValuesList<int>
{
    public IntValuesList() { }

    public IntValuesList(IEnumerable<(string Key, int Value)> values) : base(values) { }
}

public sealed class Vector2ValuesList : NumbersValuesList<Vector2>
{
    public Vector2ValuesList() { }

    public Vector2ValuesList(IEnumerable<(string Key, Vector2 Value)> values) : base(values) { }

    protected override Vector2 Default => Vector2.Zero;

    protected override Vector2 DefaultMult => Vector2.One;

    protected override Vector2 SumValues(Vector2 oldValue, Vector2 newValue) => oldValue + newValue;

    protected override Vector2 MultValues(Vector2 oldValue, Vector2 newValue) => oldValue * newValue;
}

/// <summary>A list of vectors, whose product is the cross product.</summary>
public sealed class Vector3ValuesList : NumbersValuesList<Vector3>
{
    public Vector3ValuesList() { }

    public Vector3ValuesList(IEnumerable<(string Key, Vector3 Value)> values) : base(values) { }

    protected override Vector3 Default => Vector3.Zero;

    protected override Vector3 DefaultMult => Vector3.One;

    protected override Vector3 SumValues(Vector3 oldValue, Vector3 newValue) => oldValue + newValue;

    protected override Vector3 MultValues(Vector3 oldValue, Vector3 newValue) => Vector3.Cross(oldValue, newValue);
}

/// <summary>A list of rotations under keys, of which the last one added turns first.</summary>
public sealed class QuaternionValuesList : NumbersValuesList<Quaternion>
{
    protected override Quaternion Default => Quaternion.Identity;

    protected override Quaternion DefaultMult => Quaternion.Identity;

    protected override Quaternion SumValues(Quaternion oldValue, Quaternion newValue) => oldValue * newValue;

    protected override Quaternion MultValues(Quaternion oldValue, Quaternion newValue) => oldValue * newValue;
}

/// <summary>The colours that several owners give to an effect. Two of the same owner give their mean.</summary>
public sealed class ColorsValueList : ValuesList<Color>
{
    protected override Color Default => Color.Clear;

    protected override Color MergeValues(Color value1, Color value2) => Color.Lerp(value1, value2, 0.5f);
}
