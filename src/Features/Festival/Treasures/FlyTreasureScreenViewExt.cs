using System.Collections;
using Farmstead.Core;
using Farmstead.Rewards;
using Farmstead.Services;
using Farmstead.Ui;

namespace Farmstead.Festival;

/// <summary>Lets each treasure that is found fly from the level to the panel.</summary>
public sealed class FlyTreasureScreenViewExt : TreasureScreenViewExt
{
    [Authored] private FlyTreasureView _view = null!;
    [Authored] private Rectangle _targetPoint = null!;

    private readonly List<FlyTreasureView> _views = [];

    public Transform TargetPoint => _targetPoint;

    protected override void InitializeImpl()
    {
        var hunt = Hunt;
        hunt.OnStartClicked += LetFly;
        this.AtEnd(() => hunt.OnStartClicked -= LetFly);
    }

    protected override void DisposeImpl()
    {
        while (_views.Count > 0) Return(_views[^1]);
    }

    private void LetFly(TreasureController hunt)
    {
        var view = PoolUtils.GetFromPool(
            _view, ScreensManager.Instance.CurrenciesController.GetSpawnRoot(CurrencyAnimationSpawnType.Default));
        _views.Add(view);
        view.OnFinished += Return;
        view.Initialize(hunt, this);
    }

    private void Return(FlyTreasureView view)
    {
        view.OnFinished -= Return;
        _views.Remove(view);
        view.Dispose();
        PoolUtils.ReturnObject(view);
    }
}

/// <summary>A treasure on its way to the panel. While it flies, the treasure hunt looks as it was before.</summary>
public sealed class FlyTreasureView : Component
{
    private const string Key = "fly_teasure_view";

    /// <summary>The animation in which a found treasure flies; its path is given in points of the level.</summary>
    [Authored] private DynamicUiElementsSequence _sequence = null!;

    /// <summary>Plays when the flying treasure has arrived.</summary>
    [Authored] private DynamicUiElementsSequence _hideAnimation = null!;

    /// <summary>How far from the middle of the screen the treasure's way bends.</summary>
    [Authored(Signed = true)] private float _controlPointsDistance = 200;

    /// <summary>How fast the treasure flies, in units of the screen a second.</summary>
    [Authored] private float _speed = 1600;

    private TreasureController? _controller;
    private Routine? _flight;
    private bool _isFlying;

    public event Action<FlyTreasureView>? OnFinished;

    public void Initialize(TreasureController controller, FlyTreasureScreenViewExt screenViewExt)
    {
        _controller = controller;
        _hideAnimation.ForceSetTargetValue(AnimationTargetValueType.Start);
        // A treasure that flies to the panel keeps the hunt open from the start of its flight: else the last find would end
        // the hunt.
        _flight = StartRoutine(Fly(controller, screenViewExt.TargetPoint));
    }

    public void Dispose()
    {
        _sequence.Close();
        _hideAnimation.Close();
        _flight?.Stop();
        if (_isFlying) Vote(canChange: true);
        _controller = null;
    }

    private IEnumerator Fly(TreasureController hunt, Transform target)
    {
        Vote(canChange: false);
        var start = ComponentUtils.GetUiPositionFromWorld(hunt.CurrentInfo.Value!.View!.Transform.Position, target.Position.Z);
        Transform.Position = start;
        Bow.Lead(
            _sequence, start, ComponentUtils.GetUiCenterPosition(target.Position.Z), target.Position,
            _controlPointsDistance, _speed);
        var arrived = new WaitForComplete();
        _sequence.AnimateShow(arrived.Complete);
        yield return arrived;
        Vote(canChange: true);
        var gone = new WaitForComplete();
        _hideAnimation.AnimateShow(gone.Complete);
        yield return gone;
        OnFinished?.Invoke(this);
    }

    private void Vote(bool canChange)
    {
        _isFlying = !canChange;
        _controller!.CanChangeVisual.SetValue(Key, canChange);
    }
}
