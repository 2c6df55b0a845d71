/*
 * Checks audio effects that are applied and reset while the game runs. Near, Nearer and Hush all
 * move the mixer's MusicFade, which Fade reads, while Lull works on the volume of a single tune.
 * Durations come from the assets in SoundingGame, and the waits stop shortly before or after them
 * to catch an effect on its way and at its end.
 */
using Farmstead.Audio;

namespace Farmstead.Framework.Tests.Audio;

[Collection(RunningGame.Name)]
public sealed class EffectTests : IDisposable
{
    private readonly SoundingGame _game = new();

    public void Dispose() => _game.Dispose();

    [Fact]
    public void EffectsOnOneNumberJoinAndLeaveOneByOne()
    {
        Apply("Near");
        Assert.Equal(-20, Fade, 0.01f);
        Apply("Nearer");
        _game.Wait(0.5);
        // Effects multiply as shares of the range from -80 to 0. Near leaves 0.75 of it and
        // Nearer, halfway, 0.875, together 0.656 or -27.5. In the end 0.75 * 0.75 gives 0.5625,
        // which is -35 and not -40.
        Assert.InRange(Fade, -28, -27);
        _game.Wait(0.6);
        Assert.Equal(-35, Fade, 0.01f);
        Reset("Near");
        Assert.Equal(-20, Fade, 0.01f);
        Reset("Nearer");
        Assert.Equal(0, Fade, 0.01f);
        // Force skips the second that Nearer otherwise takes.
        AudioUtils.Apply(SoundingGame.Effect("Nearer"), isForce: true);
        Assert.Equal(-20, Fade, 0.01f);
        _game.Manager.ResetAllEffects();
        Assert.Equal(0, Fade);
    }

    [Fact]
    public void AGroupFadesOutBeforeItIsSilencedAndComesBackWhereItWas()
    {
        var tune = _game.Manager.Play(SoundingGame.Unit("Tune"))!;
        Apply("Hush");
        _game.Wait(0.8);
        Assert.True(tune.IsPlaying);
        // After 0.8 of 1 s the fade is near -64, and the group is only silenced once it reaches
        // -80.
        Assert.InRange(Fade, -70, -50);
        _game.Wait(0.3);
        Assert.False(tune.IsPlaying);
        Assert.Equal(-80, Fade);
        Reset("Hush");
        Assert.True(tune.IsPlaying);
        _game.Wait(1.1);
        Assert.Equal(0, Fade, 0.01f);

        // A sound whose silencing is taken back on the way must not fall silent in the end.
        Apply("Hush");
        _game.Wait(0.5);
        Reset("Hush");
        _game.Wait(1.5);
        Assert.True(tune.IsPlaying);
        Assert.Equal(0, Fade, 0.01f);
    }

    [Fact]
    public void OneTuneIsLulledAndWakesUpAgain()
    {
        // Nothing plays the tune yet. This first call must not keep the second one from lulling
        // the source that exists by then.
        Apply("Lull");
        var tune = _game.Manager.Play(SoundingGame.Unit("Tune"))!;
        Apply("Lull");
        _game.Wait(0.5);
        Assert.InRange(tune.Volumes.Multiplication, 0.4f, 0.6f);
        _game.Wait(0.6);
        Assert.False(tune.IsPlaying);
        Reset("Lull");
        _game.Wait(0.1);
        Assert.True(tune.IsPlaying);
        // The reset has no duration, so the full volume is back at once.
        Assert.Equal(1, tune.Volumes.Multiplication);
    }

    private float Fade => _game.Manager.Mixer!.TryGet("MusicFade", out var value) ? value : float.NaN;

    private static void Apply(string effect) => AudioUtils.Apply(SoundingGame.Effect(effect), isForce: false);

    private static void Reset(string effect) => AudioUtils.Reset(SoundingGame.Effect(effect), isForce: false);
}
