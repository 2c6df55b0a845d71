using System.Collections;
using Farmstead.Life;

namespace Farmstead.Services;

/// <summary>Is ticked each frame by <see cref="CustomUpdater"/>.</summary>
public interface ICustomUpdate
{
    void CustomUpdate(float deltaTime);
}

/// <summary>Ticks its objects each frame, some by game time and some by real time. Coming and going takes effect at the frame's end.</summary>
public sealed class CustomUpdater : Singleton<CustomUpdater>
{
    private readonly List<ICustomUpdate> _customUnscaledUpdateObjects = [];
    private readonly List<ICustomUpdate> _customUpdateObjects = [];
    private double _lastUpdateTime;

    public override void Initialize()
    {
        base.Initialize();
        DelayManager.Instance.ExecuteRoutine(UnscaledLoop());
        MainGameBehaviour.Instance.UpdateEvent += UpdateEvent;
    }

    public void Register(ICustomUpdate obj) => AtEndOfFrame(() => _customUpdateObjects.Add(obj));

    public void Unregister(ICustomUpdate obj) => AtEndOfFrame(() => _customUpdateObjects.Remove(obj));

    public void RegisterUnscaled(ICustomUpdate obj) => AtEndOfFrame(() => _customUnscaledUpdateObjects.Add(obj));

    public void UnregisterUnscaled(ICustomUpdate obj) => AtEndOfFrame(() => _customUnscaledUpdateObjects.Remove(obj));

    protected override void DestroyImpl()
    {
        if (MainGameBehaviour.IsCreated) MainGameBehaviour.Instance.UpdateEvent -= UpdateEvent;
        base.DestroyImpl();
    }

    private static void AtEndOfFrame(Action change) => DelayManager.Instance.ExecuteInEndOnFrame(change);

    private void UpdateEvent()
    {
        for (var i = 0; i < _customUpdateObjects.Count; i++) _customUpdateObjects[i].CustomUpdate(Clock.Delta);
    }

    private IEnumerator UnscaledLoop()
    {
        _lastUpdateTime = Clock.RealTime;
        while (true)
        {
            yield return null;
            var now = Clock.RealTime;
            var delta = (float)(now - _lastUpdateTime);
            for (var i = 0; i < _customUnscaledUpdateObjects.Count; i++) _customUnscaledUpdateObjects[i].CustomUpdate(delta);
            _lastUpdateTime = now;
        }
    }
}
