namespace Farmstead.Ui;

/// <summary>A thing in the level that the player's attention is drawn to by a mark on the screen.</summary>
public interface IWocTarget
{
    Vector3 WorldObjectPosition { get; }
}

/// <summary>Brings the mark along, in place of the usual one.</summary>
public interface IWocOverrideView
{
    TransformWocView? OverrideWocView { get; }
}

/// <summary>Knows which things of one kind in the level have a mark on the screen.</summary>
public interface IWocConnector
{
    void AddTarget(IWocTarget target);

    void RemoveTarget(IWocTarget target);
}

/// <summary>A thing of the level that is marked where it stands.</summary>
public sealed class WocTransformTarget : Component, IWocTarget, IWocOverrideView
{
    /// <summary>
    /// A mark for this one thing in the level, which leads the player to it; left out, things of its kind share a mark.
    /// </summary>
    [Authored] public TransformWocView? OverrideWocView { get; private set; }

    public Vector3 WorldObjectPosition => Transform.Position;
}

/// <summary>Knows the things in a level that have a mark of one kind on the screen.</summary>
public sealed class TransformWocConnector : Component, IWocConnector
{
    private readonly List<IWocTarget> _currentTargets = [];

    public event Action<IWocTarget>? OnTargetAdded;

    public event Action<IWocTarget>? OnTargetRemoved;

    /// <summary>The kind of marks on the screen that point to these things of the level.</summary>
    [Authored(Words = typeof(WocTypes))] public string Type { get; private set; } = "Default";

    public IReadOnlyList<IWocTarget> CurrentTargets => _currentTargets;

    public void AddTarget(IWocTarget target)
    {
        _currentTargets.Add(target);
        OnTargetAdded?.Invoke(target);
    }

    public void RemoveTarget(IWocTarget target)
    {
        if (_currentTargets.Remove(target)) OnTargetRemoved?.Invoke(target);
    }
}
