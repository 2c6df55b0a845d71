/*
 * Checks the volume channels of the two groups that SoundingGame sets up, music first and effects
 * second. A channel has one volume, from which its switch, the decibels in the mixer and the
 * percent for analytics follow. The tests change it by slider and by switch, read the mixer
 * through Decibels, and play a tune to find out whether the group is heard. The last two look at
 * what a later start and an older save record bring in.
 */
using Farmstead.Audio;
using Farmstead.Saving;

namespace Farmstead.Framework.Tests.Audio;

[Collection(RunningGame.Name)]
public sealed class ChannelTests : IDisposable
{
    private readonly SoundingGame _game = new();

    public void Dispose() => _game.Dispose();

    /// <summary>
    /// Music has no authored value and stays at 0 dB, which is volume 1. Effects are authored at -6
    /// dB, and 10^(-6/20) is 0.501.
    /// </summary>
    [Fact]
    public void ANewPlayerStartsWithTheAuthoredVolumes() =>
        Assert.Equal([(1, 0), (0.501f, -6)], _game.Manager.Entities.Select(e => (MathF.Round(e.Volume.Value, 3), Decibels(e))));

    /// <summary>What the player does to a channel, and then its volume, switch, decibels and percent.</summary>
    [Theory]
    [InlineData("0.4", 0.4f, true, -7.96f, 40)]
    [InlineData("0.125", 0.125f, true, -18.06f, 12)]
    [InlineData("0.375", 0.375f, true, -8.52f, 38)]
    [InlineData("0.0005", 0, false, -80, 0)]
    [InlineData("0", 0, false, -80, 0)]
    [InlineData("0.4 switch", 0, false, -80, 0)]
    [InlineData("0.4 switch switch", 1, true, 0, 100)]
    [InlineData("0 0.3", 0.3f, true, -10.46f, 30)]
    public void SliderAndSwitchAreOneSetting(string steps, float volume, bool isOn, float decibels, int percent)
    {
        var music = _game.Manager.GetEntity(SoundingGame.Group("Music"))!;
        foreach (var step in steps.Split(' '))
        {
            // Switching on again gives full volume, not the earlier one: "0.4 switch switch" goes
            // 0.4, 0, 1.
            if (step == "switch") music.SwitchAudioAvailability();
            else music.Volume.Value = float.Parse(step, System.Globalization.CultureInfo.InvariantCulture);
        }
        // Decibels are 20 * log10(volume), so 0.4 gives -7.96. By that 0.0005 would be -66, but so
        // small a volume counts as off and gives -80. Halves of a percent go to the even number:
        // 12.5 becomes 12 and 37.5 becomes 38.
        Assert.Equal((volume, isOn, percent), (music.Volume.Value, music.IsAudioEnabled, music.AnalyticsVolume));
        Assert.Equal(decibels, Decibels(music), 0.01f);
        // Tune gets a source even on a silenced channel, so Play returns no null here and only
        // IsPlaying differs.
        Assert.Equal(isOn, _game.Manager.Play(SoundingGame.Unit("Tune"))!.IsPlaying);
    }

    [Fact]
    public void AChannelAndAnAdvertisementHoldTheMusicIndependently()
    {
        var music = _game.Manager.GetEntity(SoundingGame.Group("Music"))!;
        var tune = _game.Manager.Play(SoundingGame.Unit("Tune"))!;
        music.SwitchAudioAvailability();
        _game.Manager.SwitchSessionActivity(false);
        // The channel is on again, but the session still holds the music.
        music.SwitchAudioAvailability();
        Assert.False(tune.IsPlaying);
        _game.Manager.SwitchSessionActivity(true);
        Assert.True(tune.IsPlaying);
    }

    [Fact]
    public void TheNextStartFindsTheVolumes()
    {
        var disk = new MemoryDisk();
        var first = new SoundingGame(disk);
        first.Manager.Entities[0].Volume.Value = 0.4f;
        first.Manager.Entities[1].SwitchAudioAvailability();
        // The first game has to quit before the next one reads the same disk.
        first.Close();
        using var next = new SoundingGame(disk);
        Assert.Equal([0.4f, 0], next.Manager.Entities.Select(e => e.Volume.Value));
        // Tap belongs to Interface, a group below Effects, so switching off the effects channel
        // leaves it out.
        Assert.Null(next.Manager.Play(SoundingGame.Unit("Tap")));
    }

    [Fact]
    public void AnOldSettingIsTakenOverOnce()
    {
        var old = StovanicSave.Instance.GetData<MusicAudioSaveData>()!;
        // An old record counts only while this is false. Taking it over sets it back to true, so
        // it is not taken again.
        old.IsFirstLaunch = false;
        old.Volume.Value = 0.3f;
        Assert.Equal(0.3f, _game.Manager.Entities[0].Volume.Value);
        Assert.True(old.IsFirstLaunch);
    }

    /// <summary>
    /// A missing parameter gives NaN, which none of the expected numbers equals.
    /// </summary>
    private static float Decibels(AudioEntity channel) =>
        channel.Mixer.TryGet(channel.Config.VolumeInfo.ParameterName, out var value) ? MathF.Round(value, 2) : float.NaN;
}
