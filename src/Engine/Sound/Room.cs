namespace Farmstead.Engine;

/// <summary>The echo of a small wooden hall: without one, every instrument sounds as if it stood in a box of its own.</summary>
internal sealed class Room
{
    /// <summary>How long a sound can be heard after its end.</summary>
    private const int EchoSeconds = 3;

    /// <summary>
    /// The number of samples by which the right walls of the echoing hall stand further, which makes the hall wide.
    /// </summary>
    private const int Width = 23;

    private readonly Echo[] _walls;
    private readonly Echo[] _corners;

    /// <summary>Seconds until a sound has died away in the hall.</summary>
    public float DecayTime
    {
        set
        {
            foreach (var wall in _walls) wall.SetDecayTime(value);
        }
    }

    private Room(int further, int rate)
    {
        // The sound's ways from wall to wall and back, in samples. With these no note from C3 to C7 rings out, on neither side.
        _walls = [.. new[] { 1422, 1454, 1532, 1624 }.Select(way => new Echo(way + further, rate))];
        _corners = [new Echo(229 + further, rate), new Echo(570 + further, rate)];
    }

    /// <summary>The hall as it is heard on the left, for a sound that goes on and on.</summary>
    public static Room OnLeft(int rate) => new(0, rate);

    public static Room OnRight(int rate) => new(Width, rate);

    /// <param name="share">How loud the echo is beside the sound itself.</param>
    /// <param name="rate">The samples of a second.</param>
    /// <param name="isRound">Whether the sound is a loop: the echo of its end is then heard in its beginning.</param>
    public static void Add(Span<float> left, Span<float> right, float share, int rate, bool isRound)
    {
        new Room(0, rate).Add(left, share, isRound ? EchoSeconds * rate : 0);
        new Room(Width, rate).Add(right, share, isRound ? EchoSeconds * rate : 0);
    }

    private void Add(Span<float> samples, float share, int before)
    {
        foreach (var sample in samples[^Math.Min(before, samples.Length)..]) Hear(sample);
        for (var i = 0; i < samples.Length; i++) samples[i] += share * Hear(samples[i]);
    }

    /// <summary>What the hall answers to the sound's next sample.</summary>
    public float Hear(float sample)
    {
        var heard = 0f;
        foreach (var wall in _walls) heard += wall.Reflect(sample);
        heard /= _walls.Length;
        foreach (var corner in _corners) heard = corner.Scatter(heard);
        return heard;
    }

    /// <param name="way">The length of the sound's way through the hall, in samples of the full rate.</param>
    private sealed class Echo(int way, int rate)
    {
        private readonly float[] _air = new float[way * rate / SoundClip.SampleRate];

        /// <summary>How much of the high notes the echo keeps on its way: the air of the hall swallows them.</summary>
        private readonly float _clear = 1 - MathF.Pow(0.35f, SoundClip.SampleRate / (float)rate);

        private int _place;
        private float _dull;
        private float _keeps = 0.8f;

        /// <summary>Lets the sound become a thousand times softer in so many seconds.</summary>
        public void SetDecayTime(float seconds) =>
            _keeps = MathF.Pow(10, -3 * way / (SoundClip.SampleRate * Math.Clamp(seconds, 0.1f, 10)));

        /// <summary>Lets a sound go round between the walls of the hall again and again, each time softer and duller.</summary>
        public float Reflect(float sample)
        {
            var heard = _air[_place];
            _dull += _clear * (heard - _dull);
            return Pass(sample + _dull * _keeps, heard);
        }

        /// <summary>Makes many small echoes of one sound, without changing its tone.</summary>
        public float Scatter(float sample)
        {
            var heard = _air[_place];
            return Pass(sample + heard * 0.5f, heard - sample);
        }

        private float Pass(float goesOn, float heard)
        {
            _air[_place] = goesOn;
            _place = _place + 1 == _air.Length ? 0 : _place + 1;
            return heard;
        }
    }
}
