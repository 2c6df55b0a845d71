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
        _mixer.Step(2.25f);
        Assert.True(voice.IsPlaying);
        Assert.Equal(0.25f, voice.Time, 0.001f);
    }

    [Fact]
    public void WhatIsHeardFollowsGroupsAndPause()
    {
        var (master, music) = (new MixerGroup { Name = "Master" }, new MixerGroup { Name = "Music" });
        Authored(music, "parent", master);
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

        Assert.True(mixer.Set("MusicVolume", -20));
        _mixer.Step(0);
        _speaker.Listen();
        Assert.Equal(0.1f, _speaker.Listen() / loud, 0.01f);
        Assert.True(mixer.Set("MusicVolume", Mixer.SilentDecibels));
        _mixer.Step(0);
        _speaker.Listen();
        Assert.Equal(0, _speaker.Listen());
        mixer.Clear("MusicVolume");
        _mixer.Step(0);
        _speaker.Listen();
        Assert.Equal(loud, _speaker.Listen(), 0.01f);
        _mixer.IsPaused = true;
        Assert.Equal(0, _speaker.Listen());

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
        Assert.True(_speaker.ListenAll()[0] > 0.5f);
        foreach (var end in new Action[] { voice.Pause, () => _mixer.IsPaused = true })
        {
            end();
            _mixer.Step(0.016f);
            var fading = _speaker.ListenAll();
            Assert.True(fading[0] > 0.5f);
            Assert.Equal(0, fading[^1], 0.01f);
            Assert.All(_speaker.ListenAll(), sample => Assert.Equal(0, sample));
            voice.Play();
            _mixer.Step(0.016f);
            _speaker.Listen();
        }
    }

    /// <summary>An exception on the sound device's own thread would end the program.</summary>
    [Fact]
    public void WhenMixingFailsTheGameGoesOnInSilence()
    {
        var errors = new List<string>();
        Log.ErrorReported += errors.Add;
        var voice = _mixer.CreateVoice();
        voice.Clip = new Beep(10);
        voice.Clip.GetSamples();
        voice.Play();
        _mixer.Step(0);
        Assert.True(_speaker.Listen() > 0.5f);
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
        Assert.Empty(sound.GetSamples());
        Log.ErrorReported -= errors.Add;
        Assert.Equal(["Sounds/Moo cannot be heard: \"H5\" is no note; notes look like C5, F#4 or Bb3."], errors);
    }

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
        Authored(tune, "phrases", new Dictionary<string, string> { ["walk"] = "C5 -", ["round"] = "round" });
        var parts = new Dictionary<Engine.Sound, string> { [Instrument("Marimba")] = marimba, [Instrument("Bell")] = bell };
        Authored(tune, "parts", parts);
        var mistakes = string.Join('\n', tune.FindMistakes());
        Assert.Equal(expected.ReplaceLineEndings("\n"), mistakes.Length > 0 ? mistakes : $"{tune.Length} s");
        if (mistakes.Length == 0) Assert.Contains(tune.GetSamples(), sample => sample > 0);
    }

    private static void Authored(object target, string key, object value) =>
        AuthoredType.Of(target.GetType()).Find(key)!.Set(target, value);

    private sealed class Beep(float length) : SoundClip
    {
        public override IEnumerable<string> FindMistakes() => [];

        internal override float Measure() => length;

        internal override void Render(float[] samples) => Array.Fill(samples, 1);
    }

    private sealed class Speaker : ISoundOutput
    {
        private Action<Span<float>> _fill = _ => { };

        public int SampleRate => SoundClip.SampleRate;

        public bool IsOpen => true;

        public void Start(Action<Span<float>> fill) => _fill = fill;

        public float Listen() => ListenAll()[^1];

        public float[] ListenAll()
        {
            var samples = new float[256];
            _fill(samples);
            return samples;
        }

        public void Dispose() { }
    }
}
