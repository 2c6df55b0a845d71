/*
 * Checks how the audio manager hands out sources and what becomes of them when sounds end, are
 * stopped or have their group silenced. A source that has ended is free and may be used again; a
 * silenced one neither plays nor is free, and goes on when its group is let go. The tests play
 * units from SoundingGame through Play, silence groups through Switch and move time with Wait. The
 * later ones cover pitch, the choice of clips by the hour, and loudness by distance.
 */
using Farmstead.Audio;
using Farmstead.Services;

namespace Farmstead.Framework.Tests.Audio;

[Collection(RunningGame.Name)]
public sealed class SourceTests : IDisposable
{
    /// <summary>
    /// All calls of Switch hold a group under this one number, so a later call can let go what an
    /// earlier one has silenced. The session's hold is separate from it.
    /// </summary>
    private const int Channel = 7;

    private readonly SoundingGame _game = new();

    public void Dispose() => _game.Dispose();

    [Fact]
    public void EachSoundHasItsSourceUntilItHasEnded()
    {
        var first = Play("Horn");
        var second = Play("Horn");
        Assert.NotSame(first, second);
        _game.Wait(0.9);
        Assert.True(first.IsPlaying);
        _game.Wait(0.2);
        Assert.True(first.IsFree);
        Assert.Same(first, Play("Horn"));

        // Tune loops, so after 1.5 s it still has its source, and asking for it again gives that
        // source instead of a second one.
        var tune = Play("Tune");
        _game.Wait(1.5);
        Assert.Same(tune, Play("Tune"));
        Assert.Same(tune, _game.Manager.PlayExisted(SoundingGame.Unit("Tune")));
    }

    [Fact]
    public void OnlySourcesThatPlayNothingAreDestroyed()
    {
        var ended = Play("Horn");
        _game.Wait(1.1);
        var tune = Play("Tune");
        // The tune is silent but not free while the sources are cleared away, and must survive
        // that.
        Switch("Music", GroupSwitchType.Temporary, false);
        _game.Manager.DestroyFreeSources();
        Switch("Music", GroupSwitchType.Temporary, true);
        Assert.Equal((false, true), (ended.Exists(), tune.IsPlaying));
        Assert.True(Play("Horn").IsPlaying);
    }

    /// <summary>How a sound of 1 s is silenced after 0.4 s, and the seconds that it has left when it is let go.</summary>
    [Theory]
    [InlineData(GroupSwitchType.Temporary, 0.6)]
    [InlineData(GroupSwitchType.Full, 1)]
    public void ASilencedSoundGoesOnOrBeginsAnew(GroupSwitchType type, double rest)
    {
        var horn = Play("Horn");
        _game.Wait(0.4);
        Switch("Master", type, false);
        _game.Wait(3);
        // The silence lasts longer than the whole sound, yet the source is still kept for it.
        Assert.True(horn is { IsPlaying: false, IsFree: false });
        Switch("Master", type, true);
        // Temporary leaves 1 - 0.4 = 0.6 s, Full the whole second. The checks lie 0.1 s before and
        // after that end.
        _game.Wait(rest - 0.1);
        Assert.True(horn.IsPlaying);
        _game.Wait(0.2);
        Assert.True(horn.IsFree);
    }

    [Fact]
    public void AGroupIsHeardAgainOnceAllHaveLetItGo()
    {
        var tune = Play("Tune");
        Switch("Music", GroupSwitchType.Temporary, false);
        _game.Manager.SwitchSessionActivity(false);
        _game.Manager.SwitchSessionActivity(true);
        Assert.False(tune.IsPlaying);
        // Letting go with another type than the one that silenced the group has no effect.
        Switch("Music", GroupSwitchType.None, true);
        Assert.False(tune.IsPlaying);
        Switch("Music", GroupSwitchType.Temporary, true);
        Assert.True(tune.IsPlaying);
    }

