using Farmstead.Core;

namespace Farmstead.Ui;

/// <summary>
/// Shows a text letter by letter. Tags are no letters, and take effect as soon as the letters before them are there.
/// </summary>
public sealed class TextTypewriterEffect : Component, IScreenComponent
{
    private const char StartTagSymbol = '<';
    private const char EndTagSymbol = '>';

    /// <summary>The text that is written letter by letter; left out, the one on this same object.</summary>
    [Authored] private TextUniversal? _text;

    /// <summary>Seconds for each letter, where nobody says how long the whole text takes.</summary>
    [Authored] public float DefaultCharsDelay { get; private set; } = 0.01f;

    private readonly List<TagInfo> _tagInfos = [];
    private string _targetText = "";
    private bool _isUpdatingText;

    public ICanvasVisual VisualRoot { get; set; } = null!;

    public ChangeableValue<int> VisibleSymbolsCount { get; } = new();

    public TextUniversal? TextComponent => _text ??= Get<TextUniversal>();

    public int TotalSymbolsCount { get; private set; }

    public float Progress => TotalSymbolsCount < 1 ? 1 : (float)VisibleSymbolsCount.Value / TotalSymbolsCount;

    public bool HasText => _targetText.Length > 0;

    public void Show()
    {
        if (TextComponent is not { } text) return;
        text.OnTextReset += Capture;
        this.Hear(VisibleSymbolsCount, ShowSymbols);
        if (text.Text.Length > 0) Capture();
    }

    public void Hide()
    {
        if (TextComponent is not { } text) return;
        text.OnTextReset -= Capture;
        VisibleSymbolsCount.Value = 0;
    }

    public void SetVisibleCount(int count) => VisibleSymbolsCount.Value = Math.Clamp(count, 0, TotalSymbolsCount);

    public void ForceShowText() => SetVisibleCount(TotalSymbolsCount);

    public void ForceHideText() => SetVisibleCount(0);

    public float GetProgress() => Progress;

    public void SetProgress(float progress) =>
        SetVisibleCount(MathUtils.RoundToInt(Math.Clamp(progress, 0, 1) * TotalSymbolsCount));

    /// <summary>Takes over a new text that will appear letter by letter, and shows all its letters for now.</summary>
    private void Capture()
    {
        if (_isUpdatingText) return;
        _targetText = TextComponent!.Text;
        TotalSymbolsCount = 0;
        _tagInfos.Clear();
        for (var i = 0; i < _targetText.Length; i++)
        {
            var end = _targetText[i] == StartTagSymbol ? _targetText.IndexOf(EndTagSymbol, i) : -1;
            if (end < 0)
            {
                TotalSymbolsCount++;
                continue;
            }
            _tagInfos.Add(new TagInfo(TotalSymbolsCount - 1, end - i + 1));
            i = end;
        }
        ForceShowText();
    }

    private void ShowSymbols(int count)
    {
        if (!HasText) return;
        var length = count;
        foreach (var tag in _tagInfos)
        {
            if (tag.SymbolIndex >= count) break;
            length += tag.Size;
        }
        _isUpdatingText = true;
        TextComponent!.SetText(_targetText[..length], false);
        _isUpdatingText = false;
    }

    /// <param name="SymbolIndex">The last letter of the text before the tag; -1 when the tag comes first.</param>
    /// <param name="Size">How many characters of the text the tag takes.</param>
    private readonly record struct TagInfo(int SymbolIndex, int Size);
}

public static class TextTypewriterUtils
{
    /// <summary>Seconds that the whole text takes to be typed.</summary>
    public static float CharsDuration(TextTypewriterEffect effect) => CharsDuration(effect, effect.DefaultCharsDelay);

    public static float CharsDuration(TextTypewriterEffect effect, float charsDelay) => charsDelay * effect.TotalSymbolsCount;

    /// <summary>Shows more or fewer letters over time. With a duration of -1 it takes the time that its letters need.</summary>
    public static Tween DoProgress(TextTypewriterEffect effect, float progress, float duration = -1)
    {
        if (MathUtils.IsEquals(duration, -1)) duration = CharsDuration(effect);
        return Tween.To(effect.GetProgress, effect.SetProgress, progress, duration);
    }
}
