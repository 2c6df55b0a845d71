/*
 * Stores typed values as entries of Preferences and reads them back. Callers go through the shared
 * converters in CustomPrefs, which hold no state of their own. ReadValue asks IsStored first and
 * calls Read only if that succeeds; otherwise the caller's default comes back and nothing is
 * written.
 */
namespace Farmstead.Core;

/// <summary>Reads and writes one kind of value among the preferences.</summary>
public abstract class PrefsValue<T>
{
    public abstract void WriteValue(string key, T value);

    public abstract T ReadValue(string key, T defaultValue);
}

/// <summary>A kind of value that takes one entry among the preferences.</summary>
public abstract class SimplePrefsValue<T> : PrefsValue<T>
{
    public override T ReadValue(string key, T defaultValue) => IsStored(key) ? Read(key) : defaultValue;

    protected virtual bool IsStored(string key) => Preferences.Has(key);

    protected abstract T Read(string key);
}

public sealed class BoolPrefsValue : SimplePrefsValue<bool>
{
    public override void WriteValue(string key, bool value) => Preferences.Set(key, value ? 1 : 0);

    /// <summary>
    /// Any positive number counts as true; 0 and negative ones are false.
    /// </summary>
    protected override bool Read(string key) => Preferences.GetInt(key) > 0;
}

public sealed class IntPrefsValue : SimplePrefsValue<int>
{
    public override void WriteValue(string key, int value) => Preferences.Set(key, value);

    protected override int Read(string key) => Preferences.GetInt(key);
}

public sealed class FloatPrefsValue : SimplePrefsValue<float>
{
    public override void WriteValue(string key, float value) => Preferences.Set(key, value);

    protected override float Read(string key) => Preferences.GetFloat(key);
}

public sealed class StringPrefsValue : SimplePrefsValue<string>
{
    public override void WriteValue(string key, string value) => Preferences.Set(key, value);

    protected override string Read(string key) => Preferences.GetText(key);
}

/// <summary>Keeps every bit of a double in two whole numbers.</summary>
public sealed class DoublePrefsValue : SimplePrefsValue<double>
{
    public override void WriteValue(string key, double value)
    {
        var bits = BitConverter.DoubleToInt64Bits(value);
        // The low half may come out negative, as its top bit becomes the sign. For 1.0 the halves
        // are 0 and 1072693248.
        Preferences.Set(key + "-0", unchecked((int)bits));
        Preferences.Set(key + "-1", (int)(bits >> 32));
    }

    /// <summary>
    /// The cast to uint keeps a negative low half from spreading its sign over the high one: low -1
    /// with high 0 gives 4294967295, not -1.
    /// </summary>
    public long Int2Long(int low, int high) => (long)high << 32 | (uint)low;

    /// <summary>
    /// Nothing is written under the bare key, so both halves are checked; if either is missing, the
    /// default is used.
    /// </summary>
    protected override bool IsStored(string key) => Preferences.Has(key + "-0") && Preferences.Has(key + "-1");

    protected override double Read(string key) =>
        BitConverter.Int64BitsToDouble(Int2Long(Preferences.GetInt(key + "-0"), Preferences.GetInt(key + "-1")));
}

/// <summary>The kinds of values that the preferences hold.</summary>
public static class CustomPrefs
{
    public static readonly BoolPrefsValue Bool = new();
    public static readonly DoublePrefsValue Double = new();
    public static readonly FloatPrefsValue Float = new();
    public static readonly IntPrefsValue Int = new();
    public static readonly StringPrefsValue String = new();
}
