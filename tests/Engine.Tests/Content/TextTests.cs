/*
 * Checks texts in a game that runs on content written by the test: which language a text comes
 * from, when a change is announced, and how right-to-left writing is prepared for placing.
 */
namespace Farmstead.Engine.Tests.Content;

[Collection(RunningGame.Name)]
public sealed class TextTests
{
    [Fact]
    public void TextsFollowTheLanguageWhichIsKept()
    {
        using var content = new TestContent()
            .With("Texts/en/Shop.jsonc", """{ "shop_title": "Shop" }""").With("Texts/en/Map.jsonc", """{ "map_title": "Map" }""")
            .With("Texts/es/Shop.jsonc", """{ "shop_title": "Tienda", "hat": "El sombrero de {player}" }""");
        var texts = content.Game.Host.Texts;
        var changes = 0;
        texts.LanguageChanged += () => changes++;

        Assert.Equal(["en", "es"], texts.Languages);
        Assert.Equal("en", texts.Language);
        // The keys of both English files can be looked up alike, and a key that no file has, such
        // as "12:30", comes back as it is.
        Assert.Equal(("Shop", "Map", "12:30", "Tienda"), (texts.Get("shop_title"), texts.Get("map_title"), texts.Get("12:30"), texts.Get("shop_title", "es")));
        texts.Language = "es";
        // Nothing changes here, so the event must not be raised again.
        texts.Language = "es";
        Assert.Equal((1, "Tienda", "es"), (changes, texts.Get("shop_title"), content.Game.Host.Preferences.GetText("language")));
        // The braces are taken out of the name before it is filled in; a new name counts as a
        // change too.
        texts.Player = "{Ana}";
        Assert.Equal((2, "El sombrero de Ana"), (changes, texts.Get("hat")));
        Assert.Throws<ArgumentException>(() => texts.Language = "fr");
    }

    /// <summary>What is written, and its letters in the order in which they are placed from the right.</summary>
    [Theory]
    [InlineData("باب", "\uFE91\uFE8E\uFE8F")]
    [InlineData("سلام", "\uFEB3\uFEFC\uFEE1")]
    [InlineData("كَتب", "\uFEDB\u064E\uFE98\uFE90")]
    [InlineData("شارع 12:30 (Main St)", "\uFEB7\uFE8E\uFEAD\uFEC9 03:21 )tS niaM(")]
    public void LettersFromRightToLeftJoinAndNumbersStay(string written, string placed)
    {
        Assert.Equal(placed, RightToLeftText.Prepare(written));
    }
}