    [Fact]
    public void OnASilencedGroupShortSoundsAreLeftOutAndOthersWait()
    {
        Switch("Effects", GroupSwitchType.Temporary, false);
        // Tap is in Interface, which is silenced along with Effects above it.
        Assert.Null(_game.Manager.Play(SoundingGame.Unit("Tap"), out var result));
        Assert.Equal(AudioPlayResult.DisableGroup, result);
        var horn = Play("Horn");
        Assert.False(horn.IsPlaying);
        Switch("Effects", GroupSwitchType.Temporary, true);
        Assert.True(horn.IsPlaying);
        Assert.NotNull(_game.Manager.Play(SoundingGame.Unit("Tap")));
        Assert.Null(_game.Manager.Play(null, out result));
        Assert.Equal(AudioPlayResult.EmptyUnit, result);
    }

    /// <summary>Whoever comes back to a silenced tune that was stopped must not get the stopped one.</summary>
    [Fact]
    public void ASoundThatIsStoppedWhileItIsSilencedIsOver()
    {
        var tune = Play("Tune");
        Switch("Music", GroupSwitchType.Temporary, false);
        _game.Manager.Stop(tune);
        // Stopping a silenced sound frees its source at once, so the next call has to bring one
        // that will play.
        Assert.True(tune.IsFree);
        var next = _game.Manager.PlayExisted(SoundingGame.Unit("Tune"))!;
        Switch("Music", GroupSwitchType.Temporary, true);
        Assert.True(next.IsPlaying);
    }

    [Fact]
    public void AStoppedSoundFadesOutUnlessItIsSilenced()
    {
        var wave = Play("Wave");
        wave.Disable();
        _game.Wait(0.3);
        // Stopping twice must not begin the fade anew. It takes 0.5 s and is over 0.7 s after the
        // first call; counted from the second it would need 0.8 s.
        wave.Disable();
        Assert.False(wave.IsFree);
        Assert.InRange(wave.Volumes.Multiplication, 0.1f, 0.9f);
        _game.Wait(0.4);
        Assert.True(wave is { IsFree: true, IsPlaying: false });

        wave = Play("Wave");
        Assert.Equal(1, wave.Volumes.Multiplication);
        wave.Disable();
        // A sound that is fading out has nothing to come back to, so silencing its group ends it
        // on the spot.
        Switch("Music", GroupSwitchType.Temporary, false);
        Assert.True(wave is { IsFree: true, IsPlaying: false });
    }

    [Fact]
    public void ASoundThatIsFadingOutIsPlayedAnew()
    {
        Play("Wave").Disable();
        _game.Wait(0.1);
        var wave = _game.Manager.PlayExisted(SoundingGame.Unit("Wave"))!;
        // By now 0.9 s have passed since the stop, more than the old fade of 0.5 s, which must no
        // longer touch the volume.
        _game.Wait(0.8);
        Assert.Equal((true, 1), (wave.IsPlaying, wave.Volumes.Multiplication));
    }

    [Fact]
    public void AQuickRowClimbsAndComesDownAgain()
    {
        var coin = SoundingGame.Unit("Coin");
        // From the start value 1 each quick play adds 0.5. After a pause of 1.6 s the row begins
        // at 1.5 again.
        Assert.Equal([1.5f, 2, 2.5f], Enumerable.Range(0, 3).Select(_ => PlayedPitch()));
        _game.Wait(1.6);
        Assert.Equal(1.5f, PlayedPitch());

        float PlayedPitch()
        {
            _game.Manager.Play(coin);
            return coin.PitchValue;
        }
    }

