/*
 * Checks that RemoteUtils asks a web service once, shares the answer among all callers and falls
 * back to a default. The class is both web and network: Get counts the questions and returns one
 * task, which stays open until the test sets _answer.
 */
using Farmstead.Outside;

namespace Farmstead.Framework.Tests.Outside;

[Collection(RunningGame.Name)]
public sealed class RemoteTests : IDisposable, IWeb, INetwork
{
    private readonly TestContent _content = new();
    private readonly TestHost _game;
    private readonly Signal<WebAnswer> _answer = new();
    private int _questions;

    public RemoteTests()
    {
        _game = _content.With("Where", """{ "class": "LocationRemoteSettings", "service": "place", "defaultValue": { "android": { "country": "nowhere" } } }""").Game;
        // The settings name the service "place", and its address is looked up under that name in
        // this file.
        Disk.Replace(ServiceSettings.File, """{ "place": { "url": "https://place.example/me" } }"""u8);
        OutsideServices.Current.Web = this;
        OutsideServices.Current.Network = this;
    }

    public bool IsReachable { get; set; } = true;

    public void Dispose() => _content.Dispose();

    [Theory]
    [InlineData("""{ "country": "es", "city": "Vigo" }""", "es")]
    [InlineData("no json", "nowhere")]
    [InlineData("", "nowhere")]
    public async Task EverybodyGetsTheOneAnswer(string text, string expected)
    {
        // Without a network the default comes at once and no question is counted; it must not be
        // kept either, or the later callers would never ask.
        IsReachable = false;
        Assert.Equal("nowhere", (await Ask()).Country);
        IsReachable = true;
        // The second caller comes while the first still waits, and has to join that question.
        Task<GeoDataInfo>[] asked = [Ask(), Ask()];
        Assert.Equal((1, false), (_questions, asked[0].IsCompleted));
        _answer.Set(new WebAnswer(200, text));
        _game.Step(3);
        // One more caller after the answer is served from what is kept, even when the text was
        // unreadable and gave the default.
        foreach (var answer in asked.Append(Ask())) Assert.Equal(expected, (await answer).Country);
        Assert.Equal(1, _questions);
    }

    /// <summary>Whoever asks need not know that the publisher has said nothing.</summary>
    [Fact]
    public async Task WithoutADefaultTheAnswerIsEmpty()
    {
        IsReachable = false;
        Assert.Equal("", (await RemoteUtils.GetRemoteInfo(new LocationRemoteSettings())).Country);
    }

    Task<WebAnswer> IWeb.Get(Uri address)
    {
        _questions++;
        return _answer.Task;
    }

    private static Task<GeoDataInfo> Ask() => RemoteUtils.GetRemoteInfo(Content.Load<LocationRemoteSettings>("Where")!);
}
