namespace Farmstead.Consent;

/// <summary>Puts words that are read from the right into the order in which their letters stand from the left.</summary>
public static class TextRtlConverter
{
    public static string SwitchRTL(string text) => string.Create(text.Length, text, static (letters, source) =>
    {
        source.CopyTo(letters);
        letters.Reverse();
    });
}
