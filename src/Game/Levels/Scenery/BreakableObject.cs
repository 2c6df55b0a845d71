using System.Collections;

namespace Farmstead.Levels;

/// <summary>A breakable object in the level whose pieces are made only when it breaks, from a template.</summary>
public sealed class BreakableObject : Breakable
{
    /// <summary>The whole object, which disappears when the breakable thing breaks.</summary>
    [Authored] private SceneObject _whole = null!;

    /// <summary>The template that comes in place of the thing when it breaks: an object with all pieces below it.</summary>
    [Authored] private SceneObject _fragmentsPrefab = null!;

    /// <summary>Whether a piece is left out while the part of the whole object that has its name is switched off.</summary>
    [Authored] private bool _shouldSwitchFragmentsActivity;

    /// <summary>Whether the rest of the broken object is cleared away together with the pieces.</summary>
    [Authored] private bool _shouldDestroyMainObject = true;

    /// <summary>
    /// Seconds until a thing that was broken to pieces stands there whole again, unless its rest is cleared away; 0 for never.
    /// </summary>
    [Authored] private float _returnDelay;

    private SceneObject? _pieces;

    protected override IReadOnlyList<Fragment> TakeApart()
    {
        _whole.Active = false;
        _pieces = _fragmentsPrefab.Instantiate(Object);
        if (_shouldSwitchFragmentsActivity) SwitchFragments(_pieces);
        return [.. _pieces.GetBelow<Fragment>()];
    }

    protected override void ClearAway(float delay)
    {
        if (_shouldDestroyMainObject) base.ClearAway(delay);
        else _pieces!.Destroy(delay);
        if (_returnDelay > 0) StartRoutine(Return());
    }

    private void SwitchFragments(SceneObject pieces)
    {
        foreach (var piece in pieces.Children)
            if (_whole.Find(piece.Name) is { } part) piece.Active = part.Active;
    }

    private IEnumerator Return()
    {
        yield return Wait.Seconds(_returnDelay);
        _whole.Active = true;
        Mend();
    }
}
