using Farmstead.Core;

namespace Farmstead.Cafe;

/// <summary>A group of guests in the level, which says how many it wants.</summary>
public abstract class CustomerContainer : SpecificCharactersContainer<CustomerImpl>
{
    [Authored] private CustomerSpawnData _defaultSpawnData = new();

    /// <summary>How many shall be in the level at first.</summary>
    [Authored] public int StartTargetCount { get; private set; }

    /// <summary>Points where guests leave the level.</summary>
    [Authored] private List<Transform> _despawnPoint = [];

    private readonly ChangeableValue<int> _targetCount = new();
    private int _finishedCount;

    public event Action<CustomerContainer, int>? OnTargetValueChanged;

    /// <summary>How many guests belong to this group in the level. Those on their way out do not count any more.</summary>
    public override int Count => base.Count - _finishedCount;

    public int TargetCount => _targetCount.Value;

    public IReadOnlyList<Transform> DespawnPoints => _despawnPoint;

    /// <summary>Whether the next guest comes after a pause.</summary>
    public virtual bool IsSpawnWithDelay => true;

    public override ContainerSpawnData? DefaultSpawnData => _defaultSpawnData;

    protected override float DefaultSpeed => Level.Setup.StartCustomerSpeed;

    /// <summary>Where a guest leaves the level: at the nearest exit, so that few of those who come are in the way.</summary>
    public Transform? FindExit(Vector3 from)
    {
        Transform? nearest = null;
        var least = float.PositiveInfinity;
        foreach (var exit in _despawnPoint)
        {
            var distance = Vector3.DistanceSquared(exit.Position, from);
            if (distance < least) (nearest, least) = (exit, distance);
        }
        return nearest;
    }

    public void AddTargetCount(int count) => _targetCount.Value += count;

    protected override void CreateImpl()
    {
        base.CreateImpl();
        _targetCount.Value = StartTargetCount;
    }

    protected override void InitializeImpl()
    {
        base.InitializeImpl();
        this.Hear(_targetCount, OnTargetChanged);
    }

    protected override void InitializeCharacterWithImpl(Character character, CustomerImpl? impl)
    {
        if (impl is not null) impl.OnFinishOrder += OnOrderFinished;
    }

    protected override void DisposeCharacterWithImpl(Character character, CustomerImpl? impl)
    {
        if (impl is null) return;
        impl.OnFinishOrder -= OnOrderFinished;
        // A guest who was taken away before finishing was never counted among those on their way out.
        if (impl.IsOrderFinished) _finishedCount--;
    }

    private void OnTargetChanged(int count) => OnTargetValueChanged?.Invoke(this, count);

    private void OnOrderFinished() => _finishedCount++;
}
