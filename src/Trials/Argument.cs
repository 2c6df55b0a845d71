using System.Globalization;

namespace Farmstead.Trials;

/// <summary>A mistake in what somebody asks for; the message says what is expected.</summary>
public sealed class UsageException(string expected) : Exception(expected);

/// <summary>Reads what people write behind a command, on the command line and while it runs.</summary>
public static class Argument
{
    public static double Seconds(string text) =>
        double.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out var seconds) && seconds is >= 0 and < 1e7
            ? seconds
            : throw new UsageException($"\"{text}\" is no time: expected seconds, such as 2.5.");

    public static string Picture(string path, string ending = ".png") =>
        path.EndsWith(ending, StringComparison.OrdinalIgnoreCase)
            ? path
            : throw new UsageException($"\"{path}\" is no picture: expected a file that ends in {ending}.");
}
