namespace Farmstead.Core;

/// <summary>
/// Lets several owners move, turn, scale and hide one object at the same time: each writes a contribution under a key of its own,
/// and the object follows the result. The pose that the object was placed in counts as one more.
/// </summary>
public sealed class ComplexTransform : Component, IFollower
{
    /// <summary>Names what the object itself brings: its place, turn and size, and whether it is shown.</summary>
    public const string DefaultKey = "";

    /// <summary>Hidden and shown; left out, the object that this component is on.</summary>
    [Authored] private SceneObject? _sceneObject;

    /// <summary>What the owners together move, turn and scale; left out, the thing that they hide and show.</summary>
    [Authored] private SceneObject? _transform;

    /// <summary>
    /// How the votes on activity are joined. And: one owner is enough to hide the object. Or: one is enough to show it.
    /// </summary>
    [Authored] private BoolValuesListType _boolListType = BoolValuesListType.And;

    /// <summary>Whether positions are relative to the parent.</summary>
    [Authored] public bool IsPositionsLocal { get; private set; }

    /// <summary>Whether rotations are relative to the parent.</summary>
    [Authored] public bool IsRotationsLocal { get; private set; }

    /// <summary>What the object itself adds, besides its pose.</summary>
    [Authored] private List<ComplexTransformExt> _exts = [];

    private BoolValuesList? _activity;

    public Vector3ValuesList Positions { get; } = new();

    /// <summary>All rotations, of which the last one added turns first.</summary>
    public QuaternionValuesList Rotations { get; } = new();

    /// <summary>All sizes, which are added: half a unit more makes the object half as large again.</summary>
    public Vector3ValuesList Scales { get; } = new();

    /// <summary>
    /// Votes on whether the object is active. They count from the start, while it is not: else nobody could ever show it.
    /// </summary>
    public BoolValuesList Activity => _activity ??= CreateActivity();

    public Vector3 Position => Positions.Sum;

    public Quaternion Rotation => Rotations.Sum;

    public Vector3 Scale => Scales.Sum;

    public Vector3 DefaultPosition
    {
        get => Positions.GetValue(DefaultKey);
        set => Positions.SetValue(DefaultKey, value);
    }

    public Quaternion DefaultRotation
    {
        get => Rotations.GetValue(DefaultKey);
        set => Rotations.SetValue(DefaultKey, value);
    }

    public Vector3 DefaultScale
    {
        get => Scales.GetValue(DefaultKey);
        set => Scales.SetValue(DefaultKey, value);
    }

    private SceneObject Switched => _sceneObject ?? Object;

    private SceneObject Moved => _transform ?? Switched;

    private Vector3 MovedPosition => IsPositionsLocal ? Moved.Transform.LocalPosition : Moved.Transform.Position;

    /// <summary>Takes away all contributions to the position, and leaves the object where it is.</summary>
    public void ResetPositions()
    {
        var position = MovedPosition;
        foreach (var key in Positions.Keys.ToArray()) Positions.SetValue(key, Vector3.Zero);
        DefaultPosition = position;
    }

    /// <summary>Puts the object back to where the contributions want it, should other code have moved it.</summary>
    public void RefreshPositions()
    {
        if (IsPositionsLocal) Moved.Transform.LocalPosition = Position;
        else Moved.Transform.Position = Position;
    }

    public void RefreshAll()
    {
        RefreshPositions();
        ApplyRotation();
        ApplyScale();
        ApplyActivity();
    }

    /// <summary>Writes into the log who contributes what.</summary>
    public void PrintAll()
    {
        Print("Positions", Positions);
        Print("Rotations", Rotations);
        Print("Scales", Scales);
        Print("Activity", Activity);
    }

    /// <summary>Does nothing: the lists of contributions are there from the start.</summary>
    public void EnsureInitialized() { }

    protected override void OnCreated()
    {
        DefaultPosition = MovedPosition;
        DefaultRotation = IsRotationsLocal ? Moved.Transform.LocalRotation : Moved.Transform.Rotation;
        DefaultScale = Moved.Transform.LocalScale;
        _ = Activity;

        this.Hear(Positions, RefreshPositions);
        this.Hear(Rotations, ApplyRotation);
        this.Hear(Scales, ApplyScale);
        foreach (var ext in _exts) ext.Create(this);

        // Places, angles and sizes that were written before the object was created count now. A list that holds only the
        // object's own value changes nothing.
        if (Positions.UniqueCount > 1) RefreshPositions();
        if (Rotations.UniqueCount > 1) ApplyRotation();
        if (Scales.UniqueCount > 1) ApplyScale();
    }

    protected override void OnDestroyed() => this.StopFollowing();

    private static void Print<T>(string name, ValuesList<T> list) => Log.Info($"{name}: {string.Join(",", list.Keys)}\n{list}");

    private BoolValuesList CreateActivity()
    {
        BoolValuesList votes = _boolListType == BoolValuesListType.Or ? new OrBoolValuesList() : new AndBoolValuesList();
        votes.SetValue(DefaultKey, _boolListType != BoolValuesListType.Or && Switched.Active);
        this.Hear(votes, ApplyActivity);
        return votes;
    }

    private void ApplyRotation()
    {
        if (IsRotationsLocal) Moved.Transform.LocalRotation = Rotation;
        else Moved.Transform.Rotation = Rotation;
    }

    private void ApplyScale() => Moved.Transform.LocalScale = Scale;

    private void ApplyActivity() => Switched.Active = Activity.Result;
}

/// <summary>An extension that adds its own part to an object's place, turn or size when the object comes to life.</summary>
public abstract class ComplexTransformExt
{
    public ComplexTransform Transform { get; private set; } = null!;

    public void Create(ComplexTransform transform)
    {
        Transform = transform;
        CreateImpl();
    }

    protected virtual void CreateImpl() { }
}

/// <summary>Moves the object a little, differently each time.</summary>
public sealed class PositionOffsetComplexTransformExt : ComplexTransformExt
{
    /// <summary>Names this shift among the contributions.</summary>
    [Authored] private string _key = "offset";

    /// <summary>How far the object is shifted at most, along each axis.</summary>
    [Authored] private MinMaxVector3 _offset;

    protected override void CreateImpl() => Transform.Positions.SetValue(_key, _offset.RandomValue);
}
