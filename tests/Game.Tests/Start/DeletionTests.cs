/*
 * Checks that deleting an account wipes the player's data only when each service involved has
 * agreed, and that the farm stands still behind the farewell. The first test lets one service fail
 * at a time and compares save, preferences and disk; the second clicks through the popups. The
 * nested Accounts takes the place of the account service, and frames pass only when a test steps
 * the host, so whatever waits for a frame goes on just there.
 */
using Farmstead.Account;
using Farmstead.Life;
using Farmstead.Outside;
using Farmstead.Saving;
using Farmstead.Start;
using Farmstead.Ui;

namespace Farmstead.Game.Tests.Start;

[Collection(RunningGame.Name)]
public sealed class DeletionTests : IDisposable
{
    private readonly StartedGame _game = new(() => OutsideServices.Current.Accounts = new Accounts());

    private static StovanicSave Save => StovanicSave.Instance;

    public void Dispose() => _game.Dispose();

    [Theory]
    [InlineData("nothing")]
    [InlineData("profile")]
    [InlineData("cloud")]
    [InlineData("account")]
    public async Task OnlyADeletedAccountCostsThePlayerTheirData(string isOffline)
    {
        var cloud = (LocalCloudSaves)OutsideServices.Current.CloudSaves;
        var accounts = (Accounts)OutsideServices.Current.Accounts;
        var isDeleted = isOffline == "nothing";
        cloud.IsOffline = isOffline == "cloud";
        // Replaces the step that forgets the player elsewhere with one that fails. The other two
        // failures are switched on in the services themselves.
        if (isOffline == "profile") OutsideServices.Current.ForgetElsewhere = Refuse;
        accounts.IsOffline = isOffline == "account";
        Preferences.Set("language", "es");
        StatisticsManager.Instance.SaveData.PlayerName.Value = "Hazel";

        bool? answer = null;
        // Not awaited, because it needs frames that only Step below provides. Until then the
        // interface is blocked and saving is off, so nothing can be written while it is open how
        // this ends.
        _ = GameManager.Instance.DeletePlayerData(new DeletePlayerDataSetup { Callback = success => answer = success });
        Assert.Equal((true, false), (ScreensManager.Instance.IsUiBlocked, Save.IsSaveAvailable.Result));
        _game.Host.Step(20);

        // The answer starts as null, so this also fails if the callback was never called.
        Assert.Equal((isDeleted, false), (answer, ScreensManager.Instance.IsUiBlocked));
        Assert.Equal(!isDeleted, Save.IsSaveAvailable.Result);
        Assert.Equal(!isDeleted, Preferences.Has("language"));
        Assert.Equal(!isDeleted, Disk.List().Any(file => file.Contains("CommonStatisticsManagerData", StringComparison.Ordinal)));
        if (isDeleted)
        {
            // Quitting is when a game could still write its save. The preferences file may remain,
            // but without the language that was set above.
            _game.Host.Host.Application.Quit();
            _game.Host.Step(5);
            Assert.Equal(["guids", "preferences.json"], Disk.List());
            return;
        }

        // Taking the error out of the host also keeps it from failing the test, as it is expected
        // here.
        Assert.StartsWith("Delete account failed. ", Assert.Single(_game.Host.TakeErrors()));
        Assert.Equal("Hazel", Save.GetData<CommonStatisticsManagerData>()!.PlayerName.Value);
        // Nothing was taken from the account yet.
        if (isOffline == "profile") return;
        cloud.IsOffline = false;
        // After a failure the cloud must be written again as well, even where its copy was already
        // gone: this save has to bring Hazel back there.
        Save.SaveAll(SaveType.FileSystem);
        _game.Host.Step(20);
        // Started first and awaited after the steps: awaiting it at once could wait for frames
        // that nobody lets pass.
        var copy = cloud.Load(accounts.PlayerId);
        _game.Host.Step(20);
        Assert.Contains("Hazel", (await copy)["CommonStatisticsManagerData"]);
    }

    /// <summary>No record is left for an investor or a guest to write into. An error would fail the test.</summary>
    [Fact]
    public void TheFarmStandsStillBehindTheFarewell()
    {
        // The station would earn something overnight.
        Player.Level.StationsController.Stations[0].Upgrade(default);
        _game.Step(1);
        Press<DeleteAccountConfirmPopup>(ScreensManager.Instance.ShowPopup(Content.Load<DeleteAccountConfirmPopup>("Accounts/Delete")!)!, "yes");
        // Read after the click has been worked through. From here neither 6000 steps nor a long
        // absence may move the clock.
        var time = Clock.Time;
        _game.Host.Step(6000);
        _game.LeaveFor("10:00");
        Assert.Equal(time, Clock.Time);
        Assert.False(Application.QuitWasAsked);
        // The confirming popup may still be active underneath, so it is left out; Single then
        // insists on one farewell.
        Press<PopupBase>(ScreensManager.Instance.Object.GetBelow<PopupBase>().Single(static popup => popup.IsActive && popup is not DeleteAccountConfirmPopup), "no");
        Assert.True(Application.QuitWasAsked);

        void Press<T>(T popup, string button) where T : PopupBase
        {
            _game.Host.Step(10);
            _game.Press(popup.Object.Find(button)!, 2);
        }
    }

    private static async Task Refuse()
    {
        // Fails a frame later and not at once, as a real request would, so the caller has already
        // blocked the interface.
        await Clock.NextFrame();
        throw new IOException("offline");
    }

    /// <summary>
    /// Signs in without doing anything and can fail in DeleteAccount alone. PlayerId is also the
    /// key under which the first test looks for the cloud copy.
    /// </summary>
    private sealed class Accounts : IPlayerAccounts
    {
        public bool IsOffline { get; set; }

        public string PlayerId => "somebody";

        public bool HasLinkedIdentity => true;

        public Task SignInAnonymously() => Task.CompletedTask;

        public Task SignIn(string token) => Task.CompletedTask;

        public void SignOut(bool forgetSession) { }

        public async Task DeleteAccount()
        {
            // IsOffline is read after the frame, so what counts is its value when the answer
            // comes.
            await Clock.NextFrame();
            if (IsOffline) throw new IOException("offline");
        }
    }
}
