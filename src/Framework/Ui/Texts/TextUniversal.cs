using System.Globalization;
using Farmstead.Core;

namespace Farmstead.Ui;

/// <summary>
/// A text that features write words into: it translates them, fills in values, follows the language, and sizes what depends on
/// them. Several texts can show the same.
/// </summary>
public sealed class TextUniversal : Component
{
    /// <summary>The text that is shown; left out, the one on this same object.</summary>
    [Authored] private Text? _text;

    /// <summary>Other texts that show the same words in the same colours.</summary>
    [Authored] private List<TextUniversal> _textsGroup = [];

    /// <summary>Whether the text follows languages that are written from right to left.</summary>
    [Authored] private bool _isUseRTL = true;

    /// <summary>The words that the text shows at first, and again after each change of the language.</summary>
    [Authored(Text = true, Optional = true)] private string _defaultText = "";

    /// <summary>The colours with which the text begins, where one colour is not enough.</summary>
    [Authored] private TextColorInfo? _startColors;

    /// <summary>Rectangles that are sized anew with every change of the text.</summary>
    [Authored] private List<CustomResizableRect> _languageSizeFitters = [];

    private bool _isInitialized;
    private object?[]? _formatValues;
    private string _currentText = "";
    private bool _isTranslate = true;
    private string _language = "";
    private bool _isRightToLeft;

    /// <summary>The language of words that are not in that of the game.</summary>
    private string? _foreignLanguage;

    /// <summary>Raised when the text shows new words.</summary>
    public event Action? OnTextReset;

    public Rectangle Rect => Rectangle;

    /// <summary>The words of the text as they are shown.</summary>
    public string Text => First?.Words ?? "";

    /// <summary>The width that the text's words need in one line.</summary>
    public float Width => First?.PreferredWidth ?? 0;

    public Color Color
    {
        get => First?.Color ?? default;
        set
        {
            Initialize();
            if (Own is { } own) own.Color = value;
            foreach (var member in _textsGroup) member.Color = value;
        }
    }

    public TextColorInfo ColorInfo
    {
        get => First is { } first ? TextColorInfo.From(first) : new TextColorInfo();
        set
        {
            Initialize();
            if (Own is { } own) value.Apply(own);
            foreach (var member in _textsGroup) member.ColorInfo = value;
        }
    }

    /// <summary>How the letters are drawn: grey, for example.</summary>
    public Material? Material
    {
        get => First?.Materials.FirstOrDefault();
        set
        {
            Initialize();
            if (Own is { } own) own.Materials = value is null ? [] : [value];
            foreach (var member in _textsGroup) member.Material = value;
        }
    }

    private Text? Own => _text ??= Get<Text>();

    private Text? First => Own ?? (_textsGroup.Count > 0 ? _textsGroup[0].First : null);

    /// <summary>Writes a text as it is, or the translation of a key.</summary>
    public void SetText(string text, bool useLocalization)
    {
        Initialize();
        (_currentText, _formatValues, _isTranslate) = (text, null, useLocalization);
        if (!useLocalization && text.Contains('_') && Texts.Has(text))
            Log.Error($"{Object.Path} shows the key \"{text}\" instead of its text.");
        Write(useLocalization ? Texts.Get(text) : text);
    }

    /// <summary>Writes a span of time, such as what is left of something.</summary>
    public void SetTime(TimeSpan time, TimeVisualizeInfo format) => SetTime("{0}", time, format);

    /// <summary>Fills a span of time into the words around it, which have {0} for it.</summary>
    public void SetTime(string words, TimeSpan time, TimeVisualizeInfo format) =>
        SetText(words, new WrittenTime(time, format));

    /// <summary>Fills values into a format. The format and all values that are texts are translated first.</summary>
    public void SetText(string format, params object?[]? values)
    {
        Initialize();
        if (values is [object?[] inner, ..]) values = inner;
        (_currentText, _formatValues, _isTranslate) = (format, values, true);
        Write(values is null ? Texts.Get(format) : Fill(Texts.Get(format), values));
    }

