/*
 * Holds an Android and an iOS setting side by side and chooses between them by the running
 * operating system at each read of the value. The sealed classes only fix the type; storage and
 * choice stay in the generic base.
 */
namespace Farmstead.Core;

/// <summary>A value that may differ between app stores.</summary>
public class MultiPlatformInfo<T>
{
    /// <summary>
    /// Until something fills it, a reference type such as string is null here, since "default!"
    /// only silences the compiler.
    /// </summary>
    [Authored] private T _android = default!;
    [Authored] private T _ios = default!;

    public MultiPlatformInfo() { }

    public MultiPlatformInfo(T android, T ios)
    {
        _android = android;
        _ios = ios;
    }

    public T AndroidValue => _android;

    public T IosValue => _ios;

    /// <summary>The value for this machine's app store; everything but iOS takes the Android one.</summary>
    public T Value => OperatingSystem.IsIOS() ? _ios : _android;
}

public sealed class MultiPlatformBoolInfo : MultiPlatformInfo<bool>
{
    public MultiPlatformBoolInfo() { }

    /// <summary>
    /// With true and false, Value is false on iOS and true elsewhere, desktops included.
    /// </summary>
    public MultiPlatformBoolInfo(bool android, bool ios) : base(android, ios) { }

    /// <summary>
    /// Each read makes a new object, so compare Value, not references.
    /// </summary>
    public static MultiPlatformBoolInfo AllInclude => new(true, true);

    public static MultiPlatformBoolInfo AllExclude => new(false, false);
}

public sealed class MultiPlatformFloatInfo : MultiPlatformInfo<float>
{
    public MultiPlatformFloatInfo() { }

    public MultiPlatformFloatInfo(float android, float ios) : base(android, ios) { }
}

public sealed class MultiPlatformIntInfo : MultiPlatformInfo<int>
{
    public MultiPlatformIntInfo() { }

    public MultiPlatformIntInfo(int android, int ios) : base(android, ios) { }
}

public sealed class MultiPlatformStringInfo : MultiPlatformInfo<string>
{
    public MultiPlatformStringInfo() { }

    public MultiPlatformStringInfo(string android, string ios) : base(android, ios) { }
}
