/*
 * Checks voices, mixer groups, notes and tunes without a sound device. Voices are driven from two
 * sides: Step moves their time along and passes changes on, while the speaker calls the mixer's
 * fill callback whenever a test listens. Beep fills its samples with 1, so a heard sample shows
 * directly at what level it was mixed. The later tests need no voice: they read authored sounds
 * and tunes, and look at the computed samples or the reported mistakes.
 */
namespace Farmstead.Engine.Tests.Sound;

[Collection(RunningGame.Name)]
public sealed class SoundTests : IDisposable
{
    private readonly Speaker _speaker = new();
    private readonly SoundMixer _mixer;

    public SoundTests() => _mixer = new SoundMixer(_speaker);

    public void Dispose() => _mixer.Dispose();

    [Fact]
    public void AVoiceEndsOnTimeWithoutAListenerAndStartsAgainFromTheBeginning()
    {
        var voice = _mixer.CreateVoice();
        voice.Clip = new Beep(1);
        voice.Play();
        Assert.True(voice.IsPlaying);
        // Nobody listens in this test, so steps alone move the voice. It stands at 0.6 of 1
        // second, the pause holds it there for 5 seconds, and another 0.5 seconds bring it past
        // the end, which resets its time to 0.
        _mixer.Step(0.6f);
        voice.Pause();
        Assert.False(voice.IsPlaying);
        _mixer.Step(5);
        Assert.Equal(0.6f, voice.Time, 0.001f);
        voice.Play();
        _mixer.Step(0.5f);
        Assert.False(voice.IsPlaying);
        Assert.Equal(0, voice.Time);

        voice.Loop = true;
        voice.Play();
        // In a loop of 1 second, 2.25 seconds are two whole rounds and a quarter.
        _mixer.Step(2.25f);
        Assert.True(voice.IsPlaying);
        Assert.Equal(0.25f, voice.Time, 0.001f);
    }

    [Fact]
    public void WhatIsHeardFollowsGroupsAndPause()
    {
        var (master, music) = (new MixerGroup { Name = "Master" }, new MixerGroup { Name = "Music" });
        Authored(music, "parent", master);
        // Names the mixer parameter that sets this group's volume in decibels; the test changes
        // the volume through it.
        Authored(music, "volumes", new List<string> { "MusicVolume" });
        var mixer = new Mixer();
        Authored(mixer, "groups", new List<MixerGroup> { music, master });
        Authored(mixer, "parameters", new Dictionary<string, float> { ["MusicVolume"] = 0 });
        _mixer.Mixer = mixer;

        var voice = _mixer.CreateVoice();
        voice.Clip = new Beep(10);
        voice.Group = music;
        voice.Clip.GetSamples();
        voice.Play();
        _mixer.Step(0);
        var loud = _speaker.Listen();
        Assert.True(loud > 0.5f);

        // -20 decibels are a factor of 10^(-20/20) = 0.1.
        Assert.True(mixer.Set("MusicVolume", -20));
        _mixer.Step(0);
        // The block after a change is thrown away, as the volume may still be gliding to its new
        // value in it.
        _speaker.Listen();
        Assert.Equal(0.1f, _speaker.Listen() / loud, 0.01f);
        Assert.True(mixer.Set("MusicVolume", Mixer.SilentDecibels));
        _mixer.Step(0);
        _speaker.Listen();
        Assert.Equal(0, _speaker.Listen());
        // Gives up the value that was set, so the authored 0 decibels count again and the sound is
        // as loud as at first.
        mixer.Clear("MusicVolume");
        _mixer.Step(0);
        _speaker.Listen();
        Assert.Equal(loud, _speaker.Listen(), 0.01f);
        _mixer.IsPaused = true;
        Assert.Equal(0, _speaker.Listen());

        // A path without a slash at its end finds the group itself and what is below it; with the
        // slash it finds just what is below.
        Assert.Equal(["Master", "Music"], mixer.FindGroups("Master").Select(g => g.Name));
        Assert.Equal(["Music"], mixer.FindGroups("Master/").Select(g => g.Name));
        Assert.False(mixer.Set("Wind", 1));
    }

