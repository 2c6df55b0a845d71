using Farmstead.Cafe;
using Farmstead.Economy;

namespace Farmstead.Levels;

/// <summary>
/// Teaches that whoever was hired comes in a box, with the first box that arrives. If nobody opens the box, it opens by itself:
/// other lessons and gifts wait for this one.
/// </summary>
public sealed class AddEmployeeLevelExtension : LocalTutorialExt
{
    /// <summary>Seconds in which the player sees the hired person's box before it opens by itself.</summary>
    [Authored] private float _autoOpenTime = 10;

    private readonly List<EmployeeContainer> _watched = [];
    private float _seenFor;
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
        // A newly hired person may wait in a closed box since the player's last visit: no event tells of that box any more.
        if (_watched.SelectMany(static staff => staff.BoxController.Boxes).FirstOrDefault() is { } box) OnBoxCreated(box);
    }

    protected override void UnsubscribeAvailable()
    {
        base.UnsubscribeAvailable();
        StopWatching();
    }

    protected override void RefreshShowedTutorial(float deltaTime)
    {
        if (IsInFront && (_seenFor += deltaTime) >= _autoOpenTime) _box?.ProcessInputClick();
    }

    protected override void CalculateStep()
    {
        _seenFor = 0;
        if (_box is null) HideTutorial();
        else SetStep(0);
    }

    protected override void RefreshTutorialInfoImpl()
    {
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

    /// <summary>The hired person's box was opened, with the lesson's help or without it.</summary>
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
