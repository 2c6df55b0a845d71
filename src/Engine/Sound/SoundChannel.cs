namespace Farmstead.Engine;

/// <summary>What the sound thread remembers of a sound that plays, from one buffer of samples to the next.</summary>
internal sealed class SoundChannel
{
    private double _position;
    private int _jump = -1;
    private float _gain;
    private float _left;
    private float _right;

    /// <summary>The number of the game's last update that asked for this sound.</summary>
    public int LastUpdate { get; set; }

    /// <summary>Whether the game has stopped this sound, which still has one buffer of samples to fade away.</summary>
    public bool IsLeaving { get; set; }

    /// <summary>The number of the last sound buffer in which this sound was heard.</summary>
    public int LastBuffer { get; set; }

    public void Mix(in SoundThread.Order order, Span<float> stereo, int sampleRate)
    {
        if (_jump != order.Jump)
        {
            _position = order.Time * order.Rate;
            _gain = order.Time > 0 ? 0 : order.Gain;
            _jump = order.Jump;
        }
        var samples = order.Samples;
        var count = samples.Length / 2;
        var step = order.Pitch * order.Rate / (double)sampleRate;
        var smooth = order.LowPass <= 0 ? 1 : 1 - MathF.Exp(-MathF.Tau * order.LowPass / sampleRate);
        // A volume that jumps can be heard as a click, so the volume changes over the whole buffer.
        var gainStep = (order.Gain - _gain) / (stereo.Length / 2f);
        for (var i = 0; i + 1 < stereo.Length; i += 2, _position += step)
        {
            _gain += gainStep;
            // A sound that was queued stays silent until its turn.
            if (_position < 0 && step > 0) continue;
            if (_position >= count)
            {
                if (!order.Loop || count == 0) return;
                _position %= count;
            }
            var index = (int)_position;
            var between = (float)(_position - index);
            var next = index + 1 < count ? index + 1 : order.Loop ? 0 : index;
            _left += smooth * (float.Lerp(samples[2 * index], samples[2 * next], between) / short.MaxValue - _left);
            _right += smooth * (float.Lerp(samples[2 * index + 1], samples[2 * next + 1], between) / short.MaxValue - _right);
            stereo[i] += _left * _gain;
            stereo[i + 1] += _right * _gain;
        }
    }
}
