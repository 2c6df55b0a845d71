using Farmstead.Cafe;
using Farmstead.Economy;

namespace Farmstead.Levels;

/// <summary>Teaches that whoever was hired comes in a box, with the first one that arrives.</summary>
public sealed class AddEmployeeLevelExtension : LocalTutorialExt
{
    private readonly List<EmployeeContainer> _watched = [];
    private ContentBox? _box;

    protected override bool CanActivate => base.CanActivate && _box is not null;

    protected override void ClearData()
    {
        base.ClearData();
        Forget();
    }

    protected override void SubscribeAvailable()
    {
        base.SubscribeAvailable();
        _watched.AddRange(Level!.Employees);
        foreach (var staff in _watched) staff.OnBoxCreated += OnBoxCreated;
        // It was still closed when the player left.
        if (_watched.SelectMany(static staff => staff.BoxController.Boxes).FirstOrDefault() is { } box) OnBoxCreated(box);
    }

    protected override void UnsubscribeAvailable()
    {
        base.UnsubscribeAvailable();
        StopWatching();
    }

    protected override void CalculateStep()
    {
        base.CalculateStep();
        if (_box is null) HideTutorial();
        else SetStep(0);
    }

    protected override void RefreshTutorialInfoImpl()
    {
        base.RefreshTutorialInfoImpl();
        if (Step == 0 && _box is not null) PointAtLevel(0, _box.Transform.Position);
    }

    private void OnBoxCreated(ContentBox box)
    {
        _box = box;
        box.OnOpenedEvent += OnOpened;
        StopWatching();
    }

    private void StopWatching()
    {
        foreach (var staff in _watched) staff.OnBoxCreated -= OnBoxCreated;
        _watched.Clear();
    }

    /// <summary>Also when nobody had to say so.</summary>
    private void OnOpened(ContentBox box)
    {
        Forget();
        CompleteAndHide();
    }

    private void Forget()
    {
        if (_box is not null) _box.OnOpenedEvent -= OnOpened;
        _box = null;
    }
}
