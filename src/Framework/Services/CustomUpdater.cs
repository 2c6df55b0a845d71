using System.Collections;
using Farmstead.Core;
using Farmstead.Life;

namespace Farmstead.Services;

/// <summary>An object that <see cref="CustomUpdater"/> ticks each frame.</summary>
public interface ICustomUpdate
{
    void CustomUpdate(float deltaTime);
}

/// <summary>
/// Calls objects that want to do something in every frame, some by game time and some by real time. Objects that come or go do
/// so at the frame's end.
/// </summary>
public sealed class CustomUpdater : Singleton<CustomUpdater>
{
    private readonly List<Action<float>> _customUnscaledUpdates = [];
    private readonly List<Action<float>> _customUpdates = [];
    private double _lastUpdateTime;

    public override void Initialize()
    {
        DelayManager.Instance.ExecuteRoutine(UnscaledLoop());
        var pulse = MainGameBehaviour.Instance;
        pulse.UpdateEvent += UpdateEvent;
        this.AtEnd(() => pulse.UpdateEvent -= UpdateEvent);
    }

    public void Register(ICustomUpdate obj) => AtEndOfFrame(() => _customUpdates.Add(obj.CustomUpdate));

    public void Unregister(ICustomUpdate obj) => AtEndOfFrame(() => _customUpdates.Remove(obj.CustomUpdate));

    public void RegisterUnscaled(ICustomUpdate obj) => AtEndOfFrame(() => _customUnscaledUpdates.Add(obj.CustomUpdate));

    public void UnregisterUnscaled(ICustomUpdate obj) => AtEndOfFrame(() => _customUnscaledUpdates.Remove(obj.CustomUpdate));

    private static void AtEndOfFrame(Action change) => DelayManager.Instance.ExecuteInEndOnFrame(change);

    /// <summary>Calls everybody who wants to be called in each frame: one that fails costs nobody else their call.</summary>
    private static void Update(List<Action<float>> updates, float delta)
    {
        for (var i = 0; i < updates.Count; i++) Listeners.Tell(updates[i], delta, updates[i].Target!);
    }

    private void UpdateEvent() => Update(_customUpdates, Clock.Delta);

    private IEnumerator UnscaledLoop()
    {
        _lastUpdateTime = Clock.RealTime;
        while (true)
        {
            yield return null;
            var now = Clock.RealTime;
            Update(_customUnscaledUpdates, (float)(now - _lastUpdateTime));
            _lastUpdateTime = now;
        }
    }
}
