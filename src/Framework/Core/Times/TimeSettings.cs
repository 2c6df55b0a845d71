using System.Globalization;
using Farmstead.Services;

namespace Farmstead.Core;

/// <summary>A duration, written as "1d4h30m15s" or as a number of seconds.</summary>
[Authored]
public record struct TimeInfo(int Day, int Hour, int Minute, int Second) : IPlainValue
{
    public static readonly TimeInfo Zero = default;
    public static readonly TimeInfo OneS = new(0, 0, 0, 1);

    public readonly TimeSpan Time => new(Day, Hour, Minute, Second);

    public bool TryRead(object value)
    {
        if (value is double seconds) Second = (int)seconds;
        return value is double || (value is string text && TryRead(text));
    }

    private bool TryRead(string text)
    {
        var start = 0;
        for (var i = 0; i < text.Length; i++)
        {
            if (char.IsAsciiDigit(text[i])) continue;
            if (!int.TryParse(text.AsSpan(start, i - start), CultureInfo.InvariantCulture, out var number)) return false;
            start = i + 1;
            switch (text[i])
            {
                case 'd': Day = number; break;
                case 'h': Hour = number; break;
                case 'm': Minute = number; break;
                case 's': Second = number; break;
                default: return false;
            }
        }
        return text.Length > 0 && start == text.Length;
    }
}

/// <summary>How the game's speed changes.</summary>
[Authored]
public sealed class TimeChangeInfo
{
    public static TimeChangeInfo Default => new() { TimeScale = 1, SwitchDuration = 0.5f };

    public static TimeChangeInfo DefaultForce => new() { TimeScale = 1 };

    public static TimeChangeInfo DefaultSlowMo => new() { TimeScale = 0.05f, SwitchDuration = 0.5f };

    public static TimeChangeInfo DefaultSlowMoForce => new() { TimeScale = 0.05f };

    /// <summary>The speed at the end; 1 is normal, 0 stands still.</summary>
    public float TimeScale { get; set; }

    /// <summary>Real seconds that the change takes.</summary>
    public float SwitchDuration { get; set; }

    public Ease Ease { get; set; } = Ease.OutQuad;

    /// <summary>Counts while the ease is Custom.</summary>
    public Curve SwitchCurve { get; set; } = new();
}

/// <summary>Reads the clock that a component was set to.</summary>
public static class TimeUtils
{
    public static float DeltaTime(TimeUpdateType type) => type switch
    {
        TimeUpdateType.Default => Clock.Delta,
        TimeUpdateType.Fixed => Clock.FixedDelta,
        TimeUpdateType.Unscaled => Clock.UnscaledDelta,
        _ => 0,
    };

    public static double CurrentTime(TimeUpdateType type) => type switch
    {
        TimeUpdateType.Default => Clock.Time,
        TimeUpdateType.Fixed => Clock.FixedTime,
        TimeUpdateType.Unscaled => Clock.UnscaledTime,
        _ => Clock.RealTime,
    };
}
