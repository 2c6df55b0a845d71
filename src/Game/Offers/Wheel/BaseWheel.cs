using System.Collections;

namespace Farmstead.Offers;

/// <summary>A wheel of fortune with equal slices. It slows down and stops exactly on the slice that was chosen before.</summary>
/// <typeparam name="T1">How a slice looks.</typeparam>
/// <typeparam name="T2">The configuration of the wheel.</typeparam>
/// <typeparam name="T3">The configuration of a slice.</typeparam>
public abstract class BaseWheel<T1, T2, T3> : Component
    where T1 : BaseWheelSlice<T3>
    where T2 : BaseWheelConfiguration<T3>
    where T3 : BaseWheelSliceConfiguration
{
    private const float MaxSingleSliceAngle = 180;
    private const float FullRotation = 360;
    private const float SlowestSpeed = 0.1f;

    /// <summary>
    /// The key under which the spins that hit no exceptional slice are counted, for all lucky wheels together.
    /// </summary>
    private const string LoseStreakCounter = "LoseStreakCounter";

    [Authored] private T1 _wheelSlicePrefab = null!;

    [Authored] private T2 _wheelConfiguration = null!;

    private Routine? _spin;

    /// <summary>The angle in degrees at which the wheel's slice under the pointer begins.</summary>
    public float StartAngle { get; private set; }

    public float SliceAngle { get; private set; }

    /// <summary>The wheel's slice under the pointer.</summary>
    public int CurrentSliceIndex { get; private set; }

    public List<T1> WheelSlices { get; } = [];

    /// <param name="startIndex">The slice of the wheel under the pointer; below 0 any.</param>
    public void Initialize(int startIndex)
    {
        if (_wheelConfiguration.FindMistakes().FirstOrDefault() is { } mistake)
            throw new InvalidOperationException($"{_wheelConfiguration.AssetPath}: {mistake}");
        SliceAngle = FullRotation / _wheelConfiguration.SlicesCount;
        StartAngle = (MaxSingleSliceAngle - SliceAngle) * 0.5f;
        CurrentSliceIndex = startIndex >= 0 ? startIndex : GetRandomSliceIndex();
        for (var i = 0; i < _wheelConfiguration.SlicesCount; i++) AddSlice(i);
        PointAt(CurrentSliceIndex);
    }

    /// <summary>Begins a spin of the wheel, unless it spins already.</summary>
    /// <param name="stopIndex">The slice to stop on; below 0 the wheel chooses.</param>
    public void StartSpin(int stopIndex)
    {
        if (_spin is not { IsDone: false }) _spin = StartRoutine(Spin(stopIndex >= 0 ? stopIndex : GetRandomStopIndex()));
    }

    /// <summary>
    /// Chooses any slice of the wheel, but no exceptional one before the player has lost often enough. Counts as a spin.
    /// </summary>
    public int GetRandomStopIndex()
    {
        var index = GetRandomSliceIndex();
        if (!_wheelConfiguration.UseMinLoseStreakForExceptional) return index;
        var losses = Preferences.GetInt(LoseStreakCounter, _wheelConfiguration.MinLoseStreak);
        if (losses < _wheelConfiguration.MinLoseStreak)
        {
            while (IsExceptional(index)) index = GetRandomSliceIndex();
            Preferences.Set(LoseStreakCounter, losses + 1);
        }
        else if (IsExceptional(index))
        {
            Preferences.Set(LoseStreakCounter, 0);
        }
        return index;
    }

    public int GetRandomSliceIndex() => Chance.Range(0, _wheelConfiguration.SlicesCount);

    /// <summary>How many degrees the wheel turns forward from the current slice to another one.</summary>
    public float GetAdditionalRotation(int targetIndex)
    {
        var count = _wheelConfiguration.SlicesCount;
        return (targetIndex - CurrentSliceIndex + count) % count * SliceAngle;
    }

    /// <summary>The wheel has come to rest on a slice.</summary>
    protected abstract void OnStoppedOnIndex(int index);

    private bool IsExceptional(int index) => _wheelConfiguration.SliceConfigurations[index].ExceptionalReward;

    private void AddSlice(int index)
    {
        var slice = _wheelSlicePrefab.Instantiate(Object);
        slice.Transform.LocalPosition = Vector3.Zero;
        slice.Transform.LocalAngles = new Vector3(0, 0, StartAngle - SliceAngle * index);
        slice.Initialize(_wheelConfiguration.SliceConfigurations[index], index);
        WheelSlices.Add(slice);
    }

    private void PointAt(int index) => Transform.LocalAngles = new Vector3(0, 0, SliceAngle * index);

    private IEnumerator Spin(int target)
    {
        var speed = _wheelConfiguration.RotationStartSpeed;
        var total = _wheelConfiguration.TimesToRotate * FullRotation + GetAdditionalRotation(target);
        var done = 0f;
        while (total > done)
        {
            done += speed;
            if (total > done) Transform.Turn(new Vector3(0, 0, speed));
            else PointAt(target);
            var lost = _wheelConfiguration.Curve.Evaluate(Math.Clamp(done / total, 0, 1));
            speed = Math.Max(_wheelConfiguration.RotationStartSpeed * (1 - lost), SlowestSpeed);
            yield return null;
        }
        CurrentSliceIndex = target;
        OnStoppedOnIndex(target);
    }
}
