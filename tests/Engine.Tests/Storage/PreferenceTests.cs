using System.Text;

namespace Farmstead.Engine.Tests.Storage;

public sealed class PreferenceTests : IDisposable
{
    private readonly TestFolder _folder = new();

    public void Dispose() => _folder.Dispose();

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
    [InlineData("{ \"level\": 7, \"level\": 8 }")]
    [InlineData("{ \"level\": 7, \"name\": \"Ren\u00E9\" }")]   // not in UTF-8
    public void ABrokenFileIsKeptAsideAndTheGameStarts(string text)
    {
        File.WriteAllBytes(_folder.PathOf("preferences.json"), Encoding.Latin1.GetBytes(text));
        var preferences = Open();
        Assert.Equal((1, ""), (preferences.GetInt("level", 1), preferences.GetText("name")));
        Assert.Equal(text, Encoding.Latin1.GetString(File.ReadAllBytes(_folder.PathOf("preferences.json.broken"))));
    }

    [Fact]
    public void WhatTheDiskDoesNotTakeLastsAsLongAsTheGame()
    {
        Directory.CreateDirectory(_folder.PathOf("preferences.json"));
        var preferences = Open();
        preferences.Set("level", 7);
        Assert.Equal(7, preferences.GetInt("level"));
    }

    /// <summary>A value that is no number could not be written, and nothing else with it from then on.</summary>
    [Fact]
    public void WhatIsNoNumberIsRefusedAndTheOthersAreStillKept()
    {
        var preferences = Open();
        Assert.Throws<ArgumentException>(() => preferences.Set("volume", float.NaN));
        preferences.Set("level", 7);
        Assert.Equal((7, 0.5f), (Open().GetInt("level"), Open().GetFloat("volume", 0.5f)));
    }

    [Fact]
    public void AFileThatAnotherProgramHoldsForAMomentIsWaitedFor()
    {
        Open().Set("level", 7);
        var held = new FileStream(_folder.PathOf("preferences.json"), FileMode.Open, FileAccess.ReadWrite, FileShare.None);
        // A thread of its own: those of the pool may all be busy as long as the file is waited for.
        var release = new Thread(() =>
        {
            using var nothing = new ManualResetEvent(false);
            nothing.WaitOne(5);
            held.Dispose();
        });
        release.Start();
        Assert.Equal(7, Open().GetInt("level"));
        release.Join();
    }

    /// <summary>
    /// The file is held longer than the game can wait: who the player is, and what was agreed to, would else be lost for good.
    /// </summary>
    [Fact]
    public void WhatCannotBeReadAtTheStartIsThereAgainWithTheNextChange()
    {
        Open().Set("player", "ann");
        PreferenceStore preferences;
        using (new FileStream(_folder.PathOf("preferences.json"), FileMode.Open, FileAccess.ReadWrite, FileShare.None)) preferences = Open();
        Assert.False(preferences.Has("player"));
        preferences.Set("player", "somebody new");
        preferences.Set("level", 7);
        Assert.Equal(("ann", "ann", 7), (preferences.GetText("player"), Open().GetText("player"), Open().GetInt("level")));
    }

    private PreferenceStore Open() => new(new FolderDisk(_folder.Path));
}
