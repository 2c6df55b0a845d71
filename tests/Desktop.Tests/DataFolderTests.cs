namespace Farmstead.Desktop.Tests;

public sealed class DataFolderTests
{
    [Fact]
    public void Two_games_never_share_a_folder()
    {
        var folder = Directory.CreateTempSubdirectory("farmstead-test-").FullName;
        var request = CommandLine.Parse(["play", "--data", folder]);
        using (DataFolder.OfPlayer(request))
            Assert.Contains("no running game uses", Assert.Throws<UsageException>(() => DataFolder.OfPlayer(request)).Message, StringComparison.Ordinal);
        DataFolder.OfPlayer(request).Dispose();
        Directory.Delete(folder, recursive: true);
    }
}
