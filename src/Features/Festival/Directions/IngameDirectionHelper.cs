using Farmstead.Core;
using Farmstead.Levels;
using Farmstead.Life;
using Farmstead.Services;
using Farmstead.Ui;

namespace Farmstead.Festival;

/// <summary>Something in the level that a flying pointer shows to the player.</summary>
public interface IIngameDirectionTarget
{
    Transform Transform { get; }
}

/// <summary>A game of a festival, to whose thing in the level pointers fly now and then.</summary>
public interface IIngameDirectionController
{
    /// <summary>The time from one pointer to the next.</summary>
    TimeSpan HelperSpawnDelay { get; }

    IngameDirectionView DirectionHelperPrefab { get; }

    SceneObject? SpawnObjectsRoot { get; }

    /// <summary>Pointers only fly while this festival is shown.</summary>
    FestivalEntity FestivalEntity { get; }

    bool CanSpawnDirectionHelper { get; }

    IIngameDirectionTarget? DirectionTarget { get; }

    /// <summary>Called when a pointer has arrived.</summary>
    void OnDirectionArrived(IIngameDirectionTarget target) { }
}

/// <summary>Lets pointers fly from the button of the festivals to the things that the game has put into the level.</summary>
public sealed class IngameDirectionHelper(IIngameDirectionController controller) : IFollower
{
    private readonly List<IngameDirectionView> _views = [];
    private IIngameDirectionTarget? _lastTarget;
    private DateTime _nextSpawnDate;

    public void Initialize()
    {
        this.EverySecond(TrySpawnHelper);
        TrySpawnHelper();
    }

    public void Dispose()
    {
        this.StopFollowing();
        while (_views.Count > 0) Return(_views[^1]);
        _lastTarget = null;
    }

    private void TrySpawnHelper()
    {
        var target = controller.CanSpawnDirectionHelper ? controller.DirectionTarget : null;
        var isNew = target != _lastTarget;
        if (isNew) _nextSpawnDate = DateTime.MinValue;
        _lastTarget = target;
        var dates = CommonDateManager.Instance;
        _nextSpawnDate = dates.LimitWait(_nextSpawnDate, controller.HelperSpawnDelay);
        if (target is null || _nextSpawnDate > dates.Now) return;
        // The wait for the next pointer begins anew, even if the festival is not in view and none is shown.
        _nextSpawnDate = dates.Now + controller.HelperSpawnDelay;
        if (LocalGameManager.Instance.CurrentScreen?.GetExt<FestivalLevelScreenExt>() is not { FestivalMainView: { } plates } screen
            || !plates.Exts.TryGetExt<EntitiesViewsSpawnerExt>(out var shown)
            || !shown.HasView(controller.FestivalEntity, out _)) return;
        if (isNew) plates.Exts.GetExt<NewsMainViewExt>()?.Tell();
        // The plate of the festivals folds away at the edge of the screen between two pieces of news; the button stays.
        if (screen.FestivalButton.Object is { ActiveInHierarchy: true, Rectangle: { } button })
            Spawn(button.PointToWorld(new Vector3(button.Area.Center, 0)), target);
    }

    private void Spawn(Vector3 buttonPosition, IIngameDirectionTarget target)
    {
        var view = PoolUtils.GetFromPool(controller.DirectionHelperPrefab, controller.SpawnObjectsRoot);
        _views.Add(view);
        view.OnShowed += Arrive;
        view.OnFinished += Return;
        var end = target.Transform.Position;
        view.Initialize(ComponentUtils.GetWorldPositionFromUi(buttonPosition, worldZ: end.Z), end, target);
    }

    private void Arrive(IngameDirectionView view)
    {
        if (controller.DirectionTarget is { } target && target == view.Target) controller.OnDirectionArrived(target);
    }

    private void Return(IngameDirectionView view)
    {
        view.OnShowed -= Arrive;
        view.OnFinished -= Return;
        _views.Remove(view);
        view.Dispose();
        PoolUtils.ReturnObject(view);
    }
}

/// <summary>A pointer that flies to something in the level.</summary>
public sealed class IngameDirectionView : Component
{
    /// <summary>The flight, with a path of the world, and its end.</summary>
    [Authored] private DynamicShowHideUiElementsSequence _showHideAnimation = new();

    /// <summary>How fast the pointer flies, in units of the level a second.</summary>
    [Authored] private float _speed = 8;

    /// <summary>How far from the middle of the screen the pointer's flight bends, which goes past there in a bow.</summary>
    [Authored(Signed = true)] private float _controlPointsDistance = 2;

    /// <summary>Raised at the end of the way.</summary>
    public event Action<IngameDirectionView>? OnShowed;

    public event Action<IngameDirectionView>? OnFinished;

    public IIngameDirectionTarget? Target { get; private set; }

    public void Initialize(Vector3 startPoint, Vector3 targetPoint, IIngameDirectionTarget target)
    {
        (Target, Transform.Position) = (target, startPoint);
        _showHideAnimation.Create();
        var middle = ComponentUtils.GetWorldPositionFromUiAnchored(Vector2.Zero, worldZ: startPoint.Z);
        Bow.Lead(_showHideAnimation.ShowAnimation!, startPoint, middle, targetPoint, _controlPointsDistance, _speed);
        _showHideAnimation.Show(() =>
        {
            OnShowed?.Invoke(this);
            _showHideAnimation.Hide(() => OnFinished?.Invoke(this));
        });
    }

    public void Dispose()
    {
        _showHideAnimation.Close();
        Target = null;
    }
}
