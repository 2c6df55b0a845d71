/*
 * Measures what group effects do to a looping sine tone. The main test listens to the tone without
 * a mixer, then through a group with one effect, and compares loudness and pitch; at last it stops
 * the voice, removes the mixer and expects pure silence. The speaker plays the part of the sound
 * device: it keeps the mixer's fill callback and calls it when the test listens, so no real time
 * passes. Authored values are set by key through Author.
 */
using System.Globalization;

namespace Farmstead.Engine.Tests.Sound;

/// <summary>What the effects of a group do to a steady tone.</summary>
[Collection(RunningGame.Name)]
public sealed class GroupEffectTests
{
    private const int Heard = 8192;

    /// <summary>
    /// The numbers are the tone's frequency, the bounds for loudness with the effect divided by
    /// loudness without it, and the same ratio for pitch, where 0 skips the check because hardly
    /// anything is left to count. A make-up gain of -6 decibels, for example, gives 10^(-6/20) =
    /// 0.501, between 0.49 and 0.51.
    /// </summary>
    [Theory]
    [InlineData(GroupEffectKind.Lowpass, "CutoffFreq=200", 2000, 0, 0.02, 0)]
    [InlineData(GroupEffectKind.Lowpass, "CutoffFreq=2000 Resonance=3", 2000, 2, 2.2, 1)]
    [InlineData(GroupEffectKind.Highpass, "CutoffFreq=2000", 200, 0, 0.02, 0)]
    [InlineData(GroupEffectKind.ParamEq, "CenterFreq=1000 FrequencyGain=0.25", 1000, 0.24, 0.26, 1)]
    [InlineData(GroupEffectKind.ParamEq, "CenterFreq=1000 FrequencyGain=0.25", 8000, 0.95, 1.05, 1)]
    [InlineData(GroupEffectKind.Distortion, "Level=0.8", 400, 2, 4, 1)]
    [InlineData(GroupEffectKind.Compressor, "Threshold=-20 Release=500", 400, 0.35, 0.5, 1)]
    [InlineData(GroupEffectKind.Compressor, "MakeUpGain=-6", 400, 0.49, 0.51, 1)]
    [InlineData(GroupEffectKind.Normalize, "MaximumAmp=2 FadeInTime=10", 400, 1.9, 2.1, 1)]
    [InlineData(GroupEffectKind.Flange, "WetMix=1 Depth=0", 400, 1.9, 2.1, 1)]
    [InlineData(GroupEffectKind.Echo, "WetMix=0.5 DryMix=0 Delay=20 Decay=0", 400, 0.49, 0.51, 1)]
    [InlineData(GroupEffectKind.Chorus, "WetMix2=0.5 DryMix=0 Depth=0", 400, 0.49, 0.51, 1)]
    [InlineData(GroupEffectKind.PitchShifter, "Pitch=2", 400, 0.7, 1.1, 2)]
    [InlineData(GroupEffectKind.Reverb, "Room=0 DryLevel=-80", 400, 0.1, 3, 1)]
    public void ItChangesItsGroupAndLeavesNoTrace(GroupEffectKind kind, string settings, float hertz, double least, double most, double pitch)
    {
        var speaker = new Speaker();
        using var sound = new SoundMixer(speaker);
        var group = new MixerGroup { Name = "Music" };
        Author(group, "effects", new Dictionary<GroupEffectKind, string> { [kind] = "Music" });
        // Puts the effect's name before each setting: "CutoffFreq=2000 Resonance=3" becomes
        // MusicCutoffFreq = 2000 and MusicResonance = 3. The invariant culture keeps "0.25"
        // readable on machines that write a decimal comma.
        var numbers = settings.Split(' ').Select(static entry => entry.Split('=')).ToDictionary(
            static entry => "Music" + entry[0], static entry => float.Parse(entry[1], CultureInfo.InvariantCulture));
        var mixer = new Mixer();
        Author(mixer, "groups", new List<MixerGroup> { group });
        Author(mixer, "parameters", numbers);
        Assert.Empty(mixer.FindMistakes());

        var voice = sound.CreateVoice();
        (voice.Clip, voice.Group, voice.Volume, voice.Loop) = (new Sine(hertz), group, 0.25f, true);
        // Computes the tone beforehand, so that the voice does not have to wait for it.
        voice.Clip.GetSamples();
        voice.Play();
        sound.Step(0);
        // The first block is thrown away, so that the start of the sound does not count in the
        // comparison.
        speaker.Listen(Heard);
        var plain = speaker.Listen(Heard);

        sound.Mixer = mixer;
        sound.Step(0);
        // Lets 8 * 8192 frames go by, so that effects which build up slowly, such as the fade of
        // Normalize, have settled before the measurement.
        for (var i = 0; i < 8; i++) speaker.Listen(Heard);
        var changed = speaker.Listen(Heard);
        Assert.InRange(Loudness(changed) / Loudness(plain), least, most);
        if (pitch > 0) Assert.Equal(pitch, Crossings(changed) / (double)Crossings(plain), 0.1);

        // Only what was played in the meantime may still be heard: nothing.
        voice.Stop();
        // Echo and reverb hold on to past sound. Taking the mixer away has to take that along, and
        // one more block is allowed for fading out.
        sound.Mixer = null;
        sound.Step(0);
        speaker.Listen(Heard);
        Assert.Equal(0, Loudness(speaker.Listen(Heard)));
    }

