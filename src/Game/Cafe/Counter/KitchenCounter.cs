using Farmstead.Core;
using Farmstead.Levels;

namespace Farmstead.Cafe;

/// <summary>The counter where cooks leave what they have made, for others to bring it to the guests.</summary>
public sealed class KitchenCounter : LevelControllerMB, IWorkplace
{
    /// <summary>All people who use the kitchen counter.</summary>
    [Authored] private LevelCharactersContainer _allKitchenWorkers = null!;

    /// <summary>The people who fetch items from the kitchen counter.</summary>
    [Authored] private LevelCharactersContainer _pickupWorkers = null!;

    [Authored(Needed = true)] private List<Point> _datas = [];

    private readonly List<KitchenCounterPoint> _points = [];
    private readonly List<EmployeeImpl> _workers = [];

    public IReadOnlyList<KitchenCounterPoint> Points => _points;

    public LevelCharactersContainer Workers => _pickupWorkers;

    public bool LacksHands { get; private set; }

    /// <summary>The nearest free place of the kitchen counter; when none is free, any.</summary>
    public KitchenCounterPoint GetAnyPoint(Vector3 position)
    {
        KitchenCounterPoint? nearest = null;
        var best = float.PositiveInfinity;
        foreach (var point in _points)
        {
            var distance = Vector3.DistanceSquared(point.OrderPoint.Position, position);
            if (!point.IsPointFree || distance >= best) continue;
            (nearest, best) = (point, distance);
        }
        return nearest ?? _points.GetRandomElement()!;
    }

    protected override void CreateImpl()
    {
        foreach (var data in _datas) _points.Add(new KitchenCounterPoint(data, Level.CanvasUiSpawnObjectsRoot?.Object));
    }

    protected override void PreInitializeImpl() => this.Hear(_allKitchenWorkers.OnPreInitCharacter, OnWorkerCame);

    protected override void DisposeImpl() => _points.Clear();

    protected override void RefreshImpl(float deltaTime)
    {
        LacksHands = false;
        ListUtills.Shuffle(_points);
        foreach (var point in _points)
        {
            if (!point.TryGetFreeOrder(out var order)) continue;
            if (FindNearestFree(point) is not { } employee)
            {
                LacksHands = true;
                return;
            }
            employee.Character.Exts.GetExt<KitchenCharacterExt>()?.TargetToOrder(order, point);
        }
    }

    /// <summary>Finds the nearest free employee: nobody squeezes past a colleague who stands right there.</summary>
    private EmployeeImpl? FindNearestFree(KitchenCounterPoint point)
    {
        _workers.Clear();
        _pickupWorkers.GetImpls(_workers);
        EmployeeImpl? nearest = null;
        var best = float.PositiveInfinity;
        foreach (var worker in _workers)
        {
            var distance = Vector3.DistanceSquared(worker.Character.Transform.Position, point.GetPoint.Position);
            if (!worker.IsFree || distance >= best) continue;
            (nearest, best) = (worker, distance);
        }
        return nearest;
    }

    private void OnWorkerCame(Character character)
    {
        if (character.Exts.GetExt<KitchenCharacterExt>() is { } kitchen) kitchen.KitchenCounter = this;
    }

    [Authored]
    public sealed class Point
    {
        /// <summary>The point where somebody stands to fetch an item.</summary>
        public Transform WaiterPoint { get; set; } = null!;

        /// <summary>The point where a cook stands to put an item down.</summary>
        public Transform ChefPoint { get; set; } = null!;

        /// <summary>The point of the kitchen counter where items lie.</summary>
        public Transform OrderPoint { get; set; } = null!;
    }
}
