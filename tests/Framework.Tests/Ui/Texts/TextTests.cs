/*
 * Checks what a reader sees in Text and TextUniversal when the language, the form of the window or
 * the progress of a typewriter changes. The content is made up in the constructor's fields, with
 * the same keys in three languages, and the host is taken from it. The label starts inactive with
 * the key "milk", so a test can write to it before or after it is first seen, and the order in
 * which it does so is often the point. Most tests then set the host's language and read the words
 * again.
 */
using System.Runtime.CompilerServices;
using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.Framework.Tests.Ui;

[Collection(RunningGame.Name)]
public sealed class TextTests : IDisposable
{
    /// <summary>
    /// The unit's name is itself a key, so 30 minutes read "30m" in English and "30min" in Spanish.
    /// </summary>
    private static readonly TimeVisualizeInfo Minutes = new()
    {
        Format = TimeSpanType.Minutes,
        OverrideData = [new() { Type = TimeSpanType.Minutes, ShouldAddTimeName = true, TimeNameText = "minutes" }],
    };

    /// <summary>
    /// The languages differ where a mere exchange of words would not do: Spanish has a decimal
    /// comma and puts the second value first, and Arabic runs from right to left. "broken" asks in
    /// English for a value that no test supplies.
    /// </summary>
    private readonly TestContent _content = new TestContent()
        .With("Texts/en/Farm.jsonc", """{ "decimal_mark": ".", "milk": "Milk", "minutes": "m", "costs": "{0} for {1}", "broken": "{0} of {7}" }""")
        .With("Texts/es/Farm.jsonc", """{ "decimal_mark": ",", "milk": "Leche", "minutes": "min", "costs": "{1}: {0}", "broken": "{0}" }""")
        .With("Texts/ar/Farm.jsonc", """{ "decimal_mark": ".", "milk": "حليب", "minutes": "د", "costs": "{0}", "broken": "{0}" }""")
        .With("Sign", """{ "with": [ { "class": "Text", "text": "milk" }, "TextUniversal" ], "wide": { "set": { "Text.text": "minutes" } } }""");

    private readonly TestHost _game;
    private readonly SceneObject _label;

    public TextTests()
    {
        _game = _content.Game;
        // Inactive from the start, so that each test can add its parts and fill them in before
        // they wake.
        _label = new SceneObject("label", Hand.MakeCanvas()) { Active = false };
        _label.Add<Text>().With("text", "milk").Align = TextAlign.Left;
    }

    /// <summary>What is written, and what is read in English and after a change to Spanish.</summary>
    public static TheoryData<string, Action<TextUniversal>, string, string> Writes => new()
    {
        { "a key", t => t.SetText("milk", true), "Milk", "Leche" },
        { "nothing but what the content says", _ => { }, "Milk", "Leche" },
        { "a text that is no key", t => t.SetText("12:30", true), "12:30", "12:30" },
        { "a text as it is", t => t.SetText("milk", false), "milk", "milk" },
        { "values, of which texts are translated", t => t.SetText("costs", "milk", 5), "Milk for 5", "5: Leche" },
        { "values in a list", t => t.SetText("costs", [new object[] { "milk", 0.5 }]), "Milk for 0.5", "0,5: Leche" },
        { "a number with its mark", t => t.SetText("1.5M in 0.1.0", false), "1.5M in 0.1.0", "1,5M in 0.1.0" },
        { "what a player typed", t => t.SetText("costs", Text.AsTyped("milk"), Text.AsTyped("2.0")), "\u200Bmilk for 2\u200B.0", "2\u200B.0: \u200Bmilk" },
        { "a time, whose units have names", t => t.SetTime(TimeSpan.FromMinutes(30), Minutes), "30m", "30min" },
        { "a default that comes back", t => t.With("defaultText", "milk").SetText("5", true), "5", "Leche" },
    };

    public void Dispose() => _content.Dispose();

