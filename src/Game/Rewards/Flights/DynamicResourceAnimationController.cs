using Farmstead.Core;
using Farmstead.Effects;
using Farmstead.Ui;

namespace Farmstead.Rewards;

/// <summary>Lets pieces of a reward fly to the counter as their own animation says.</summary>
public sealed class DynamicResourceAnimationController : ResourceAnimationControllerBase
{
    /// <summary>
    /// The point of the screen from which the places of the pieces are measured, as shares of its size.
    /// </summary>
    [Authored] private Vector2 _targetPointPivot = new(0.5f, 0.5f);

    private readonly List<DynamicAnimationCurrencyUiElement> _flying = [];
    private DynamicResourceAnimationSettings? _dynamicSettings;
    private bool _isFirstCallback;

    protected override void PlayImpl(CurrencyAnimationSpawnInfo spawnInfo)
    {
        if (_dynamicSettings is null) Log.Error($"{Object.Path} has no settings for what flies to it.");
        _isFirstCallback = true;
        var count = spawnInfo.ShouldOverrideSpawnCount ? spawnInfo.OverridenSpawnCount : _dynamicSettings?.SpawnCount ?? 0;
        if (_dynamicSettings is null || _flying.Count + count <= 0)
        {
            InvokeFirstCollide();
            InvokeAnimation();
            return;
        }
        var start = PlaceOnScreen(spawnInfo.SpawnPosition, spawnInfo);
        var end = spawnInfo.ShouldOverrideTargetPosition
            ? PlaceOnScreen(spawnInfo.OverridenTargetPosition, spawnInfo)
            : PlaceOnScreen(TargetCurrencyPoint.Position);
        for (var i = 0; i < count; i++)
        {
            var piece = PoolUtils.GetFromPool(_dynamicSettings.UiElement, spawnInfo.SpawnRoot);
            _flying.Add(piece);
            piece.Initialize(spawnInfo.RewardEntity!.Reward);
            piece.Play(start, end, _dynamicSettings.SpawnDelay * i, Land);
        }
    }

    protected override void DisposeImpl()
    {
        foreach (var piece in _flying) TakeAway(piece);
        _flying.Clear();
    }

    protected override void ApplyNewAnimationInfo(ResourceAnimationSettingsBase info) =>
        _dynamicSettings = info as DynamicResourceAnimationSettings ?? _dynamicSettings;

    private static void TakeAway(DynamicAnimationCurrencyUiElement piece)
    {
        piece.Dispose();
        PoolUtils.ReturnObject(piece);
    }

    /// <summary>
    /// Finds where on the screen a piece belongs. A place that is already measured from the screen's anchors stays as it is.
    /// </summary>
    private Vector3 PlaceOnScreen(Vector3 place, CurrencyAnimationSpawnInfo request) =>
        request is { IsAnchoredPosition: true, IsGamePosition: false } ? place : PlaceOnScreen(place);

    private Vector3 PlaceOnScreen(Vector3 place) =>
        new(ComponentUtils.GetScreenAnchoredPosition(place, _targetPointPivot.X, _targetPointPivot.Y), 0);

    private void Land(DynamicAnimationCurrencyUiElement piece)
    {
        _dynamicSettings!.FinishMoveImpact.Impact();
        _flying.Remove(piece);
        TakeAway(piece);
        BounceTargetPoint(null);
        if (_isFirstCallback)
        {
            _isFirstCallback = false;
            _dynamicSettings.FirstFinishMoveImpact.Impact();
            InvokeFirstCollide();
        }
        if (_flying.Count > 0) return;
        _dynamicSettings.FullFinishMoveImpact.Impact();
        InvokeAnimation();
    }
}

/// <summary>How a piece flies is its own affair.</summary>
public sealed class DynamicResourceAnimationSettings : ResourceAnimationSettingsBase
{
    [Authored] public DynamicAnimationCurrencyUiElement UiElement { get; private set; } = null!;

    /// <summary>How many pieces fly, where nobody says otherwise.</summary>
    [Authored] public int SpawnCount { get; private set; } = 1;

    /// <summary>Seconds between the starts of two pieces.</summary>
    [Authored] public float SpawnDelay { get; private set; }

    /// <summary>The sound and the vibration for every piece that lands.</summary>
    [Authored] public GameImpactInfo FinishMoveImpact { get; private set; } = new();

    /// <summary>The sound and the vibration when all pieces have landed.</summary>
    [Authored] public GameImpactInfo FullFinishMoveImpact { get; private set; } = new();

    /// <summary>The sound and the vibration for the first piece that lands.</summary>
    [Authored] public GameImpactInfo FirstFinishMoveImpact { get; private set; } = new();
}

/// <summary>A piece that flies as its animation says.</summary>
public class DynamicAnimationCurrencyUiElement : CurrencyAnimationUiElement
{
    /// <summary>
    /// The place, in the list of animation settings, of the one that lets the piece wait for its turn.
    /// </summary>
    [Authored] private int _delayIndex;

    [Authored(Own = true)] private DynamicUiElement _dynamic = null!;

    /// <summary>The places, in that list, of those that lead the piece from its start to the counter.</summary>
    [Authored] private List<int> _moveIndexes = [];

    public virtual void Play(Vector3 start, Vector3 end, float delay, Action<DynamicAnimationCurrencyUiElement> callback)
    {
        var settings = _dynamic.AnimationsSettings;
        if (_delayIndex >= 0 && _delayIndex < settings.Count) settings[_delayIndex].Delay = delay;
        foreach (var index in _moveIndexes)
            if (settings.ElementAtOrDefault(index) is MoveUiTweenSettings move) (move.StartValue, move.EndValue) = (start, end);
        _dynamic.StartAnimation(AnimationTargetValueType.Start, AnimationTargetValueType.Target, () => callback(this));
    }

    public override void Dispose()
    {
        _dynamic.StopAnimating(false);
        base.Dispose();
    }

    protected override void OnCreated() => _dynamic.Setup();
}
