using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.Settings;

/// <summary>The keys under which each language file has its own name and picture.</summary>
[Authored]
public readonly record struct LanguageInfo(string ImageTerm, string NameTerm);

/// <summary>A language to choose, shown in its own words.</summary>
public sealed class LanguageUiElement : Component, IFollower
{
    /// <summary>The key under which a language file has the path of its picture.</summary>
    [Authored] private string _imageTerm = "";

    /// <summary>The key under which a language file has its name.</summary>
    [Authored] private string _nameTerm = "";

    /// <summary>The mark of the language that is spoken now.</summary>
    [Authored] private SwitchableUiElementBase? _currentSwitcher;

    /// <summary>Shows the widgets in a language's row, such as texts and pictures, as long as the row itself.</summary>
    [Authored] private ScreenComponentCaller _caller = new();

    [Authored] private Button _selectButton = null!;
    [Authored] private TextUniversal? _languageText;
    [Authored] private Image? _languageImage;

    public Rectangle Root => Rectangle;

    /// <summary>The code of the language.</summary>
    public string Language { get; private set; } = "";

    public bool IsCurrent { get; private set; }

    /// <summary>The list of languages in which this language is one of the rows; none while the list is hidden.</summary>
    public LanguageContainer? Container { get; private set; }

    /// <summary>
    /// Replaces the text keys under which the language's name and picture are found. To be called before <see cref="Create"/>.
    /// </summary>
    public void ApplyInfo(LanguageInfo info) => (_imageTerm, _nameTerm) = info;

    public void Create(string language)
    {
        Language = language;
        if (_languageImage is not null) _languageImage.Sprite = Content.Load<Sprite>(Texts.Get(_imageTerm, language));
        _languageText?.SetText(Texts.Get(_nameTerm, language), true);
    }

    public void Initialize(LanguageContainer container)
    {
        Container = container;
        _caller.ShowFor(this, Object, container.VisualRoot);
        this.Hear(_selectButton, Select);
        Texts.LanguageChanged += RefreshCurrent;
        this.AtEnd(() => Texts.LanguageChanged -= RefreshCurrent);
        RefreshCurrent();
    }

    public void Dispose()
    {
        this.StopFollowing();
        Container = null;
    }

    private void Select()
    {
        CanvasVisualUtils.SendAction(Container!.VisualRoot, $"select_{Language.ToLowerInvariant()}");
        Texts.Language = Language;
    }

    private void RefreshCurrent()
    {
        IsCurrent = Texts.Language == Language;
        _currentSwitcher?.SwitchActivity(IsCurrent);
    }
}
