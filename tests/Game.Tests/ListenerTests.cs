using System.Reflection;
using Farmstead.Cafe;
using Farmstead.Game.Tests.Start;
using Farmstead.LadderRewards;
using Farmstead.Levels;
using Farmstead.Money;
using Farmstead.Rewards;
using Farmstead.Skins;
using Farmstead.Ui;

namespace Farmstead.Game.Tests;

/// <summary>A player who opens every window of the game again and again. Windows that come later are among them by themselves.</summary>
[Collection(RunningGame.Name)]
public sealed class ListenerTests : IDisposable
{
    private readonly Player _shopper = Player.Rich();

    /// <summary>What windows ask for and the game does not hold, or which of several they get.</summary>
    private readonly object[] _givens;

    public ListenerTests()
    {
        _shopper.Buy("eggs");
        Doors.Open("Ladder", "Calendar");
        var gifts = WaitingGifts.Find()!;
        // All gifts are taken first: else Robin would stand higher on the ladder the second time.
        gifts.TakeAll("");
        _givens = [LadderRewardsManager.Instance.Entity.Value!, LocationTransferManager.GetTransferInfo(), Player.Station("eggs"), gifts, new LoadingScreenTests.Loading(),
            Content.Load<RewardChestUiController>("Chests/Opening/Wooden")!, .. InviteVisitors()];
        // Guests who come and go would listen, too.
        Player.Level.Enabled = false;
    }

    private static ScreensManager Screens => ScreensManager.Instance;

    public void Dispose() => _shopper.Dispose();

    [Fact]
    public void NothingHasMoreListenersAfterTheTenthTimeThanAfterTheFirst()
    {
        var game = Screens.CurrentScreen.Value!;
        var request = (ScreenShowInfo)game.ShowData!;
        var things = new LivingThings();
        var popups = FindWindows<PopupBase>("Popups").Select(popup => (popup, (PopupShowInfo?)MakeRequest(popup, things))).ToList();
        var screens = FindWindows<ScreenBase>("Screens").Select(screen => (screen, (ScreenShowInfo?)MakeRequest(screen, things))).ToList();
        for (var time = 1; time <= 10; time++)
        {
            // Another hat would bring another number to be shown.
            HeadSkinHandler.Instance.ProgressSaveData.CurrentProgress.Value = 0;
            foreach (var (popup, info) in popups)
            {
                Screens.ShowPopup(popup, info);
                _shopper.Step(0.8);
                Screens.HidePopup(popup);
                _shopper.Step(0.8);
                Screens.CloseAllPopupsForce(ScreenBaseHideInfo.Force);
            }
            foreach (var (screen, info) in screens)
            {
                Screens.ShowScreen(screen, info);
                _shopper.Step(0.5);
            }
            Screens.ShowScreen(game, request);
            _shopper.Step(0.5);
            if (time == 1) things = new LivingThings();
        }
        var more = new LivingThings().FindNewListeners(things).ToList();
        Assert.True(more.Count == 0, string.Join("\n", more));
    }

    /// <summary>A window that is still to be seen has all that was in it: it goes as a whole.</summary>
    [Fact]
    public void NothingLeavesAWindowBeforeItGoes()
    {
        // Offers are seen as well.
        Doors.Open("Shop");
        var things = new LivingThings();
        var emptied = new List<string>();
        foreach (var popup in FindWindows<PopupBase>("Popups"))
        {
            Screens.ShowPopup(popup, (PopupShowInfo?)MakeRequest(popup, things));
            _shopper.Step(1.5);
            var shown = FindSeen(popup);
            Screens.HidePopup(popup);
            _shopper.Host.Step(1, 0.01);
            if (popup.ScreenCanvas.Enabled && shown.Except(FindSeen(popup)).ToList() is { Count: > 0 } gone)
                emptied.Add($"{popup.Name}: {string.Join(", ", gone.Select(static thing => thing.Thing.Object.Path).Take(8))}");
            _shopper.Step(0.8);
            Screens.CloseAllPopupsForce(ScreenBaseHideInfo.Force);
        }
        Assert.True(emptied.Count == 0, string.Join("\n", emptied));
    }

    /// <summary>The windows of visitors speak of somebody who is there.</summary>
    private static object[] InviteVisitors()
    {
        var critic = (DefaultCustomerImpl)Player.Level.Object.GetBelow<VipContainer>()[0].CreateCharacter()!.Impl;
        Player.Level.Object.GetBelow<DummyContainer>()[0].CreateCharacter();
        Assert.True(critic.TryGetExt<VipCustomerExt>(out var asking));
        return [asking, Player.Level.VipDirector!, Player.Level.InvestorDirector!, Player.Level.InvestorDirector!.InvestorConfig,
            static (bool isAccepted) => { }, static (bool isTaken, Vector3 from, ResourceChangeInfo change) => { }];
    }

    private static List<(Graphic Thing, object? Look)> FindSeen(PopupBase popup) =>
        [.. from thing in popup.Object.GetBelow<Graphic>()
            where thing is { Enabled: true, Object.ActiveInHierarchy: true, Color.A: > 0 }
            select (thing, (thing as Text)?.Words ?? (object?)(thing as Image)?.Sprite)];

    private static IEnumerable<T> FindWindows<T>(string folder) where T : CanvasVisualBase =>
        from file in Directory.GetFiles(Path.Combine(TestHost.GameContent, "Resources", folder)).Order()
        let template = Content.Load<SceneObject>($"{folder}/{Path.GetFileNameWithoutExtension(file)}")?.Get<T>()
        where template is not null
        select Screens.GetScreen(template);

    /// <summary>What the window asks for, made of things that there are in the game.</summary>
    private object? MakeRequest(CanvasVisualBase window, LivingThings things)
    {
        if (FindRequest(window.GetType()) is not { } type) return null;
        var request = Activator.CreateInstance(type, [.. type.GetConstructors()[0].GetParameters().Select(parameter => Find(parameter.ParameterType))])!;
        foreach (var property in type.GetProperties())
            if (property.CanWrite) property.SetValue(request, FindGiven(property.PropertyType) ?? property.GetValue(request) ?? Find(property.PropertyType));
        return request;

        object? Find(Type wanted) =>
            wanted == typeof(string) ? ""
            : wanted == typeof(Action) ? static () => { }
            : wanted == typeof(Func<Task>) ? static () => Task.CompletedTask
            : FindGiven(wanted) ?? things.Find(wanted);
    }

    private object? FindGiven(Type wanted) => _givens.FirstOrDefault(wanted.IsInstanceOfType);

    /// <summary>The class of request that the window's code looks for.</summary>
    private static Type? FindRequest(Type window)
    {
        const byte isInstance = 0x75;
        for (var type = window; type != typeof(CanvasVisualBase); type = type.BaseType!)
            foreach (var method in type.GetMethods(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly))
            {
                var code = method.GetMethodBody()?.GetILAsByteArray() ?? [];
                for (var i = 0; i < code.Length - 4; i++)
                {
                    // References to classes begin with 1 or 2, and there are not so many that the next byte counts.
                    if (code[i] != isInstance || code[i + 4] is not (1 or 2) || code[i + 3] != 0) continue;
                    var asked = method.Module.ResolveType(BitConverter.ToInt32(code, i + 1));
                    if (asked.IsSubclassOf(typeof(CanvasVisualShowInfo)) && !asked.IsAbstract) return asked;
                }
            }
        return null;
    }
}
