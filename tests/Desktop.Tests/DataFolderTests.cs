namespace Farmstead.Desktop.Tests;

public sealed class DataFolderTests
{
    [Fact]
    public void TwoGamesNeverShareAFolder()
    {
        using var folder = new TestFolder();
        // A backup program has left a folder where the game has its lock.
        Directory.CreateDirectory(folder.PathOf(".lock"));
        var request = CommandLine.Parse(["play", "--data", folder.Path]);
        using (DataFolder.OfPlayer(request))
            Assert.Equal("Farmstead Café is already running.", Assert.Throws<CannotStartException>(() => DataFolder.OfPlayer(request)).Message);
        DataFolder.OfPlayer(request).Dispose();
    }

    /// <summary>The path of a missing folder reads as none: the player's files would lie wherever the game was started.</summary>
    [Fact]
    public void ANewAccountGetsItsFolderAtHome()
    {
        if (!OperatingSystem.IsLinux()) return;
        const string Variable = "XDG_DATA_HOME";
        using var home = new TestFolder();
        var before = Environment.GetEnvironmentVariable(Variable);
        Environment.SetEnvironmentVariable(Variable, home.PathOf("share"));
        using (var data = DataFolder.OfPlayer(new Request())) Assert.Equal(home.PathOf("share/FarmsteadCafe"), data.Path);
        Environment.SetEnvironmentVariable(Variable, before);
    }
}
