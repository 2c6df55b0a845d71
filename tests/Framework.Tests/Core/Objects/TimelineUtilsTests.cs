/*
 * Checks that a film's sounds take their mute state from a mixer group that was switched
 * beforehand.
 */
using Farmstead.Audio;
using Farmstead.Core;
using Farmstead.Framework.Tests.Audio;

namespace Farmstead.Framework.Tests.Core;

[Collection(RunningGame.Name)]
public sealed class TimelineUtilsTests
{
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void AFilmIsSilentWhileItsGroupIs(bool isHeard)
    {
        using var game = new SoundingGame();
        game.Manager.SwitchMixerGroup(SoundingGame.Group("Music"), new AudioActivity(AudioActivity.NewOwner(), isHeard, GroupSwitchType.Full));
        // The sound starts in the state opposite to the expected one, so a call that did nothing
        // would fail in both cases.
        var film = new SceneObject("film").Add<TimelinePlayer>().With("sounds", new List<TimelineSound> { new() { IsMuted = isHeard } });
        TimelineUtils.SwitchEnablingLikeAudio(film, SoundingGame.Group("Music"));
        Assert.Equal(!isHeard, film.Sounds[0].IsMuted);
    }
}
