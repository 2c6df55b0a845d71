/*
 * Reads text into a TextLayout, wraps it and compares lines, styles and measured sizes with what
 * is expected. The first two tests work on the layout directly: Read() must come before Wrap(),
 * and what comes out is seen through Lines, Letters and Styles. The last goes through a Text
 * component on a canvas and asks for its sizes without drawing a frame.
 */
namespace Farmstead.Engine.Tests.Drawing;

[Collection(RunningGame.Name)]
public sealed class TextLayoutTests : IDisposable
{
    private readonly TestHost _game = new();
    private readonly TextLayout _layout = new();

    public void Dispose() => _game.Dispose();

    [Theory]
    [InlineData("one two three", 100, "one two three")]
    [InlineData("one two three", 5, "one two|three")]
    [InlineData("one two three", 1, "one|two|three")]                       // no word is broken
    [InlineData("one  \n\ntwo ", 100, "one||two")]                          // line feeds always count, spaces at an end never
    [InlineData("well-fed", 3, "well-|fed")]
    [InlineData("one\u200Btwo", 3, "one\u200B|two")]
    [InlineData("<b>a</b> <3 </b> <color=red>b</color>", 100, "a <3 </b> b")] // what is no tag is text
    public void TextIsBrokenBetweenWords(string text, float width, string expected)
    {
        _layout.Read(text, Font.Main, shapes: true);
        _layout.Wrap(width);
        var lines = new List<string>();
        // A line is a range into Letters with its end left out. Joining these ranges shows which
        // letters survived, so tags and dropped spaces are missing from the result.
        foreach (var line in _layout.Lines)
            lines.Add(string.Concat(_layout.Letters[line.First..line.End].ToArray().Select(letter => letter.Character)));
        Assert.Equal(expected, string.Join('|', lines));
    }

    [Fact]
    public void TagsNestAndEnd()
    {
        _layout.Read("a<color=#FF0000>b<b>c</b></color>d", Font.Main, shapes: false);
        var red = new Color(1, 0, 0);
        // The first and last entry are both default, which proves that closing the colour returns
        // to the style from before it. The c has the red of the outer tag as well as its own bold.
        LetterStyle[] expected = [default, new(red, false, false, null), new(red, true, false, null), default];
        Assert.Equal(expected, _layout.Letters.ToArray().Select(l => _layout.Styles[l.Style]));
    }

    [Fact]
    public void ATextIsMeasuredWithoutARendererAndShrinksIntoItsRectangle()
    {
        var text = new SceneObject("label", Canvas.Create("canvas").Object).Add<Text>();
        text.Size = 40;
        text.Value = "1.24M";
        var width = text.PreferredWidth;
        Assert.InRange(width, 110, 140);

        text.Size = 80;
        Assert.Equal(2 * width, text.PreferredWidth, 2f);

        text.Value = "Feed the hens";
        var whole = text.PreferredWidth;
        // At 0.7 of its full width the text needs a second line. Its height divided by the height
        // of one line then rounds to 2.
        text.Rectangle.SetSize(new Vector2(whole * 0.7f, 500));
        Assert.Equal(2, MathF.Round(text.PreferredHeight / (80 * TextLayout.LineHeight)));

        // One line at size 80 is twice as wide as this rectangle, so it fits at about 80 / 2 = 40,
        // the upper end of the range.
        text.Rectangle.SetSize(new Vector2(whole / 2, 60));      // too low for two lines
        Assert.InRange(text.FittedSize, 36, 40);
    }
}