    [Fact]
    public void ColoursGoFromOneTextToAnother()
    {
        var source = _label.Get<Text>()!;
        (source.Color, source.OverridesTags, source.Gradient) = (Color.Black, true, new TextGradient(Color.Black, Color.White, Color.Black, Color.White));
        var target = new SceneObject("other", _label.Parent).Add<Text>();
        // The colours pass through three copies before they are compared: text to text, text to
        // info and info to info. A value lost in one of them fails the test.
        TextUtils.CopyColor(source, target);
        var kept = new TextColorInfo();
        kept.CopyFrom(TextColorInfo.From(target));
        Assert.Equal((Color.Black, true, source.Gradient), (kept.Color, kept.OverrideColorTags, kept.ColorGradient));
    }

    /// <summary>It does not give way to the one with which the text begins when that is first seen.</summary>
    [Fact]
    public void AColourThatATextWasGivenStays()
    {
        var text = _label.Add<TextUniversal>().With("startColors", new TextColorInfo());
        // The colour has to be given before activation, because that is when the start colours
        // could replace it.
        text.Color = Color.Black;
        _label.Active = true;
        Assert.Equal(Color.Black, text.Color);
    }

    [Theory, MemberData(nameof(Writes))]
    public void WordsFollowTheLanguage(string rule, Action<TextUniversal> write, string english, string spanish)
    {
        var text = _label.Add<TextUniversal>();
        _label.Active = true;
        // Writing comes after activation here, and the English words are read before the language
        // changes. For "costs" with "milk" and 5 that gives "Milk for 5", then "5: Leche".
        write(text);
        var before = text.Text;
        _game.Host.Texts.Language = "es";
        // The rule stands on both sides, so it cannot decide the result; it only names the row
        // when the comparison fails.
        Assert.Equal((rule, english, spanish), (rule, before, text.Text));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ThoseOfAGroupShowTheSameInEachLanguage(bool isWrittenFirst)
    {
        var member = new SceneObject("shadow", _label);
        member.Add<Text>().Value = "as it was drawn";
        var text = _label.Add<TextUniversal>().With("textsGroup", new List<TextUniversal> { member.Add<TextUniversal>() });
        // Written while inactive and again with the same values once active: the repetition must
        // not leave the member with its old words.
        if (isWrittenFirst) text.SetText("costs", "milk", 5);
        _label.Active = true;
        text.SetText("costs", "milk", 5);
        _game.Host.Texts.Language = "es";
        Assert.Equal(("5: Leche", "5: Leche"), (text.Text, member.Get<Text>()!.Value));
        // Material and font are set on the leading text only and have to arrive at the member as
        // the very same instances.
        text.Material = new Material();
        Assert.Same(text.Material, member.Get<Text>()!.Materials[0]);
        // Nobody writes with this font.
        var font = (Font)RuntimeHelpers.GetUninitializedObject(typeof(Font));
        text.SetFont(font);
        Assert.Same(font, member.Get<Text>()!.Font);
    }

    [Fact]
    public void ANumberHasItsNewMarkInAWholeGroup()
    {
        var member = new SceneObject("shadow", _label).Add<Text>();
        var text = _label.Add<TextUniversal>().With("textsGroup", new List<TextUniversal> { member.Object.Add<TextUniversal>() });
        _label.Active = true;
        // The text is not looked up as a key, yet its decimal mark still follows the language, in
        // the member too.
        text.SetText("1.5M", false);
        _game.Host.Texts.Language = "es";
        Assert.Equal(("1,5M", "1,5M"), (text.Text, member.Value));
    }

    [Fact]
    public void ABoxIsAsWideAsItsWords()
    {
        var text = _label.Add<TextUniversal>();
        _label.Add<AutoSizeText>();
        _label.Add<TextLayoutElement>().With("element", _label.Get<Text>()).With("preferredWidthPadding", 20f);
        _label.Active = true;
        text.SetText("milk", true);
        var milk = _label.Rectangle!.Size.X;
        // The box takes the bare width of the words, while the layout element reports that width
        // plus its padding of 20 as preferred.
        Assert.Equal((text.Width, text.Width + 20), (milk, LayoutSize.Of(_label.Rectangle, 0).Preferred));
        text.SetText("costs", "milk", 5);
        // "Milk for 5" has 10 characters against the 4 of "Milk", about 2.5 times as many. The
        // range leaves room for letters of different widths.
        Assert.InRange(_label.Rectangle.Size.X, milk * 1.5f, milk * 4);
    }

    [Fact]
    public void EachFormOfAWindowHasItsOwnWordsInEachLanguage()
    {
        var text = _content.Load<SceneObject>("Sign").Instantiate(_label.Parent).Get<TextUniversal>()!;
        _game.Host.Texts.Language = "es";
        var words = new List<string>();
        // The third width repeats the first, to show that the wide form's words are given up again
        // when the window narrows.
        foreach (var width in (ReadOnlySpan<int>)[400, 1280, 400])
        {
            _game.Host.Screen.Fit(new Vector2(width, 720));
            _game.Step();
            words.Add(text.Text);
        }
        Assert.Equal(["Leche", "min", "Leche"], words);
    }

    [Fact]
    public void WhatThePlayerTypesStaysInEachLanguage()
    {
        var shown = _label.Get<Text>()!.With("text", "");
        _label.Add<TextUniversal>();
        _label.Active = true;
        // This goes to the Text directly, past TextUniversal, which must then leave it alone when
        // the language changes.
        shown.Value = "Robin";
        _game.Host.Texts.Language = "es";
        Assert.Equal("Robin", shown.Value);
    }

    [Fact]
    public void AFormatThatAsksForTooMuchIsShownAsItIs()
    {
        var text = _label.Add<TextUniversal>();
        // One value is given, but the format names number 7. The raw format is shown and one error
        // is recorded instead of an exception reaching the caller.
        text.SetText("broken", 1);
        Assert.Equal("{0} of {7}", text.Text);
        Assert.Single(_game.TakeErrors());
    }

    [Fact]
    public void FromRightToLeftWhatStoodAtTheLeftStandsAtTheRight()
    {
        var text = _label.Add<TextUniversal>();
        var shown = _label.Get<Text>()!;
        // The text is written before anybody sees it.
        text.SetText("milk", true);
        _game.Host.Texts.Language = "ar";
        _label.Active = true;
        Assert.Equal((TextAlign.Right, true), (shown.Align, shown.RightToLeft));
        // Set while Arabic is in force. Going back to English mirrors what stands now, so Left
        // becomes Right, and Top is kept because only the horizontal side turns.
        shown.Align = TextAlign.Left | TextAlign.Top;
        _game.Host.Texts.Language = "en";
        Assert.Equal((TextAlign.Right | TextAlign.Top, false), (shown.Align, shown.RightToLeft));
    }

    /// <summary>
    /// Progress counts visible letters, and a tag costs nothing: half of "Hi" is one letter, shown
    /// as "&lt;b&gt;H". A lone "&lt;" is a letter, so 0.6 of the five in "a &lt; b" is three.
    /// Halves go to the even number: 1.5 becomes 2 for "abc", and 2.5 becomes 2 for "abcde".
    /// </summary>
    [Theory]
    [InlineData("<b>Hi</b>", 0, "<b>")]
    [InlineData("<b>Hi</b>", 0.5f, "<b>H")]
    [InlineData("<b>Hi</b>", 1, "<b>Hi</b>")]
    [InlineData("a < b", 0.6f, "a <")]
    [InlineData("abc", 0.5f, "ab")]
    [InlineData("abcde", 0.5f, "ab")]
    public void ATypewriterShowsLettersAndHidesTags(string written, float progress, string seen)
    {
        var text = _label.Add<TextUniversal>();
        var typewriter = _label.Add<TextTypewriterEffect>();
        text.SetText("before", false);
        typewriter.Show();
        text.SetText(written, false);
        // New words replace "before" in full and stay whole until progress is set, which then
        // counts the letters of the new text.
        Assert.Equal(written, text.Text);
        typewriter.SetProgress(progress);
        Assert.Equal(seen, text.Text);
    }
}
