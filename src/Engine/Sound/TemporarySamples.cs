using System.Runtime.InteropServices;

namespace Farmstead.Engine;

/// <summary>
/// Samples that are needed only while a sound is computed. The system gets their memory back at once: the garbage collector
/// would keep it, since a game that plays along smoothly gives it nothing to do.
/// </summary>
internal sealed unsafe class TemporarySamples(int length) : IDisposable
{
    private float* _first = (float*)NativeMemory.AllocZeroed((nuint)length, sizeof(float));

    public Span<float> Span => _first == null ? [] : new Span<float>(_first, length);

    public void Dispose()
    {
        NativeMemory.Free(_first);
        _first = null;
    }
}
