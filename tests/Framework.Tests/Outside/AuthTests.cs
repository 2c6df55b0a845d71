/*
 * Checks how AuthService signs a player in when the network or the account store fails and
 * recovers, and how LocalAccounts keeps ids and accounts. For the network tests the class itself
 * plays both the accounts and the network: IsReachable decides whether an anonymous sign-in
 * succeeds, and _attempts counts the tries. The tests of stored accounts use LocalAccounts on a
 * disk in memory, one of them behind TroubledDisk, which can lose, refuse or hold up reads.
 * OutsideServices.Current has to be filled before AuthService is first asked for.
 */
using Farmstead.Outside;

namespace Farmstead.Framework.Tests.Outside;

[Collection(RunningGame.Name)]
public sealed class AuthTests : IDisposable, IPlayerAccounts, INetwork
{
    private readonly TestHost _game = new();
    /// <summary>
    /// Failed tries count too, so the tests can tell a retry from a sign-in that was never
    /// attempted.
    /// </summary>
    private int _attempts;

    public bool IsReachable { get; private set; }

    public string PlayerId => IsReachable ? "ann" : "";

    public bool HasLinkedIdentity => IsReachable;

    public void Dispose() => _game.Dispose();

    [Theory]
    [InlineData(false, 2)]
    [InlineData(true, 1)]
    public void WhoStartedWithoutANetworkIsSignedInOnceItIsThere(bool isRestarted, int attempts)
    {
        OutsideServices.Current.Accounts = this;
        OutsideServices.Current.Network = this;
        var service = AuthService.Instance;
        // Loading ends without an error although the sign-in behind it failed, so a missing
        // network does not stop the game from starting.
        Assert.True(service.LoadingAwait().IsCompletedSuccessfully);
        // A destroyed service must not react to the returning network: it stays at one attempt and
        // signed out, while a living one makes a second attempt and succeeds.
        if (isRestarted) service.DestroyInstance();
        IsReachable = true;
        _game.Step(30);
        Assert.Equal((attempts, !isRestarted), (_attempts, service.IsSignedIn.Value));
    }

    [Fact]
    public void WhoeverLosesTheNetworkAgainIsSignedInEachTimeItReturns()
    {
        OutsideServices.Current.Accounts = this;
        OutsideServices.Current.Network = this;
        for (var time = 1; time <= 2; time++)
        {
            IsReachable = false;
            // Each round costs two attempts, one that fails here and one that succeeds after the
            // network returns, hence 2 and then 4. In the second round this also has to take back
            // the earlier sign-in.
            _game.Wait(AuthService.Instance.LoadingAwait());
            Assert.False(AuthService.Instance.IsSignedIn.Value);
            IsReachable = true;
            _game.Step(30);
            Assert.Equal((2 * time, true), (_attempts, AuthService.Instance.IsSignedIn.Value));
        }
    }

    [Fact]
    public void OfTwoServicesOfAKindTheFirstOneCounts()
    {
        var first = new LocalAuthProviderData();
        var config = new PluginProvidersConfig().With("datas", new List<PluginProvidersDataImpl> { new AppmetricaPluginData(), first, new LocalAuthProviderData() });
        Assert.True(config.TryGetData<LocalAuthProviderData>(out var found));
        Assert.Same(first, found);
        Assert.False(config.TryGetData<AppsflyerProviderData>(out _));
    }

    /// <summary>The player's id becomes a part of file names.</summary>
    [Theory]
    [InlineData("ann", true)]
    [InlineData("", false)]
    [InlineData("../ann", false)]
    public void AnIdThatSomebodySpoiltIsReplaced(string kept, bool isValid)
    {
        // A kept id that is empty or holds a path such as "../ann" must give way to another one,
        // while "ann" stays as it is.
        Preferences.Set("local_player_id", kept);
        var accounts = new LocalAccounts(new FolderDisk("nowhere"));
        Assert.True(accounts.SignInAnonymously().IsCompletedSuccessfully);
        Assert.Equal((false, isValid), (accounts.HasLinkedIdentity, accounts.PlayerId == kept));
    }