    [Fact]
    public void ASettingThatNoEffectHasIsAMistake()
    {
        var group = new MixerGroup { Name = "Music" };
        Author(group, "effects", new Dictionary<GroupEffectKind, string> { [GroupEffectKind.Echo] = "MusicEcho" });
        var mixer = new Mixer();
        Author(mixer, "groups", new List<MixerGroup> { group });
        // No setting has this name. The message has to offer the nearest one that exists, which is
        // what the check looks for.
        Author(mixer, "parameters", new Dictionary<string, float> { ["MusicEchoWetMx"] = 0 });
        Assert.Contains("MusicEchoWetMix", mixer.FindMistakes().Single(), StringComparison.Ordinal);
    }

    /// <summary>
    /// The root of the mean square over both sides, summed in double so that thousands of small
    /// squares do not lose precision.
    /// </summary>
    private static double Loudness(float[] samples) => Math.Sqrt(samples.Sum(static sample => (double)sample * sample) / samples.Length);

    /// <summary>How often the left side goes from below nothing to above it.</summary>
    private static int Crossings(float[] samples)
    {
        var count = 0;
        // Left samples stand at the even places, so each is compared with the one two places
        // before. Zero counts as above: -0.1, 0, 0.1 is one crossing, not two.
        for (var i = 2; i < samples.Length; i += 2)
            if (samples[i - 2] < 0 && samples[i] >= 0) count++;
        return count;
    }

    private static void Author(object target, string key, object value) =>
        AuthoredType.Of(target.GetType()).Find(key)!.Set(target, value);

    private sealed class Sine(float hertz) : SoundClip
    {
        public override IEnumerable<string> FindMistakes() => [];

        /// <summary>
        /// In one second each frequency used here completes whole periods, so the loop joins
        /// without a jump that would disturb the measurement.
        /// </summary>
        internal override float Measure() => 1;

        internal override void Render(Span<float> left, Span<float> right)
        {
            for (var i = 0; i < left.Length; i++) left[i] = right[i] = MathF.Sin(MathF.Tau * hertz * i / SampleRate);
        }
    }

    private sealed class Speaker : ISoundOutput
    {
        private Action<Span<float>> _fill = _ => { };

        public int SampleRate => SoundClip.SampleRate;

        public bool IsOpen => true;

        public void Start(Action<Span<float>> fill) => _fill = fill;

        public float[] Listen(int frames)
        {
            var samples = new float[2 * frames];
            _fill(samples);
            return samples;
        }

        public void Dispose() { }
    }
}
