/*
 * Checks three text helpers: names turned into snake case, numbers written with few decimals, and
 * text struck through with combining marks.
 */
using Farmstead.Core;

namespace Farmstead.Framework.Tests.Core;

public sealed class StringUtilsTests
{
    /// <summary>
    /// A run of capitals stays together only before a lower-case letter, as in html_parser; at the
    /// end of a name each stands alone, as in level_i_d. Digits start no new word, and an
    /// underscore already there is not doubled.
    /// </summary>
    [Theory]
    [InlineData("LevelStartPopup", "level_start_popup")]
    [InlineData("HTMLParser", "html_parser")]
    [InlineData("LevelID", "level_i_d")]
    [InlineData("level2Start", "level2_start")]
    [InlineData("MyPopup01", "my_popup01")]
    [InlineData("Level_Start", "level_start")]
    [InlineData("_Private", "_private")]
    [InlineData("ABC", "a_b_c")]
    [InlineData("", "")]
    public void NamesBecomeIdentifiers(string name, string identifier) => Assert.Equal(identifier, StringUtils.ToSnakeCase(name));

    [Fact]
    public void DecimalsAreCutFromDoublesAndRoundedFromFloats()
    {
        Assert.Equal("2.67", StringUtils.FloatingToString(2.679));
        Assert.Equal("0.3", StringUtils.FloatingToString(0.1 + 0.2, -1));
        // Both 0.125 and 0.375 are exact in binary, so they are true ties and go to the even
        // digit: 0.12 and 0.38.
        Assert.Equal("0.12", StringUtils.FloatingToString(0.125f));
        Assert.Equal("0.38", StringUtils.FloatingToString(0.375f));
        Assert.Equal("1.50", StringUtils.FloatingToString(1.509, 2, "0.00"));
        Assert.Equal("2", InStringRoundInfo.Down.Round(2.9));
        Assert.Equal("3.0", new InStringRoundInfo(ValueRoundType.RoundUp, true, "F1").Round(2.1));
    }

    [Fact]
    public void TheLineGoesThroughWholeCharacters() => Assert.Equal("1\u03369\u0336🐔\u0336", StringUtils.StrikeThrough("19🐔"));
}
