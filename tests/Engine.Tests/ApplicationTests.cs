namespace Farmstead.Engine.Tests;

[Collection(RunningGame.Name)]
public sealed class ApplicationTests : IDisposable
{
    private readonly TestHost _game = new();
    private readonly List<string> _heard = [];

    public ApplicationTests()
    {
        Application.Paused += _ => throw new IOException("no room on the disk");
        Application.Paused += paused => _heard.Add(paused ? "pause" : "resume");
        Application.Quitting += () => _heard.Add("quit");
    }

    public void Dispose() => _game.Dispose();

    /// <summary>The game saves on pause only, so that every way out leads through one; a listener that fails keeps none from saving.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void NobodyLeavesWithoutAPause(bool isMinimised)
    {
        if (isMinimised) Application.SetPaused(true);
        Application.Quit();
        Application.Quit();
        Assert.Equal(["pause", "quit"], _heard);
        Assert.Single(_game.TakeErrors());
    }

    [Fact]
    public void APauseStopsTheFramesAndALostFocusDoesNot()
    {
        Application.SetFocus(false);
        _game.Step();
        Application.SetPaused(true);
        _game.Step(3);
        Assert.Equal(1, Clock.Frame);
        Application.SetPaused(false);
        // A pause for an advertisement is only told: frames go on.
        Application.RaisePause(true);
        _game.Step();
        Assert.Equal(2, Clock.Frame);
        Assert.Equal(["pause", "resume", "pause"], _heard);
        Assert.Single(_game.TakeErrors());
    }
}
