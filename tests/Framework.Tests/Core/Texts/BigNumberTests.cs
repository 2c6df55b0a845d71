/*
 * Checks the short form of large amounts in both directions: BigNumberToString writes an amount
 * with a suffix and BigStringToNumber reads it back. After K, M and T the suffixes go on as pairs
 * of letters from aa, one pair for each factor of a thousand.
 */
using System.Globalization;
using Farmstead.Core;

namespace Farmstead.Framework.Tests.Core;

public sealed class BigNumberTests
{
    /// <summary>
    /// Digits are cut, not rounded, so 9999 gives 9.99K, yet a value that misses a million by a
    /// mere rounding error becomes 1M. A negative amount with a suffix is cut downwards, from -1234
    /// to -1.24K. Pairs start at 1e15: 1e90 lies 25 steps further and gets az, 1e93 starts the next
    /// row with ba.
    /// </summary>
    [Theory]
    [InlineData(0, "0")]
    [InlineData(-0.4, "0")]
    [InlineData(999, "999")]
    [InlineData(999.999, "999")]
    [InlineData(-12.7, "-12")]
    [InlineData(1000, "1K")]
    [InlineData(1100, "1.1K")]
    [InlineData(1234, "1.23K")]
    [InlineData(1500, "1.5K")]
    [InlineData(9999, "9.99K")]
    [InlineData(12345, "12.3K")]
    [InlineData(123456, "123K")]
    [InlineData(999999, "999K")]
    [InlineData(999999.9999999999, "1M")]
    [InlineData(1234567, "1.23M")]
    [InlineData(99_999_999, "99.9M")]
    [InlineData(1.5e12, "1.5T")]
    [InlineData(1e15, "1aa")]
    [InlineData(2.5e16, "25aa")]
    [InlineData(1e18, "1ab")]
    [InlineData(8e28, "80ae")]
    [InlineData(1e90, "1az")]
    [InlineData(1e93, "1ba")]
    [InlineData(double.MaxValue, "179dt")]
    [InlineData(-1234, "-1.24K")]
    [InlineData(123456, "123.456K", 1)]
    [InlineData(123456, "123.45K", -1)]
    [InlineData(1234567, "1.2345M", 5)]
    [InlineData(1234567, "1.2M", 2)]
    public void AmountsAreShort(double amount, string text, int digits = 3) =>
        Assert.Equal(text, StringUtils.BigNumberToString(amount, digits));

    [Fact]
    public void EveryPowerOfTenIsWrittenAndReadBackExactly()
    {
        for (var power = 3; power <= 306; power++)
        {
            // Parsing gives the double closest to the power, which a chain of multiplications
            // might miss. The comparison below is exact and needs that.
            var amount = double.Parse($"1E{power}", CultureInfo.InvariantCulture);
            var text = StringUtils.BigNumberToString(amount);
            Assert.StartsWith((power % 3) switch { 0 => "1", 1 => "10", _ => "100" }, text);
            Assert.Equal(amount, StringUtils.BigStringToNumber(text));
        }
    }

    /// <summary>
    /// Case does not matter, a comma may group the digits of a number without a suffix, and an
    /// unknown suffix is ignored.
    /// </summary>
    [Theory]
    [InlineData("1.5K", 1500)]
    [InlineData("1.23m", 1_230_000)]
    [InlineData("2aa", 2e15)]
    [InlineData("1,500", 1500)]
    [InlineData("12x", 12)]
    [InlineData("1a!", 1)]
    public void ShortTextsAreRead(string text, double amount) => Assert.Equal(amount, StringUtils.BigStringToNumber(text));

    /// <summary>
    /// With a suffix, neither a comma nor a leading plus is accepted. ThrowsAny leaves the type of
    /// the exception open and the message is what counts.
    /// </summary>
    [Theory]
    [InlineData("1,5K", "Invalid number format")]
    [InlineData("+5K", "Invalid number format")]
    [InlineData("", "Input is null or empty")]
    public void WrongTextsAreRefused(string text, string message) =>
        Assert.Equal(message, Assert.ThrowsAny<Exception>(() => StringUtils.BigStringToNumber(text)).Message);

    [Fact]
    public void ACounterThatLooksTheSameCostsNoMemory()
    {
        // This call makes the text before the measurement. The amounts up to 1,234,666 all read
        // 1.23M, so the same string must come back without a new one being allocated.
        var text = StringUtils.BigNumberToString(1_234_567);
        Assert.Equal(0, Memory.AllocatedBy(() =>
        {
            for (var i = 0; i < 100; i++) Assert.Same(text, StringUtils.BigNumberToString(1_234_567 + i));
        }));
    }
}