    /// <summary>Writes words of another language than that of the game.</summary>
    /// <param name="oldFont">
    /// A font that cannot join letters; the words then come in its own code, in the order in which they stand from the left.
    /// </param>
    public void SetForeignText(string text, string language, Font? oldFont = null)
    {
        _foreignLanguage = language;
        SetText(text, false);
        if (oldFont is null || Own is not { } own) return;
        SetFont(oldFont);
        (own.Value, own.RightToLeft, own.JoinsLetters) = (text, false, false);
    }

    public void SetFont(Font font)
    {
        if (Own is { } own) own.Font = font;
        foreach (var member in _textsGroup) member.SetFont(font);
    }

    public void SetStrikeThrough(bool isStruckThrough)
    {
        if (Own is { } own) own.StruckThrough = isStruckThrough;
    }

    /// <summary>Shows the words again with which this text on the screen began, if there are any.</summary>
    public void Refresh()
    {
        if (_defaultText.Length > 0) SetText(_defaultText, true);
    }

    protected override void OnCreated()
    {
        Initialize();
        // A text that is never seen is never told of its end either: it must not listen before it is created.
        Texts.LanguageChanged += OnLanguageChanged;
        if (_language != Texts.Language) OnLanguageChanged();
    }

    protected override void OnDestroyed() => Texts.LanguageChanged -= OnLanguageChanged;

    private static string Fill(string format, object?[] values)
    {
        var translated = Array.ConvertAll(values, static v => v is string text ? Texts.Get(text) : v);
        try
        {
            return string.Format(CultureInfo.InvariantCulture, format, translated);
        }
        catch (FormatException)
        {
            Log.Error($"The text \"{format}\" asks for values that it does not get: {string.Join(", ", translated)}.");
            return format;
        }
    }

    private void Initialize()
    {
        if (_isInitialized) return;
        _isInitialized = true;
        _language = Texts.Language;
        if (_startColors is not null) ColorInfo = _startColors;
        Turn();
        Refresh();
    }

    private void OnLanguageChanged()
    {
        // If no feature has written into this text, the words shown are somebody else's: those that the player types, for
        // example, or those of the content, which follow the language by themselves and differ in wide windows.
        if (_currentText.Length == 0) Turn();
        else if (_isTranslate) SetText(_currentText, _formatValues);
        else if (Own is { } own) own.Value = DecimalMark.Apply(own.Value, _language);
        _language = Texts.Language;
        Refresh();
    }

    private void Write(string text)
    {
        _language = Texts.Language;
        if (Own is { } own)
        {
            Turn();
            var words = DecimalMark.Apply(text);
            own.Value = _isRightToLeft ? RightToLeftText.Prepare(words) : words;
        }
        foreach (var member in _textsGroup)
        {
            // When the language changes, the other texts of the group take their words from this text as well, not from what
            // they showed before.
            (member._currentText, member._isTranslate) = (text, false);
            member.Write(text);
        }
        GuiUtils.ForceRefresh(_languageSizeFitters);
        OnTextReset?.Invoke();
    }

    /// <summary>
    /// Turns the text's alignment: what stands at the left in one direction stands at the right in the other, whoever put it
    /// there.
    /// </summary>
    private void Turn()
    {
        var isRightToLeft = _isUseRTL && Texts.IsRightToLeft(_foreignLanguage ?? Texts.Language);
        if (isRightToLeft == _isRightToLeft || Own is not { } turned) return;
        _isRightToLeft = turned.RightToLeft = isRightToLeft;
        turned.JoinsLetters = !isRightToLeft;
        var side = (turned.Align & TextAlign.Columns) switch
        {
            TextAlign.Left => TextAlign.Right,
            TextAlign.Right => TextAlign.Left,
            var other => other,
        };
        turned.Align = (turned.Align & TextAlign.Rows) | side;
    }

    /// <summary>A span of time in a text. Its units have other names after a change of the language.</summary>
    private sealed record WrittenTime(TimeSpan Time, TimeVisualizeInfo Format)
    {
        public override string ToString() => TimeSpanUtils.TimeToString(Time, Format);
    }
}
