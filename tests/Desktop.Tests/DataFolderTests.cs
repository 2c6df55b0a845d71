namespace Farmstead.Desktop.Tests;

public sealed class DataFolderTests
{
    [Fact]
    public void TwoGamesNeverShareAFolder()
    {
        var folder = Directory.CreateTempSubdirectory("farmstead-test-").FullName;
        var request = CommandLine.Parse(["play", "--data", folder]);
        using (DataFolder.OfPlayer(request))
            Assert.Equal("Farmstead Café is already running.", Assert.Throws<CannotStartException>(() => DataFolder.OfPlayer(request)).Message);
        DataFolder.OfPlayer(request).Dispose();
        Directory.Delete(folder, recursive: true);
    }

    /// <summary>The path of a folder that is missing reads as none: the game would lie wherever it was started.</summary>
    [Fact]
    public void ANewAccountGetsItsFolderAtHome()
    {
        if (!OperatingSystem.IsLinux()) return;
        const string Variable = "XDG_DATA_HOME";
        var (home, before) = (Directory.CreateTempSubdirectory("farmstead-test-").FullName, Environment.GetEnvironmentVariable(Variable));
        Environment.SetEnvironmentVariable(Variable, Path.Combine(home, "share"));
        using (var data = DataFolder.OfPlayer(new Request())) Assert.Equal(Path.Combine(home, "share", "FarmsteadCafe"), data.Path);
        Environment.SetEnvironmentVariable(Variable, before);
        Directory.Delete(home, recursive: true);
    }
}
