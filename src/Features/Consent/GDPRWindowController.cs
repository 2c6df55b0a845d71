using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.Consent;

/// <summary>Shows the terms and the privacy notes, and asks everybody to agree to both, in the player's own language.</summary>
public sealed class GDPRWindowController : ConsentWindow
{
    [Authored] private Button _acceptButton = null!;

    /// <summary>What the question is called, what it asks for, and the names of both documents and of the answer.</summary>
    [Authored] private TextUniversal _headerText = null!;

    [Authored] private TextUniversal _gdprText = null!;
    [Authored] private TextUniversal _termsText = null!;
    [Authored] private TextUniversal _privacyText = null!;
    [Authored] private TextUniversal _acceptText = null!;

    /// <summary>Words that only the game's own languages have, and that are left out in others.</summary>
    [Authored] private List<SceneObject> _gameWords = [];

    /// <summary>Takes the place of what the question asks for, where Hindi is written in a font of the old kind.</summary>
    [Authored] private HindiBlockController _hindiBlockController = null!;

    /// <summary>The logos of the game's publisher.</summary>
    [Authored] private HeaderBlockController _headerBlockController = null!;

    protected override void ShowImpl()
    {
        base.ShowImpl();
        this.Hear(_acceptButton, Answer);
        var consent = UserConsentManager.Instance;
        _headerBlockController.Setup(consent.Settings.CompanyLogo, consent.Settings.SecondLogo);

        var language = consent.Localization.Current;
        foreach (var words in _gameWords) words.Active = language.FallbackIso(Texts.Language);
        Write(_headerText, language.Header);
        Write(_termsText, language.Terms);
        Write(_privacyText, language.Privacy);
        Write(_acceptText, language.Accept);
        foreach (var row in Object.GetBelow<DocumentLink>()) row.Turn(Texts.IsRightToLeft(language.LanguageIso));
        var company = consent.Addresses.Company ?? Texts.Get("game_name");
        var isInOldHindi = language is { OldFont: not null, IsHindi: true };
        (_hindiBlockController.Object.Active, _gdprText.Object.Active) = (isInOldHindi, !isInOldHindi);
        if (isInOldHindi) _hindiBlockController.SetCompanyName(company);
        _gdprText.SetForeignText(language.Description(company), language.LanguageIso, language.DescriptionFont);

        void Write(TextUniversal text, string words) => text.SetForeignText(words, language.LanguageIso, language.OldFont);
    }
}

/// <summary>Shows one logo large, or two small ones side by side. The second one never stands alone.</summary>
public sealed class HeaderBlockController : Component
{
    [Authored] private Image _bigLogoImage = null!;
    [Authored] private Image _smallLogoImage = null!;
    [Authored] private Image _topImage = null!;

    public void Setup(Sprite? logo, Sprite? topImage)
    {
        if (logo is null) topImage = null;
        Show(_bigLogoImage, topImage is null ? logo : null);
        Show(_smallLogoImage, topImage is null ? null : logo);
        Show(_topImage, topImage);
    }

    private static void Show(Image image, Sprite? logo)
    {
        image.Sprite = logo;
        image.Object.Active = logo is not null;
    }
}
