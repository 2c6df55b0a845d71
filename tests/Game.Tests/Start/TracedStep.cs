using System.Collections;
using Farmstead.Core;

namespace Farmstead.Game.Tests.Start;

/// <summary>A step that writes down when its turn has come.</summary>
internal sealed class TracedStep(string name, List<string> trace, int frames = 0, Action? then = null) : ISequentialExec
{
    public IEnumerator? ProcessRoutine()
    {
        trace.Add(name);
        then?.Invoke();
        return frames == 0 ? null : Wait();
    }

    private IEnumerator Wait()
    {
        for (var i = 0; i < frames; i++) yield return null;
    }
}
