/*
 * Runs the sign-in flow of AuthService in a started game whose accounts are replaced by a scripted
 * Accounts, while Provider gives the answer that the test case names. These two, the event
 * listener and the restart handler append words to the static Trace, so the order of its entries
 * shows the path that a sign-in took. The login task is not awaited: stepping the game's host
 * moves it on. Trace outlives a test instance, so it has to be emptied between cases.
 */
using Farmstead.Account;
using Farmstead.Core;
using Farmstead.Life;
using Farmstead.Outside;
using Farmstead.Saving;
using Farmstead.Ui;

namespace Farmstead.Features.Tests.Account;

/// <summary>A player signs in, in the real game, with whatever the accounts answer.</summary>
[Collection(RunningGame.Name)]
public sealed class SignInTests : IDisposable
{
    private readonly StartedGame _game = new(static () => OutsideServices.Current.Accounts = new Accounts());

    private static List<string> Trace { get; } = [];

    public void Dispose()
    {
        // The game goes first, so that anything its shutdown still writes to Trace is cleared as
        // well.
        _game.Dispose();
        Trace.Clear();
    }

    [Theory]
    [InlineData("agrees", "blocked, asks, leaves keeping the session, signs in, login_success, AuthSuccessPopup, restarts")]
    [InlineData("refuses", "blocked, asks, leaves keeping the session, signs in, signs in as before, login_failed, AuthFailedPopup")]
    [InlineData("cancels", "blocked, asks, login_failed")]
    [InlineData("breaks", "blocked, asks")]
    public void EachAnswerLeadsBackToAGameThatGoesOn(string answer, string expected)
    {
        Trace.Clear();
        EventEar.Open(static (name, _) => { if (name.StartsWith("login", StringComparison.Ordinal)) Trace.Add(name); });
        GameManager.OnGameRestart += static phase => { if (phase == GameRestartState.Prepare) Trace.Add("restarts"); };
        var before = AuthService.Instance.PlayerId.Value;
        var signingIn = AuthService.Instance.ProcessLogin(new Provider(answer), withResult: true);
        _game.Host.Step(30);
        // Cancelling and breaking show no popup. For "agrees" the name must be noted before
        // closing, because the restart is expected after it.
        if (Popup is { } popup)
        {
            Trace.Add(popup.GetType().Name);
            popup.CloseInteract();
            _game.Host.Step(5);
        }
        Assert.Equal(expected, string.Join(", ", Trace));
        if (answer == "agrees") _game.StepUntilPlayable();
        // A failed task counts as completed too, so "breaks" is told apart by its IOException,
        // which Task.Exception wraps in an AggregateException.
        Assert.Equal((true, answer == "breaks", false), (signingIn.IsCompleted, signingIn.Exception?.InnerException is IOException, ScreensManager.Instance.IsUiBlocked));
        Assert.True(StovanicSave.Instance.IsSaveAvailable.Result);
        Assert.Equal(answer == "agrees", AuthService.Instance.PlayerId.Value != before);
    }

    /// <summary>A proof that outlives the account would sign in whoever starts the game next.</summary>
    [Fact]
    public void NoProofOfAPlayerOutlivesTheAccount()
    {
        LocalAuthProvider.Instance.IsLoggedIn.Value = true;
        var deleting = AuthService.Instance.DeleteAccount();
        _game.Host.Step(2);
        Assert.Equal((true, false), (deleting.IsCompletedSuccessfully, LocalAuthProvider.Instance.IsLoggedIn.Value));
    }

    /// <summary>Whoever comes back from another program without an answer is not kept waiting.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void OneQuestionIsAskedAtATime(bool hasChecker)
    {
        var proofs = 0;
        using var helper = new AuthLoginHelper(() => proofs++, hasChecker);
        Assert.Equal((true, false), (helper.TryLogin(), helper.TryLogin()));
        // Held from the first question, because the last TryLogin starts another one.
        var login = helper.LoginTask;
        _game.Host.Host.Application.SetPaused(true);
        _game.Host.Host.Application.SetPaused(false);
        Assert.False(login.IsCompleted);
        _game.Host.Step(15);
        Assert.Equal((true, true), (login.IsCompleted, helper.TryLogin()));
        // One look at the beginning, one at the end, and in between only where the player may sign in elsewhere.
        Assert.Equal(hasChecker, proofs > 2);
    }

