using System.Collections;
using Farmstead.Core;
using Farmstead.Effects;

namespace Farmstead.Rewards;

/// <summary>Lets pieces of a reward jump out of a place and then fly to the counter one after the other.</summary>
public sealed class ResourceCustomFlyAnimationController : ResourceAnimationControllerBase
{
    /// <summary>The sound and the vibration for every flying piece that lands.</summary>
    [Authored] private GameImpactInfo _collideImpact = new();

    /// <summary>
    /// Seconds that a reward's flight waits for each earlier one that has not set off yet; below 0 it does not wait.
    /// </summary>
    [Authored] private float _delayBetweenSameSpawn = -1;

    private readonly List<Routine> _spawnCoroutines = [];
    private readonly List<CustomFlyAnimationCurrencyUiElement> _objs = [];
    private Action<CustomFlyAnimationCurrencyUiElement>? _land;
    private int _startedCount;

    protected override void PlayImpl(CurrencyAnimationSpawnInfo spawnInfo)
    {
        var visual = VisualRoot.CanvasBehaviour;
        if (!visual.Object.ActiveInHierarchy)
        {
            InvokeFirstCollide();
            InvokeAnimation();
            return;
        }
        _spawnCoroutines.RemoveAll(static routine => routine.IsDone);
        _spawnCoroutines.Add(visual.StartRoutine(Fly(spawnInfo, _delayBetweenSameSpawn * _startedCount)));
    }

    protected override void DisposeImpl()
    {
        foreach (var routine in _spawnCoroutines) routine.Stop();
        foreach (var piece in _objs) piece.SilentDestroy();
        _spawnCoroutines.Clear();
        _objs.Clear();
        _startedCount = 0;
    }

    private IEnumerator Fly(CurrencyAnimationSpawnInfo request, float delay)
    {
        var settings = AnimationInfo as ResourceCustomFlyAnimationSettings;
        if (settings is null) Log.Error($"{Object.Path} has no settings for what flies to it.");
        var count = request.ShouldOverrideSpawnCount ? request.OverridenSpawnCount : settings?.CurrencyObjectsCount ?? 0;
        if (settings is null || (count <= 0 && _objs.Count == 0))
        {
            InvokeFirstCollide();
            InvokeAnimation();
            yield break;
        }
        var pieces = new List<CustomFlyAnimationCurrencyUiElement>();
        for (var i = 0; i < count; i++) pieces.Add(Spawn(request, settings, isFirst: i == 0));

        _startedCount++;
        yield return Wait.RealSeconds(settings.DelayBeforePush);
        if (delay > 0) yield return Wait.RealSeconds(delay);
        _startedCount--;

        var target = request.ShouldOverrideTargetPosition ? request.OverridenTargetPosition : TargetCurrencyPoint.Position;
        for (var i = 0; i < pieces.Count; i++) pieces[i].Push(target, settings, i * settings.DelayBetweenPushObjects);
    }

    private CustomFlyAnimationCurrencyUiElement Spawn(
        CurrencyAnimationSpawnInfo request, ResourceCustomFlyAnimationSettings settings, bool isFirst)
    {
        var piece = PoolUtils.GetFromPool(settings.CurrencyPrefab, request.SpawnRoot);
        piece.Initialize(request.RewardEntity!.Reward);
        _objs.Add(piece);
        piece.Transform.LocalScale = settings.StartScale;
        request.Place(piece.Transform);
        piece.SpreadOut(settings);

        piece.IsFirst = isFirst;
        // The callback is wrapped in a lambda: it is made for flying pieces of any kind, and could not be combined with the
        // other listeners.
        if (request.CollideCallback is { } collided) piece.OnCurrencyObjectDestroyed += landed => collided(landed);
        piece.OnCurrencyObjectDestroyed += _land ??= Land;
        return piece;
    }

    private void Land(CustomFlyAnimationCurrencyUiElement piece)
    {
        _objs.Remove(piece);
        if (_objs.Count == 0) InvokeAnimation();
        if (piece.IsFirst) InvokeFirstCollide();
        BounceTargetPoint(null);
        _collideImpact.Impact();
    }
}
