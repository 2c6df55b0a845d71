namespace Farmstead.Engine.Tests.Storage;

public sealed class PreferenceTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("farmstead-test-").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public void ValuesOutliveTheProgramAndMissingOnesGiveTheirDefault()
    {
        var first = Open();
        first.Set("level", 7);
        first.Set("volume", 0.35f);
        first.Set("name", "");

        var second = Open();
        Assert.Equal((7, 0.35f, ""), (second.GetInt("level"), second.GetFloat("volume"), second.GetText("name", "Robin")));
        Assert.Equal((3, 0f, "Robin"), (second.GetInt("x", 3), second.GetFloat("x"), second.GetText("x", "Robin")));
        second.Delete("level");
        Assert.False(Open().Has("level"));
        Assert.True(Open().Has("name"));
        second.DeleteAll();
        Assert.False(Open().Has("name"));
    }

    [Theory]
    [InlineData("{ \"level\": 7")]
    [InlineData("[]")]
    [InlineData("")]
    public void ABrokenFileIsKeptAsideAndTheGameStarts(string text)
    {
        File.WriteAllText(Path.Combine(_folder, "preferences.json"), text);
        Assert.Equal(1, Open().GetInt("level", 1));
        Assert.Equal(text, File.ReadAllText(Path.Combine(_folder, "preferences.json.broken")));
    }

    private PreferenceStore Open() => new(new FolderDisk(_folder));
}
