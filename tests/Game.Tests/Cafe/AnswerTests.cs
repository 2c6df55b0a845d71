using Farmstead.Levels;
using Farmstead.Ui;

namespace Farmstead.Game.Tests.Cafe;

[Collection(RunningGame.Name)]
public sealed class AnswerTests
{
    /// <summary>Whatever is tapped is pleased, opens something, says something, follows the finger, or is gone.</summary>
    [Theory]
    [MemberData(nameof(Player.Stretches), MemberType = typeof(Player))]
    public void WhateverCanBeTappedInAPlaceAnswers(int first, int last)
    {
        using var player = Player.At(first);
        var silent = new List<string>();
        foreach (var _ in player.TravelOn(last))
        {
            foreach (var thing in Player.Level.Object.GetBelow<BoxCollider>().Where(static thing => thing.Enabled && thing.Get<IClickComponent>() is not (null or LevelLocation)).ToList())
            {
                if (!thing.Exists() || !thing.Object.ActiveInHierarchy) continue;
                // An animal may have walked away under the finger, or a dog that was stroked before sits on the thing for a
                // moment.
                if (!Answers() && !AnswersLater()) silent.Add($"{Player.Level.Name}: {thing.Object.Name}");

                bool AnswersLater()
                {
                    player.Step(3);
                    // Runners are out of sight for a while.
                    for (var i = 0; i < 8 && FindPoint(thing) is null; i++) player.Step(1.5);
                    return Answers();
                }

                bool Answers()
                {
                    // Whoever is cheering already cannot begin to cheer.
                    for (var i = 0; i < 20 && thing.Get<Animator>()?.CurrentState?.Name is "cheer" or "happy"; i++) player.Step(0.1);
                    var before = Describe(thing);
                    if (FindPoint(thing) is { } point) player.Hand.Click(point);
                    player.Step(0.2);
                    var after = Describe(thing);
                    ScreensManager.Instance.CloseAllPopups();
                    player.Step(0.3);
                    return after != before;
                }
            }
        }
        Assert.Empty(silent);
    }

    [Fact]
    public void TheRoosterAnswersTheBellOnTheCounter()
    {
        using var player = Player.At("meadow3");
        var rooster = Player.Level.Object.Find("animals")!.Find("rooster")!.Get<Animator>()!;
        var answers = 0;
        rooster.StateEntered += state => answers += state.Name == "happy" ? 1 : 0;
        player.Press(Hand.PointOf(Player.Level.Object.GetBelow<AnimationKeysEventHandler>().Single().Transform.Position + new Vector3(0, 0.2f, 0)));
        Assert.Equal(1, answers);
    }

    /// <summary>What an animal does by itself is no answer.</summary>
    private static string Describe(BoxCollider thing)
    {
        if (!thing.Exists() || !thing.Object.ActiveInHierarchy) return "gone";
        var motion = thing.Get<Animator>()?.CurrentState?.Name;
        var dragged = thing.Get<CommonClickableGameElementDragImplementation>()?.Transform.Position;
        // News come by themselves.
        var window = ScreensManager.Instance.AllVisualsIEnumeratorFromTop().First(static window => window is not ToastPopup);
        return $"{(motion is "idle" or "walk" or "hungry" or "eat" ? "" : motion)} {window} {dragged}";
    }

    /// <summary>A point where a finger meets the thing and nothing that lies above it.</summary>
    private static Vector2? FindPoint(BoxCollider thing)
    {
        float[] shares = [0.5f, 0.3f, 0.7f, 0.1f, 0.9f];
        foreach (var down in shares)
            foreach (var across in shares)
            {
                var place = thing.WorldBounds.Min + thing.WorldBounds.Size * new Vector2(across, down);
                var point = Hand.PointOf(new Vector3(place, 0));
                if (Colliders.FindTopmost(place, ~0) == thing && !PointerHits.IsOverInterface(point, out _)) return point;
            }
        return null;
    }
}
