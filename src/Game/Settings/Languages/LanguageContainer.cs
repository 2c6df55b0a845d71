using Farmstead.Ui;

namespace Farmstead.Settings;

/// <summary>Lists all languages that the game speaks.</summary>
public sealed class LanguageContainer : Component, IScreenComponent
{
    [Authored] private Rectangle _elementsRoot = null!;
    [Authored] private LanguageUiElement _elementTemplate = null!;

    /// <summary>Parts of the settings window whose size is worked out anew as soon as the list of languages is made.</summary>
    [Authored] private List<CustomResizableRect> _sizeFitters = [];

    /// <summary>The list, which scrolls to the language that is spoken now.</summary>
    [Authored] private CustomScrollRect? _scroll;

    private readonly List<LanguageUiElement> _elements = [];

    public ICanvasVisual VisualRoot { get; set; } = null!;

    /// <summary>The template that is copied for each language.</summary>
    public LanguageUiElement ElementTemplate
    {
        get => _elementTemplate;
        set => _elementTemplate = value;
    }

    public void Create()
    {
        foreach (var language in Texts.Languages)
        {
            var element = _elementTemplate.Instantiate(_elementsRoot.Object);
            element.Create(language);
            _elements.Add(element);
        }
        GuiUtils.ForceRefresh(_sizeFitters);
    }

    public void Show()
    {
        foreach (var element in _elements)
        {
            element.Initialize(this);
            if (element.IsCurrent && _scroll is not null) ScrollViewFocusFunctions.FocusOnItem(_scroll, element.Root);
        }
    }

    public void Hide() => _elements.ForEach(static element => element.Dispose());
}

/// <summary>The window in which the player chooses a language.</summary>
public sealed class LanguagesPopup : PopupBase;
