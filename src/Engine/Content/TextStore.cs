namespace Farmstead.Engine;

/// <summary>The texts of all languages and the language that is spoken now.</summary>
public sealed class TextStore
{
    internal TextStore(string contentFolder) { }

    /// <summary>The current language is another one.</summary>
    public event Action? LanguageChanged;

    /// <summary>Codes of the offered languages, in their order.</summary>
    public IReadOnlyList<string> Languages => throw new NotImplementedException();

    /// <summary>Kept between starts; the first start takes the machine's language where it is offered.</summary>
    public string Language
    {
        get => throw new NotImplementedException();
        set => LanguageChanged?.Invoke();
    }

    /// <summary>The text of a key in the current or the given language; an unknown key gives itself.</summary>
    public string Get(string key, string? language = null) => throw new NotImplementedException();

    public bool Has(string key) => throw new NotImplementedException();

    public bool IsRightToLeft(string language) => throw new NotImplementedException();
}
