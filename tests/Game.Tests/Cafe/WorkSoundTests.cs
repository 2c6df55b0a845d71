/*
 * Checks how often and through which audio group the sounds of work are played. Each test
 * subscribes to the play event of every group, filters for the sounds it cares about, lets time
 * pass and then judges the recorded list. The handlers only record, so the subscription has to
 * come before the time that is to be heard.
 */
using Farmstead.Audio;
using Farmstead.Cafe;
using Farmstead.Levels;
using Farmstead.Settings;
using Farmstead.Ui;

namespace Farmstead.Game.Tests.Cafe;

[Collection(RunningGame.Name)]
public sealed class WorkSoundTests
{
    /// <summary>Cooks, waiters and guests make something to be heard in every frame; a calm ear gets a bit of everything.</summary>
    [Fact]
    public void ABusyCafeIsHeardOneThingAtATime()
    {
        using var cafe = new OpenCafe(stations: 3, waiters: 1, cooks: 2);
        var heard = new List<(string Sound, double Time)>();
        foreach (var group in AudioSystemManager.Instance.Groups.Values)
            group.OnPlayEvent += source =>
            {
                // Only units that carry WorkSoundExt are recorded, so other sounds do not disturb
                // the spacing.
                if (source.Unit!.TryGetExt<WorkSoundExt>(out _)) heard.Add((source.Unit.Name, Clock.Time));
            };
        cafe.Wait(180);
        // At most one sound a second gives the upper limit of 180 for 180 seconds; at least 60
        // means one every three seconds on average.
        Assert.InRange(heard.Count, 60, 180);
        // Pairs each sound with the one after it, whichever sound that is, so the gap applies
        // across different sounds.
        Assert.All(heard.Zip(heard.Skip(1)), pair => Assert.True(pair.Second.Time - pair.First.Time >= 1));
        string[] all = ["CookDone", "OrderServed", "GuestHappy", "Footstep"];
        // Three minutes have already passed, so up to twelve more are granted for rare sounds,
        // ending as soon as all four were heard.
        for (var minutes = 3; minutes < 15 && all.Except(heard.Select(play => play.Sound)).Any(); minutes++) cafe.Wait(60);
        Assert.Empty(all.Except(heard.Select(play => play.Sound)));

        // Whoever is out of sight is not heard.
        heard.Clear();
        cafe.Level.CameraController!.CurrentCamera!.Transform.Position += new Vector3(0, 100, 0);
        cafe.Wait(10);
        Assert.Empty(heard);
    }

    /// <summary>Guests pay all the time, also while the player reads something.</summary>
    [Fact]
    public void BehindAWindowTheMoneyOfGuestsIsHeardFromNextDoor()
    {
        using var cafe = new OpenCafe(stations: 3, waiters: 1, cooks: 2);
        ScreensManager.Instance.ShowPopup<CommonSettingsPopup>();
        var groups = new List<string>();
        foreach (var group in AudioSystemManager.Instance.Groups.Values)
            group.OnPlayEvent += source =>
            {
                if (source.Unit!.Clips[0].AssetPath.EndsWith("/Coin", StringComparison.Ordinal)) groups.Add(group.Group.Name);
            };
        cafe.Wait(60);
        // Fails if no coin was heard at all, as well as if one came through another group.
        Assert.Equal(["Work"], groups.Distinct());
    }

    /// <summary>Each guest in it is glad at every order.</summary>
    [Fact]
    public void AVehicleIsHeardOnlyNowAndThen()
    {
        using var game = new StartedGame();
        var (sounds, heard) = (new[] { "Honk", "GuestHappy" }, new List<string>());
        foreach (var group in AudioSystemManager.Instance.Groups.Values)
            group.OnPlayEvent += source =>
            {
                if (sounds.Contains(source.Unit!.Name)) heard.Add(source.Unit.Name);
            };
        foreach (var vehicle in (string[])["Van", "Wanderers"])
        {
            var moments = Content.Load<SceneObject>($"Characters/Cars/{vehicle}")!.Get<AnimationImpactsEventHandler>()!;
            // The pause sits in the loop's increment, so it follows each of the three honks.
            for (var i = 0; i < 3; i++, game.Step(2)) moments.OnEvent("honk");
            game.Step(4);
        }
        // Six honk events may give just two sounds, in this order; any repetition would lengthen
        // the list and fail.
        Assert.Equal(sounds, heard);
    }
}
