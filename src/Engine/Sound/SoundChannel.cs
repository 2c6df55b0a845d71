namespace Farmstead.Engine;

/// <summary>What the sound thread remembers of a voice between two buffers.</summary>
internal sealed class SoundChannel
{
    private double _position;
    private int _jump = -1;
    private float _gain;
    private float _heard;

    /// <summary>The update of the game that last asked for it.</summary>
    public int LastUpdate { get; set; }

    /// <summary>It was let go and waits for its last buffer.</summary>
    public bool IsLeaving { get; set; }

    /// <summary>The buffer that last heard it.</summary>
    public int LastBuffer { get; set; }

    public void Mix(in SoundThread.Order order, Span<float> stereo, int sampleRate)
    {
        if (_jump != order.Jump)
        {
            _position = order.Time * SoundClip.SampleRate;
            _gain = order.Time > 0 ? 0 : order.Gain;
            _jump = order.Jump;
        }
        var samples = order.Samples;
        var step = order.Pitch * SoundClip.SampleRate / (double)sampleRate;
        var smooth = order.LowPass <= 0 ? 1 : 1 - MathF.Exp(-MathF.Tau * order.LowPass / sampleRate);
        // A volume that jumps clicks: it moves over the whole buffer.
        var gainStep = (order.Gain - _gain) / (stereo.Length / 2f);
        for (var i = 0; i + 1 < stereo.Length; i += 2, _position += step)
        {
            if (_position >= samples.Length)
            {
                if (!order.Loop || samples.Length == 0) return;
                _position %= samples.Length;
            }
            var index = (int)_position;
            var next = index + 1 < samples.Length ? samples[index + 1] : order.Loop ? samples[0] : (short)0;
            var sample = float.Lerp(samples[index], next, (float)(_position - index)) / short.MaxValue;
            _heard += smooth * (sample - _heard);
            _gain += gainStep;
            stereo[i] += _heard * _gain;
            stereo[i + 1] += _heard * _gain;
        }
    }
}
