/*
 * Checks in which language and in what written form players are asked for their consent. Two tests
 * start a whole game on a platform with a given locale, open the window through UserConsentManager
 * and look at its objects. Two others write a small language file, one to load it and read the
 * finished texts, the other to have ContentChecker name its mistakes. The last needs no game and
 * compares the output of UnicodeToKruti directly.
 */
using Farmstead.Consent;

namespace Farmstead.Features.Tests.Consent;

/// <summary>
/// Tests of one xUnit collection run one after another, which these need because they work with
/// UserConsentManager.Instance and the loaded scenes, which are static.
/// </summary>
[Collection(RunningGame.Name)]
public sealed class ConsentLanguageTests
{
    /// <summary>Whoever's language is missing is asked in English, whatever the language of the game.</summary>
    [Theory]
    [InlineData("en-GB", "en-US")]
    [InlineData("es-MX", "es-ES")]
    [InlineData("ar_EG", "ar")]
    [InlineData("he-IL", "iw-IL")]
    [InlineData("hi-Deva-IN", "hi")]
    [InlineData("th", "th")]
    [InlineData("fi-FI", "en-US")]
    public void PlayersAreAskedInTheLanguageOfTheirMachine(string locale, string language)
    {
        // The locale need not match an entry exactly: another region, an underscore or a script in
        // the middle still lead to the language, and "he" finds the entry under "iw".
        using var game = new TestHost(TestHost.GameContent, platform: new NoPlatform { Locale = locale });
        GuidsFile.Write(game.Host.Disk, game.Host.Content);
        // Spanish makes a wrong source visible: if the game's language counted, "fi-FI" would not
        // end at "en-US".
        game.Host.Texts.Language = "es";
        // The task is not awaited; the three steps below give the window time to appear, and it is
        // then searched for among the roots of the loaded scenes.
        UserConsentManager.Instance.ShowGdprWindow().Forget();
        game.Step(3);
        var window = Scenes.Loaded.SelectMany(static scene => scene.Roots).Select(static root => root.Get<GDPRWindowController>()).First(static found => found.Exists())!;
        var asked = UserConsentManager.Instance.Localization.Current;
        Assert.Equal((language, language == "es-ES"), (asked.LanguageIso, window.Object.Find("again")!.Active));
        var shown = window.Object.Find("accept")!.Find("label")!.Get<Text>()!;
        // A right-to-left label holds its text already rearranged for display, so the plain text
        // of the language would not match it.
        Assert.Equal(shown.RightToLeft ? RightToLeftText.Prepare(asked.Accept) : asked.Accept, shown.Value);
        // The rows of the documents begin where one begins to read, and are pressed there as well.
        var document = window.Object.Find("terms")!;
        Assert.Equal(shown.RightToLeft, Hand.MiddleOf(document.Find("icon")!).X > Hand.MiddleOf(document).X);
        new Hand(game, bringsEvents: false).Click(document.Find("icon")!);
        // Inactive pages are included so that a page that stayed closed fails at Active and not at
        // the lookup.
        Assert.True(window.Object.GetBelow<DocumentPage>(includeInactive: true)[0].Object.Active);
    }

    /// <summary>A company's name stands apart from words in an old Hindi font, and a long one in a line of its own.</summary>
    [Theory]
    [InlineData(false, "Tea and Co.", "")]
    [InlineData(true, "Tea and Co.", "short")]
    [InlineData(true, "Tea and Son.", "long")]
    public void HindiInAnOldFontLeavesRoomForACompanysName(bool hasOldFont, string company, string expected)
    {
        using var game = new TestHost(TestHost.GameContent, platform: new NoPlatform { Locale = "hi" });
        GuidsFile.Write(game.Host.Disk, game.Host.Content);
        var language = UserConsentManager.Instance.Localization.Current;
        Assert.True(language.IsHindi);
        // The font has to be set before the window is shown, as the choice between "hindi" and
        // "words" is checked on the window that opens next.
        if (hasOldFont) language.With("oldFont", "OpenSans-ExtraBold.ttf");
        UserConsentManager.Instance.ShowGdprWindow().Forget();
        game.Step(3);
        var window = Scenes.Loaded.SelectMany(static scene => scene.Roots).Select(static root => root.Get<GDPRWindowController>()).First(static found => found.Exists())!;
        var block = window.Object.Find("hindi")!;
        Assert.Equal((hasOldFont, !hasOldFont), (block.Active, window.Object.Find("words")!.Active));
        block.Get<HindiBlockController>()!.SetCompanyName(company);
        if (expected.Length > 0) Assert.Equal(company, block.Children.Single(static part => part.Active).Find("company")!.Get<Text>()!.Value);
        // Single also demands that exactly one form is active. "Tea and Co." has 11 characters and
        // takes the short form, "Tea and Son." has 12 and takes the long one. Without the old font
        // the whole block is hidden, but its short form is still the active child.
        Assert.Equal(hasOldFont ? expected : "short", block.Children.Single(static part => part.Active).Name);
    }

