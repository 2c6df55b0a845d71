/*
 * Checks how the game learns the player's country and which countries need consent, with this
 * class as the web. The constructor sets the address and a reachable network; a test then chooses
 * the answer, and the questions asked are counted.
 */
using Farmstead.Consent;
using Farmstead.Outside;

namespace Farmstead.Features.Tests.Consent;

/// <summary>Where the player is, by one question a day.</summary>
[Collection(RunningGame.Name)]
public sealed class RegionTests : IDisposable, IWeb
{
    private readonly TestHost _game = new();
    private readonly List<string> _questions = [];
    private WebAnswer _answer;

    public RegionTests()
    {
        OutsideServices.Current.Web = this;
        Disk.Replace(ServiceSettings.File, """{ "consent": { "regions": "https://regions.example" } }"""u8);
        OutsideServices.Current.Network = new Online();
    }

    public void Dispose() => _game.Dispose();

    [Theory]
    [InlineData(200, """{ "country_code": " DE " }""", "de")]
    [InlineData(200, """{ "country_code": "deu" }""", "fr", "missing country_code")]
    [InlineData(200, "{}", "fr", "missing country_code")]
    [InlineData(200, "no region", "fr", "parse error")]
    [InlineData(500, """{ "country_code": "DE" }""", "fr")]
    public async Task AnAnswerThatSaysNothingLeavesTheLastOne(int status, string text, string expected, string error = "")
    {
        Preferences.Set(RegionCode.PrefKey, "fr");
        _answer = new WebAnswer(status, text);
        Assert.Equal(expected, await RegionCode.Get());
        Assert.Equal(expected, await RegionCode.Get());
        // A good answer is kept for the day, so the second call asks nothing; after a useless one
        // "fr" stays, but the second call asks again.
        Assert.Equal(expected == "de" ? 1 : 2, _questions.Count);
        _game.Time.Advance(TimeSpan.FromDays(1));
        await RegionCode.Get();
        Assert.Equal("https://regions.example/mycountry", _questions[^1]);
        // A row that names no error expects that none was told, as with status 500.
        Assert.Equal(error.Length > 0, Array.Exists(_game.TakeErrors(), told => told.Contains(error)));
    }

    [Theory]
    [InlineData("us, be\n", "us be")]
    [InlineData("US\nBE", "us be")]
    [InlineData("<html>Log in</html>", "at")]
    [InlineData("""["us", "be"]""", "at")]
    public async Task ANewerListOfCountriesTakesThePlaceOfTheGamesOwn(string text, string expected)
    {
        var countries = new ConsentCountries(["at"]);
        _answer = new WebAnswer(200, text);
        await countries.Update();
        // The order is that of this array, not of the answer. A readable list replaces "at"
        // instead of joining it; an unreadable one leaves it.
        Assert.Equal(expected, string.Join(' ', new[] { "at", "us", "be", "" }.Where(countries.Contains)));
    }

    public Task<WebAnswer> Get(Uri address)
    {
        // Noted before the answer is given, so failed questions count, too.
        _questions.Add(address.AbsoluteUri);
        return Task.FromResult(_answer);
    }

    private sealed class Online : INetwork
    {
        public bool IsReachable => true;
    }
}
