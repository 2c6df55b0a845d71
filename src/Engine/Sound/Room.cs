namespace Farmstead.Engine;

/// <summary>The echo of a small wooden hall: without one, every instrument sounds as if it stood in a box of its own.</summary>
internal sealed class Room
{
    /// <summary>How long a sound can be heard after its end.</summary>
    private const int EchoSeconds = 3;

    /// <summary>Ways from wall to wall and back, in samples. They share no factor, so that no tone rings out of them.</summary>
    private readonly Echo[] _walls = [new(1422), new(1491), new(1557), new(1617)];

    private readonly Echo[] _corners = [new(225), new(556)];

    /// <param name="share">How loud the echo is beside the sound itself.</param>
    /// <param name="isRound">The end is heard in the beginning.</param>
    public static void Add(float[] samples, float share, bool isRound)
    {
        var room = new Room();
        if (isRound)
        {
            var last = Math.Min(EchoSeconds * SoundClip.SampleRate, samples.Length);
            foreach (var sample in samples.AsSpan(^last..)) room.Hear(sample);
        }
        for (var i = 0; i < samples.Length; i++) samples[i] += share * room.Hear(samples[i]);
    }

    private float Hear(float sample)
    {
        var heard = 0f;
        foreach (var wall in _walls) heard += wall.Reflect(sample);
        heard /= _walls.Length;
        foreach (var corner in _corners) heard = corner.Scatter(heard);
        return heard;
    }

    private sealed class Echo(int way)
    {
        private readonly float[] _air = new float[way];
        private int _place;
        private float _dull;

        /// <summary>Goes round again and again, each time softer and duller.</summary>
        public float Reflect(float sample)
        {
            var heard = _air[_place];
            _dull += 0.65f * (heard - _dull);
            return Pass(sample + _dull * 0.8f, heard);
        }

        /// <summary>Makes many small echoes of one, without changing its tone.</summary>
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
