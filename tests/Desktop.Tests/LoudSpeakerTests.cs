namespace Farmstead.Desktop.Tests;

public sealed class LoudSpeakerTests
{
    /// <summary>One minute has twenty looks at the devices.</summary>
    [Theory]
    [InlineData(false, 2)]
    [InlineData(true, 20)]
    public void ADeviceThatWasBusyIsTriedAgainNowAndThenAndANewOneAtOnce(bool isNew, int tries) =>
        Assert.Equal(tries, Enumerable.Range(1, 20).Count(looks => LoudSpeaker.IsWorthATry(looks, isNew)));
}