    [Fact]
    public void ASoundIsHeardFromItsFirstSampleAndNeverBreaksOff()
    {
        var voice = _mixer.CreateVoice();
        voice.Clip = new Beep(10);
        voice.Clip.GetSamples();
        voice.Play();
        _mixer.Step(0.016f);
        // The very first sample has its full level: there is no fade at the start, and the step
        // before it has not skipped the beginning.
        Assert.True(_speaker.ListenAll()[0] > 0.5f);
        // Pausing the voice comes first, as Play undoes it for the second round. Nothing lifts the
        // pause of the whole mixer, so that has to be the last case.
        foreach (var end in new Action[] { voice.Pause, () => _mixer.IsPaused = true })
        {
            end();
            _mixer.Step(0.016f);
            var fading = _speaker.ListenAll();
            // The block after the end still begins loud and sinks to nothing within its 128
            // frames. Breaking off at once would be heard as a click. From the next block on the
            // silence is exact.
            Assert.True(fading[0] > 0.5f);
            Assert.Equal(0, fading[^1], 0.01f);
            Assert.All(_speaker.ListenAll(), sample => Assert.Equal(0, sample));
            voice.Play();
            _mixer.Step(0.016f);
            _speaker.Listen();
        }
    }

    /// <summary>All at once they would be one loud bang: three are heard, one after another.</summary>
    [Fact]
    public void ACrowdOfOneClipIsHeardAsAHandful()
    {
        var clip = new Beep(10);
        clip.GetSamples();
        for (var i = 0; i < 20; i++)
        {
            var voice = _mixer.CreateVoice();
            voice.Clip = clip;
            voice.Volume = 0.1f;
            voice.Play();
            // Voices that are not heard still count as playing, so the game need not know that
            // they were left out.
            Assert.True(voice.IsPlaying);
        }
        _mixer.Step(0.016f);
        var heard = _speaker.ListenAll(SoundClip.SampleRate);
        // Levels are multiples of the first sample, which holds one voice. The second joins
        // between 34 and 36 milliseconds, the third between 69 and 71, and near the end of the
        // second there are still three. The factor 2 leads to the left sample of a frame.
        foreach (var (milliseconds, level) in new[] { (34, 1), (36, 2), (69, 2), (71, 3), (990, 3) })
            Assert.Equal(level, heard[2 * (int)(milliseconds / 1000f * SoundClip.SampleRate)] / heard[0], 0.001f);
    }

    [Fact]
    public void MusicBeginsWhenItIsComputedGoesOnWithAnotherTuneAndIsForgottenWhenItHasStopped()
    {
        var (first, second) = (new Beep(2, isLong: true), new Beep(3, isLong: true));
        var voice = _mixer.CreateVoice();
        voice.Clip = first;
        voice.Loop = true;
        voice.Next = () => voice.Clip == first ? second : first;
        // Holds back the computation of the first tune, so that the next step surely finds it
        // unfinished.
        first.CanRender.Reset();
        voice.Play();
        _mixer.Step(1);
        Assert.Equal(0, voice.Time);
        first.CanRender.Set();
        // GetSamples returns when the samples are there, so from here on the steps do not depend
        // on how fast another thread is.
        first.GetSamples();
        second.GetSamples();
        _mixer.Step(1.5f);
        Assert.Equal((first, 1.5f), (voice.Clip, voice.Time));
        // 1.5 and 1 seconds are more than the 2 seconds of the first tune. The second begins at 0:
        // the half second left over is not carried into it.
        _mixer.Step(1);
        Assert.Equal((second, 0), (voice.Clip, voice.Time));
        _mixer.Step(1);
        voice.Stop();
        // Five seconds after the stop the samples are still kept, so music that soon starts again
        // need not be computed anew. After ten they are gone.
        _mixer.Step(5);
        Assert.NotNull(second.ReadySamples);
        _mixer.Step(5);
        Assert.Equal((null, null), (first.ReadySamples, second.ReadySamples));
    }

