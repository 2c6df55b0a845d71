namespace Farmstead.Desktop.Tests;

public sealed class BarTests
{
    public static readonly TheoryData<double, double, double> Bars = new()
    {
        { 12.5, 0, 40 },
        { 61, 0, 60 },
        { 0, 0.5, 1 },
        { 1234567, 0, double.PositiveInfinity },
    };

    [Theory]
    [MemberData(nameof(Bars))]
    public void SeveralGamesReadWhatEachOfThemPrints(double value, double least, double most)
    {
        var bar = new Bar("longest time, in minutes: 2 to 4", value, "of games", least, most);

        Assert.Equal(bar, Bar.Read(bar.ToString()));
    }

    [Theory]
    [InlineData("  1:59:47  Mr Penny 21")]
    [InlineData("-      second station: not reached")]
    public void OtherLinesAreNoMeasures(string line) => Assert.Null(Bar.Read(line));
}
