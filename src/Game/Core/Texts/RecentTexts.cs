namespace Farmstead.Core;

/// <summary>
/// Hands out the string of a text that was written before: counters write theirs every frame, and most of them look like the
/// last.
/// </summary>
internal static class RecentTexts
{
    private static readonly string?[] Texts = new string?[1024];

    public static string Get(ReadOnlySpan<char> text)
    {
        ref var place = ref Texts[string.GetHashCode(text) & Texts.Length - 1];
        if (place is { } known && text.SequenceEqual(known)) return known;
        return place = text.ToString();
    }
}