    /// <summary>An exception on the sound device's own thread would end the program.</summary>
    [Fact]
    public void WhenMixingFailsTheGameGoesOnInSilence()
    {
        var errors = new List<string>();
        // The event is static, so the handler has to be taken off again, or errors of later tests
        // would still land in this list.
        Log.ErrorReported += errors.Add;
        var voice = _mixer.CreateVoice();
        voice.Clip = new Beep(10);
        voice.Clip.GetSamples();
        voice.Play();
        _mixer.Step(0);
        Assert.True(_speaker.Listen() > 0.5f);
        // This pitch makes the mixing throw. The voice sounded before, so the silence that follows
        // comes from the failure, and three blocks in a row must report it just once.
        voice.Pitch = -1000;
        _mixer.Step(0);
        for (var i = 0; i < 3; i++) Assert.All(_speaker.ListenAll(), sample => Assert.Equal(0, sample));
        Log.ErrorReported -= errors.Add;
        Assert.Contains("Mixing sound", Assert.Single(errors));
    }

    [Fact]
    public void ASoundThatCannotBeComputedIsSilentAndReported()
    {
        var errors = new List<string>();
        Log.ErrorReported += errors.Add;
        var sound = new Engine.Sound { AssetPath = "Sounds/Moo" };
        Authored(sound, "tones", new List<Tone> { new() { Note = "H5" } });
        Assert.Empty(sound.GetSamples());
        // Asking a second time gives the same empty result but no second report.
        Assert.Empty(sound.GetSamples());
        Log.ErrorReported -= errors.Add;
        Assert.Equal(["Sounds/Moo cannot be heard: \"H5\" is no note; notes look like C5, F#4 or Bb3."], errors);
    }

    /// <summary>
    /// Notes are counted in half tones from A4 = 440: C5 is three higher, 440 * 2^(3/12) = 523.25,
    /// and Bb3 is eleven lower, 440 * 2^(-11/12) = 233.08.
    /// </summary>
    [Theory]
    [InlineData("A4", 440)]
    [InlineData("C5", 523.25f)]
    [InlineData("Bb3", 233.08f)]
    [InlineData("F#6", 1479.98f)]
    public void NotesHaveTheirPitch(string note, float hertz) => Assert.Equal(hertz, Pitch.Frequency(Pitch.Parse(note)), 0.01f);

    /// <summary>Two instruments at 120 beats a minute, and either the tune's length or the mistakes that are reported.</summary>
    [Theory]
    [InlineData("C5 E5 G5:2 - | A4:2.5 C5:0.5", "-:8", "4 s")]
    [InlineData("walk*2 C4+E4+G4:2 walk", "-:8", "4 s")]
    [InlineData("C5 H5 C4+x:2", "-:4",
        """
        The part of Marimba has "H5", which is neither a note (C5:2), a rest (-) nor a phrase.
        The part of Marimba has "C4+x:2", which is neither a note (C5:2), a rest (-) nor a phrase.
        The part of Marimba ends after 1 beats, the tune after 4.
        """)]
    [InlineData("round", "-:0", "The part of Marimba has \"round\", which is neither a note (C5:2), a rest (-) nor a phrase.")]
    public void ATuneReadsItsParts(string marimba, string bell, string expected)
    {
        Engine.Sound Instrument(string name)
        {
            var instrument = new Engine.Sound { Name = name };
            Authored(instrument, "tones", new List<Tone> { new() { Length = 0.5f } });
            return instrument;
        }

        var tune = new Tune();
        Authored(tune, "tempo", 120f);
        // At 120 beats a minute a beat lasts 0.5 seconds, so 8 beats make 4 seconds. "walk" is 2
        // beats long, so "walk*2 C4+E4+G4:2 walk" has 4 + 2 + 2 = 8. "round" contains itself and
        // has to be reported instead of being followed without end.
        Authored(tune, "phrases", new Dictionary<string, string> { ["walk"] = "C5 -", ["round"] = "round" });
        var parts = new Dictionary<Engine.Sound, string> { [Instrument("Marimba")] = marimba, [Instrument("Bell")] = bell };
        Authored(tune, "parts", parts);
        var mistakes = string.Join('\n', tune.FindMistakes());
        // The expected text takes its line ends from the source file, which may differ between
        // machines, so they are made the same before comparing.
        Assert.Equal(expected.ReplaceLineEndings("\n"), mistakes.Length > 0 ? mistakes : $"{tune.Length} s");
        if (mistakes.Length == 0) Assert.Contains(tune.GetSamples(), sample => sample > 0);
    }