    /// <summary>Whatever an old font cannot do is done for it; a company's name stays readable.</summary>
    [Theory]
    [InlineData("hi", "की", "का <companyname>", "dh", "का Tea\u00A0Inc")]
    [InlineData("iw-IL", "שלום", "<companyname>", "םולש", "ינא ,וז היצקילפאב שומיש ידי לע\nשומישה יאנתל יתמכסה תא עיבמ\nרשאמו Tea Inc לש\n.תויטרפה תוינידמ תא יתארקש")]
    [InlineData("ar", "باب 12", "شروط <companyname> باب", "١٢ \uFE8F\uFE8E\uFE91", "\uFEC1\uFEED\uFEAE\uFEB7\nTea Inc\n\uFE8F\uFE8E\uFE91")]
    [InlineData("th", " ก ", "<companyname>", "ก", "Tea\u00A0Inc")]
    public void FontsOfTheOldKindGetTheirOwnForm(string iso, string header, string description, string placedHeader, string placedDescription)
    {
        using var content = new TestContent().With("Resources/Languages.jsonc", $$"""
            { "class": "UserConsentLocalization", "localizations": [ { "languageIso": "en" },
              { "languageIso": "{{iso}}", "gdprHeader": "{{header}}", "gdprDescription": "{{description}}", "oldFont": "OpenSans-ExtraBold.ttf" } ] }
            """);
        var languages = content.Game.Host.Content.Load<UserConsentLocalization>("Languages")!;
        languages.SetLanguage(iso);
        // Hebrew and Arabic letters come out in reverse, while the company's name keeps its
        // direction and Arabic digits their order. The Hebrew description here is only the
        // placeholder, yet a whole text comes back, so that wording does not stem from the file.
        // In Hindi and Thai a no-break space holds the name together, and the Thai header loses
        // its outer spaces.
        Assert.Equal((placedHeader, placedDescription), (languages.Current.Header, languages.Current.Description("Tea Inc")));
    }

    /// <summary>Nobody's machine speaks such a language, and its button would be empty.</summary>
    [Theory]
    [InlineData("Hindi")]
    [InlineData("hx")]
    [InlineData("hi-in")]
    public void ALanguageThatNobodyWouldBeAskedInIsNamed(string iso)
    {
        // Of the three button texts only the one for accepting is left out, so the second message
        // checked below has a single cause. With two dollar signs, single braces are plain JSON
        // and only the doubled ones are filled in.
        using var content = new TestContent().With("Languages", $$"""
            { "class": "UserConsentLocalization", "localizations": [ { "languageIso": "{{iso}}", "gdprHeader": "Hello", "gdprTermsButton": "Terms", "gdprPrivacyButton": "Privacy", "gdprDescription": "<companyname>" } ] }
            """);
        var mistakes = string.Join('\n', new ContentChecker(content.Store).FindMistakes());
        // Even "hi-in" is refused, although "hi" is a language in use: the code has to be written
        // in the expected form, capitals included.
        Assert.Contains($"not \"{iso}\": nobody would be asked in it.", mistakes, StringComparison.Ordinal);
        Assert.Contains("needs \"gdprAcceptButton\"", mistakes, StringComparison.Ordinal);
    }

    /// <summary>Letters and signs stand where the old font expects them.</summary>
    [Theory]
    [InlineData("कि", "fd")]
    [InlineData("क्षि", "f{k")]
    [InlineData("जाति शक्ति", "tkfr 'kfä")]
    [InlineData("शर्तों कर्म", "'krksaZ deZ")]
    [InlineData("प्रति ज्ञान", "çfr Kku")]
    [InlineData("क\u093C", "\u0958")]
    [InlineData("'क' \"ख\" ग'", "^d* ß[kÞ x^")]
    [InlineData("ि अर्", "ि vj~")]
    public void HindiIsWrittenInTheCodeOfItsOldFont(string text, string code) => Assert.Equal(code, UnicodeToKruti.Convert(text));
}
