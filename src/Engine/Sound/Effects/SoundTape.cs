namespace Farmstead.Engine;

/// <summary>The sound of the last moments, from which echoes are made.</summary>
internal sealed class SoundTape(int length)
{
    private readonly Vector2[] _samples = new Vector2[length];
    private int _place;

    /// <summary>Reads what was written so many samples ago, at least 1, also between two of them.</summary>
    public Vector2 Read(float ago)
    {
        ago = Math.Clamp(ago, 1, _samples.Length - 2);
        var whole = (int)ago;
        return Vector2.Lerp(At(whole), At(whole + 1), ago - whole);
    }

    public void Write(Vector2 sample)
    {
        _samples[_place] = sample;
        _place = _place + 1 == _samples.Length ? 0 : _place + 1;
    }

    public void Clear() => Array.Clear(_samples);

    private Vector2 At(int ago)
    {
        var index = _place - ago;
        return _samples[index < 0 ? index + _samples.Length : index];
    }
}
