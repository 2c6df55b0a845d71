using Farmstead.Core;

namespace Farmstead.Ui;

/// <summary>
/// A picture that features show something with. If it differs between languages, it is named by a key, under which the language
/// files have its path.
/// </summary>
public sealed class ImageUniversal : Component
{
    /// <summary>The picture that is shown; left out, the one on this same object.</summary>
    [Authored] private Image? _image;

    /// <summary>Other pictures on the screen that always show the same as this one.</summary>
    [Authored] private List<ImageUniversal> _group = [];

    /// <summary>Lets the borders of a picture that stretches grow with its width.</summary>
    [Authored] private bool _autoCalculatePixelPerUnit;

    /// <summary>The key of the picture that this image shows at first.</summary>
    [Authored] private string _defaultKey = "";

    private string _currentKey = "";
    private string _language = "";
    private bool _isInitialized;

    private Image? Own => _image ??= Get<Image>();

    /// <summary>Shows the picture that a key stands for, and that of the next language after a change.</summary>
    public void SetKey(string key)
    {
        Initialize();
        _currentKey = key;
        Refresh();
    }

    public void SetAsset(CustomTermsAsset<Sprite> asset)
    {
        if (asset.Key.Length > 0) SetKey(asset.Key);
        else SetSprite(asset.Asset);
    }

    public void SetSprite(Sprite? sprite)
    {
        Initialize();
        if (Own is { } own) own.Sprite = sprite;
        foreach (var member in _group) member.SetSprite(sprite);
        FitBorders();
    }

    public void SetColor(Color color)
    {
        if (Own is { } own) own.Color = color;
        foreach (var member in _group) member.SetColor(color);
    }

    protected override void OnCreated()
    {
        Initialize();
        // A picture that was never seen is not told either when it is destroyed: so it must not listen for a new language
        // before it is created.
        Texts.LanguageChanged += Refresh;
        if (_language != Texts.Language) Refresh();
    }

    protected override void OnDestroyed() => Texts.LanguageChanged -= Refresh;

    protected override void OnSizeChanged() => FitBorders();

    private void Initialize()
    {
        if (_isInitialized) return;
        _isInitialized = true;
        _currentKey = _defaultKey;
        Refresh();
    }

    private void Refresh()
    {
        _language = Texts.Language;
        if (_currentKey.Length > 0) SetSprite(CustomTermsAsset<Sprite>.Find(_currentKey));
    }

    private void FitBorders()
    {
        if (!_autoCalculatePixelPerUnit || Own is not { Sprite: { } sprite } own || sprite.Slice == default) return;
        own.BorderScale = own.Rectangle.Size.X / sprite.Size.X;
    }
}
