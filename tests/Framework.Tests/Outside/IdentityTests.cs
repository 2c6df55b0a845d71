/*
 * Checks how ApplicationIdentity asks the system for an id, tries again after a failure and
 * settles for "none". The class is the system: it takes one prepared answer from a queue for each
 * request, so what is left in the queue shows how often it was asked.
 */
using Farmstead.Outside;

namespace Farmstead.Framework.Tests.Outside;

[Collection(RunningGame.Name)]
public sealed class IdentityTests : IDisposable, IApplicationIdentity
{
    private readonly TestHost _game = new();
    private readonly Queue<string> _answers = new();

    public void Dispose() => _game.Dispose();

    /// <summary>The machine's own id serves when the system gives none, and nobody waits long for it.</summary>
    [Theory]
    [InlineData("app-1", "app-1", 0.1)]
    [InlineData("0000-0000|app-2", "app-2", 0.4)]
    [InlineData("||", "none", 0.6)]
    [InlineData("?|?|?", "none", 2)]
    public async Task TheSystemIsAskedThreeTimes(string answers, string expected, double seconds)
    {
        OutsideServices.Current.Identity = this;
        // Answers are parted by a bar, so "||" stands for three empty ones, which are three
        // refusals.
        foreach (var answer in answers.Split('|')) _answers.Enqueue(answer);
        var told = "";
        ApplicationIdentity.Completed += id => told = id;
        var asking = ApplicationIdentity.RequestAsync();
        _game.StepUntil(() => asking.IsCompleted, 0.05);
        // The caller and the Completed event must get the same id.
        Assert.Equal((expected, expected, 0), (await asking, told, _answers.Count));
        Assert.InRange(Clock.RealTime, 0, seconds);
    }

    [Fact]
    public async Task SomeAreLessPatient()
    {
        OutsideServices.Current.Identity = this;
        foreach (var answer in new[] { "?", "app" }) _answers.Enqueue(answer);
        // No retries means a single request, so "app" stays in the queue although it would have
        // served.
        var asking = ApplicationIdentity.RequestAsync(new ApplicationIdentity.Options { RetryAttempts = 0, Timeout = TimeSpan.FromSeconds(0.1) });
        _game.StepUntil(() => asking.IsCompleted, 0.05);
        Assert.Equal(("none", 1), (await asking, _answers.Count));
    }

    /// <summary>
    /// The token is not looked at, so a "?" request never ends and only the asker's own time limit
    /// gets past it.
    /// </summary>
    Task<string> IApplicationIdentity.Request(CancellationToken patience) => _answers.Dequeue() switch
    {
        "" => Task.FromException<string>(new IOException("refused")),
        "?" => new Signal<string>().Task,
        var id => Task.FromResult(id),
    };
}