    /// <summary>Where a flute's two notes begin and end, in seconds: it holds each as long as it is written, and swings.</summary>
    [Fact]
    public void AHeldNoteLastsAsLongAsItIsWritten()
    {
        var flute = new Engine.Sound();
        Authored(flute, "tones", new List<Tone> { new() { Release = 0.05f, Decay = 0 } });
        Authored(flute, "pan", -1f);
        var tune = new Tune();
        Authored(tune, "tempo", 60f);
        // At 60 beats a minute a beat is a second. The swing moves the middle of a beat from 0.5
        // to 0.6, where the second note begins; the first, written up to 0.25, ends at 0.3 and
        // rings on shortly while it is released.
        Authored(tune, "swing", 0.6f);
        Authored(tune, "parts", new Dictionary<Engine.Sound, string> { [flute] = "C5:0.25 -:0.25 C5:1.5 -:2" });
        var samples = tune.GetSamples();
        var edges = new List<double>();
        for (var (i, wasHeard) = (0, false); i < 400; i++)
        {
            // The tune is 4 seconds long, so each of the 400 parts covers a hundredth of a second,
            // and i / 100.0 is its start.
            var part = samples.AsSpan(i * samples.Length / 400, samples.Length / 400);
            // Quiet samples count as silence, so a note's end is found where its release has sunk
            // below this level, about 0.04 seconds after the note is over.
            var isHeard = part.ContainsAnyExceptInRange((short)-3000, (short)3000);
            if (isHeard != wasHeard) edges.Add(i / 100.0);
            wasHeard = isHeard;
        }
        Assert.Equal([0, 0.34, 0.6, 2.04], edges.Select(e => Math.Round(e, 2)), (a, b) => Math.Abs(a - b) < 0.025);
        // The flute is panned fully to the left, so each right sample has to be exactly 0.
        Assert.All(Enumerable.Range(0, samples.Length / 2), i => Assert.Equal(0, samples[2 * i + 1]));
    }

    private static void Authored(object target, string key, object value) =>
        AuthoredType.Of(target.GetType()).Find(key)!.Set(target, value);

    /// <summary>
    /// A clip of a constant level whose computation a test can hold back: Render waits for
    /// CanRender, which is set unless a test resets it.
    /// </summary>
    private sealed class Beep(float length, bool isLong = false) : SoundClip
    {
        public ManualResetEventSlim CanRender { get; } = new(true);

        internal override bool IsLong => isLong;

        public override IEnumerable<string> FindMistakes() => [];

        internal override float Measure() => length;

        internal override void Render(Span<float> left, Span<float> right)
        {
            CanRender.Wait();
            left.Fill(1);
            right.Fill(1);
        }
    }

    private sealed class Speaker : ISoundOutput
    {
        private Action<Span<float>> _fill = _ => { };

        public int SampleRate => SoundClip.SampleRate;

        public bool IsOpen => true;

        public void Start(Action<Span<float>> fill) => _fill = fill;

        /// <summary>
        /// The last sample of the block, where a fade or a change of volume that began with the
        /// block has come furthest.
        /// </summary>
        public float Listen() => ListenAll()[^1];

        public float[] ListenAll(int frames = 128)
        {
            var samples = new float[2 * frames];
            _fill(samples);
            return samples;
        }

        public void Dispose() { }
    }
}
