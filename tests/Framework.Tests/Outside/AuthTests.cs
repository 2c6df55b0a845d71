using Farmstead.Outside;

namespace Farmstead.Framework.Tests.Outside;

[Collection(RunningGame.Name)]
public sealed class AuthTests : IDisposable, IPlayerAccounts, INetwork
{
    private readonly TestHost _game = new();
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
        Assert.True(service.LoadingAwait().IsCompletedSuccessfully);
        if (isRestarted) service.DestroyInstance();
        IsReachable = true;
        _game.Step(30);
        Assert.Equal((attempts, !isRestarted), (_attempts, service.IsSignedIn.Value));
    }

    /// <summary>It becomes a part of file names.</summary>
    [Theory]
    [InlineData("ann", true)]
    [InlineData("", false)]
    [InlineData("../ann", false)]
    public void AnIdThatSomebodySpoiltIsReplaced(string kept, bool isValid)
    {
        Preferences.Set("local_player_id", kept);
        var accounts = new LocalAccounts(new FolderDisk("nowhere"));
        Assert.True(accounts.SignInAnonymously().IsCompletedSuccessfully);
        Assert.Equal((false, isValid), (accounts.HasLinkedIdentity, accounts.PlayerId == kept));
    }

    Task IPlayerAccounts.SignInAnonymously()
    {
        _attempts++;
        return IsReachable ? Task.CompletedTask : Task.FromException(new IOException("There is no network."));
    }

    Task IPlayerAccounts.SignIn(string token) => Task.CompletedTask;

    void IPlayerAccounts.SignOut(bool forgetSession) { }

    Task IPlayerAccounts.DeleteAccount() => Task.CompletedTask;
}