    /// <summary>The folder of the accounts is away, belongs to somebody else, or hangs.</summary>
    [Theory]
    [InlineData("away")]
    [InlineData("foreign")]
    [InlineData("silent")]
    public void WhoseAccountCannotBeReachedIsNotSignedInNow(string trouble)
    {
        var disk = new TroubledDisk();
        // Reads of a silent disk block, so the limit of one second is what lets the sign-in end as
        // a failure instead of hanging.
        var accounts = new LocalAccounts(new PatientDisk(disk, TimeSpan.FromSeconds(1)));
        OutsideServices.Current.Accounts = accounts;
        var ann = accounts.Create("Ann");
        _game.Wait(accounts.SignIn(ann.Id));
        // The trouble lies between two healthy rounds, which shows that a failed sign-in loses
        // neither the account nor the remembered session.
        foreach (var (now, isSignedIn) in new[] { ("", true), (trouble, false), ("", true) })
        {
            disk.Set(now);
            // The attempt that hung before has to end first.
            if (isSignedIn) Assert.True(SpinWait.SpinUntil(() => accounts.Has(ann.Id), TimeSpan.FromSeconds(5)));
            _game.Wait(AuthService.Instance.LoadingAwait());
            Assert.Equal((isSignedIn, isSignedIn ? ann.Id : ""), (AuthService.Instance.IsSignedIn.Value, AuthService.Instance.PlayerId.Value));
            // The session is kept on signing out, because the next round signs in from it without
            // naming the account again.
            accounts.SignOut(forgetSession: false);
        }
    }

    [Fact]
    public void AnAccountThatIsDamagedComesBackFromItsFarm()
    {
        var disk = new MemoryDisk();
        var accounts = new LocalAccounts(disk);
        var ann = accounts.Create("Ann");
        _game.Wait(new LocalCloudSaves(disk, accounts).Save(ann.Id, new Dictionary<string, string> { ["Barn"] = "{}" }));
        // The bytes are no readable account, yet the list must still give Ann unchanged.
        disk.Write($"account-{ann.Id}.json", [0, 0]);
        Assert.Equal([ann], accounts.List());
        // Now the file is gone and the new LocalAccounts has nothing in memory, so Ann can only be
        // found through the farm that was saved under her id.
        disk.Delete($"account-{ann.Id}.json");
        Assert.Equal([ann], new LocalAccounts(disk).List());
    }

    Task IPlayerAccounts.SignInAnonymously()
    {
        _attempts++;
        return IsReachable ? Task.CompletedTask : Task.FromException(new IOException("There is no network."));
    }

    Task IPlayerAccounts.SignIn(string token) => Task.CompletedTask;

    void IPlayerAccounts.SignOut(bool forgetSession) { }

    Task IPlayerAccounts.DeleteAccount() => Task.CompletedTask;

    /// <summary>
    /// Hands everything to a MemoryDisk, but lets Read fail in the way that was set last. Listing
    /// and writing go on as usual.
    /// </summary>
    private sealed class TroubledDisk : IDisk
    {
        private readonly MemoryDisk _disk = new();
        /// <summary>
        /// While this is set, reads pass; Reset makes them wait.
        /// </summary>
        private readonly ManualResetEventSlim _answers = new(initialState: true);
        private string _trouble = "";

        public void Set(string trouble)
        {
            // The trouble is stored before the waiting readers are released, so a read that hung
            // under "silent" goes on by the new state.
            _trouble = trouble;
            if (trouble == "silent") _answers.Reset();
            else _answers.Set();
        }

        public IReadOnlyList<string> List() => _disk.List();

        public byte[]? Read(string name)
        {
            _answers.Wait();
            if (_trouble == "foreign") throw new UnauthorizedAccessException(name);
            // Null is what a reader gets for a file that is not there, so "away" looks like a
            // missing file and not like an error.
            return _trouble == "away" ? null : _disk.Read(name);
        }

        public void Write(string name, ReadOnlySpan<byte> bytes) => _disk.Write(name, bytes);

        public void Flush(string name) => _disk.Flush(name);

        public void Rename(string from, string to) => _disk.Rename(from, to);

        public void Delete(string name) => _disk.Delete(name);
    }
}