    /// <summary>Switched on for nobody: the accounts of this computer are all somebody else's.</summary>
    [Fact]
    public void AProviderCanSignInWithoutBeingAsked()
    {
        LocalAuthProvider.Instance.IsLoggedIn.Value = true;
        _ = AuthService.Instance.SilentSignInPlugins();
        _game.Host.Step(2);
        // Whole entries are compared, so "signs in as before" would not count here.
        Assert.DoesNotContain("signs in", Trace);
        LocalAuthProvider.Instance.AuthData.With("IsSignInSilent", MultiPlatformBoolInfo.AllInclude);
        _ = AuthService.Instance.SilentSignInPlugins();
        _game.Host.Step(2);
        Assert.Contains("signs in", Trace);
        _game.StepUntilPlayable();
        Assert.True(AuthService.Instance.IsSignedIn.Value);
    }

    private static AuthResultPopupBase? Popup =>
        ScreensManager.Instance.AllVisualsIEnumeratorFromTop().OfType<AuthResultPopupBase>().FirstOrDefault(static popup => popup.IsActive);

    private sealed class Accounts : IPlayerAccounts
    {
        /// <summary>
        /// The account that an anonymous sign-in returns to. It survives SignOut, which changes
        /// PlayerId alone.
        /// </summary>
        private string _last = "nobody";

        public string PlayerId { get; private set; } = "";

        public bool HasLinkedIdentity => PlayerId == "clover";

        public Task SignInAnonymously()
        {
            // An empty Trace means that the test has noted nothing yet, and checking that first
            // keeps Trace[^1] in range. Sign-ins during or right after a restart are left out too,
            // so what remains is the return after a refusal, where the last entry is "signs in".
            if (Trace.Count > 0 && !GameManager.IsRestart && Trace[^1] != "restarts") Trace.Add("signs in as before");
            PlayerId = _last;
            return Task.CompletedTask;
        }

        public Task SignIn(string token)
        {
            // Noted before the token is judged, so a refused attempt shows in Trace as well. The
            // throw leaves _last as it was, and the player's id ends up unchanged.
            Trace.Add("signs in");
            if (token == "refuses") throw new UnauthorizedAccessException(token);
            PlayerId = _last = "clover";
            return Task.CompletedTask;
        }

        public void SignOut(bool forgetSession)
        {
            if (!GameManager.IsRestart) Trace.Add(forgetSession ? "leaves" : "leaves keeping the session");
            PlayerId = "";
        }

        public Task DeleteAccount() => Task.CompletedTask;
    }

    /// <summary>
    /// The answer is both the script for LogIn and the token for the accounts. "cancels" and
    /// "breaks" end in LogIn, whereas "refuses" passes it and fails in Accounts.SignIn.
    /// </summary>
    private sealed class Provider(string answer) : IAuthProvider, IAuthImpl
    {
        public bool IsEnabled => true;

        public string AnalyticsName => "test";

        public AuthProviderData AuthData => LocalAuthProvider.Instance.AuthData;

        public IAuthImpl AuthImpl => this;

        public ChangeableValue<bool> IsLoggedIn { get; } = new();

        public Task LogIn()
        {
            // Noted only if the screen is blocked and the save is unavailable at the moment of
            // asking; the test checks afterwards that both have been undone.
            if (ScreensManager.Instance.IsUiBlocked && !StovanicSave.Instance.IsSaveAvailable.Result) Trace.Add("blocked");
            Trace.Add("asks");
            if (answer == "breaks") throw new IOException(answer);
            IsLoggedIn.Value = answer != "cancels";
            return Task.CompletedTask;
        }

        public Task LogOut() => Task.CompletedTask;

        public Task SignInImpl() => OutsideServices.Current.Accounts.SignIn(answer);
    }
}
