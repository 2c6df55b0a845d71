namespace Farmstead.Core;

/// <summary>
/// Hands out the string of a text that was written before: counters write theirs every frame, and most of them look like the
/// last.
/// </summary>
internal static class RecentTexts
{
    private const int Places = 1024;

    [ThreadStatic] private static string?[]? _texts;

    public static string Get(ReadOnlySpan<char> text)
    {
        _texts ??= new string?[Places];
        ref var place = ref _texts[string.GetHashCode(text) & Places - 1];
        if (place is null || !text.SequenceEqual(place)) place = text.ToString();
        return place;
    }
}