    [Fact]
    public void ARowStaysInKeyAndBeginsAnewAfterARest()
    {
        var row = SoundingGame.Unit("Till").GetExt<AudioRowExt>()!;
        // The row climbs to the octave and turns. A rest of 0.5 s keeps it going.
        Assert.Equal([0, 2, 4, 7, 9, 12, 9, 7, 4, 2, 0, 2], Enumerable.Range(0, 12).Select(_ => NextHalfTones(0.5)));
        // Each number is the rest after its tone. The row goes on to 4, and the 0.7 s after it
        // make the next tone 0 again.
        Assert.Equal([4, 0, 2], new[] { 0.7, 0.1, 0.1 }.Select(NextHalfTones));

        double NextHalfTones(double rest)
        {
            // An octave doubles the pitch and has 12 half tones, so pitch 2 gives 12 and pitch 1
            // gives 0.
            var halfTones = Math.Round(12 * Math.Log2(row.NextPitch()), 2);
            _game.Wait(rest);
            return halfTones;
        }
    }

    /// <summary>The game begins at ten in the morning.</summary>
    [Theory]
    [InlineData(0, "Noon")]
    [InlineData(9, "Noon")]
    [InlineData(10, "Owl")]
    [InlineData(19, "Owl")]
    [InlineData(20, "Noon")]
    public void EachTuneOfTheHourComesOnceBeforeAnyComesAgain(int hours, string own)
    {
        // Ten o'clock plus 10 hours is 20, where Owl begins and Noon has ended. Plus 19 is 5 in
        // the morning, still Owl across midnight, and plus 20 is 6, Noon again.
        CommonDateManager.Instance.AddDebugTime(TimeSpan.FromHours(hours));
        var unit = SoundingGame.Unit("Day");
        var programme = unit.GetExt<AudioProgrammeExt>()!;
        var played = Enumerable.Range(0, 30).Select(_ => programme.Choose(unit.Clips).Name).ToList();
        // Rest and Walk have no hours and always fit, so with Noon or Owl there are three tunes to
        // a round. The next assertion also covers the seam between rounds, where the last tune
        // must not come first again.
        Assert.All(played.Chunk(3), round => Assert.Equal(new[] { own, "Rest", "Walk" }.Order(), round.Order()));
        Assert.All(played.Zip(played.Skip(1)), pair => Assert.NotEqual(pair.First, pair.Second));
    }

    /// <summary>Two dogs, heard 4 units away at most.</summary>
    [Fact]
    public void AnAnimalIsLouderTheNearerItIs()
    {
        var template = Content.Load<Sound3dSfxSource>("Sounds/Dog")!;
        var (near, far) = (template.Instantiate(), template.Instantiate());
        near.Transform.Position = new Vector3(1, 0, 50);
        far.Transform.Position = new Vector3(0, -3, 0);
        near.Play();
        _game.Wait(0.5);
        far.Play();
        // Depth does not count, so the dogs are 1 and 3 units from the middle: 1 - 1/4 is 0.75 and
        // 1 - 3/4 is 0.25.
        Assert.Equal((0.75f, 0.25f), (near.Volume, far.Volume));
        far.Transform.Position = new Vector3(0, 9, 0);
        _game.Wait(0.6);
        // The near dog began 1.1 s ago and has ended. The far one began 0.6 s ago and plays on,
        // though at 9 units nobody hears it.
        Assert.Equal((false, true, 0), (near.IsPlaying, far.IsPlaying, far.Volume));

        // Who has barked no longer cares for the source, which plays for somebody else.
        var horn = Play("Horn");
        near.Stop();
        _game.Wait(0.1);
        Assert.Equal((true, 1), (horn.IsPlaying, horn.Volumes.Multiplication));
    }

    /// <summary>
    /// Only for sounds that are sure to get a source. Where Play may return null, the tests call
    /// the manager themselves.
    /// </summary>
    private AudioSystemSource Play(string unit) => _game.Manager.Play(SoundingGame.Unit(unit))!;

    private void Switch(string group, GroupSwitchType type, bool isActive) =>
        _game.Manager.SwitchMixerGroup(SoundingGame.Group(group), new AudioActivity(Channel, isActive, type));
}
