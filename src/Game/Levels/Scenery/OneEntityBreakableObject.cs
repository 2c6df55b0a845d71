using Farmstead.Core;

namespace Farmstead.Levels;

/// <summary>
/// A breakable object in the level that has its pieces from the beginning, so that some can come off while the others hold
/// together.
/// </summary>
public sealed class OneEntityBreakableObject : Breakable
{
    [Authored] private List<Fragment> _fragments = [];

    /// <summary>The parts that are seen of the whole breakable object, and of its pieces.</summary>
    [Authored] private ObjectsSwitcher _aliveSwitcher = new();

    /// <summary>Knocks so many pieces off; the others hold together.</summary>
    public void BreakRandomFragment(int count)
    {
        SwitchActivity(false);
        for (; count > 0 && _fragments.Count > 0; count--)
        {
            var index = Chance.Range(0, _fragments.Count);
            Push(_fragments[index]);
            _fragments.RemoveAt(index);
        }
    }

    /// <summary>Shows the breakable thing as a whole, or its pieces.</summary>
    public void SwitchActivity(bool isWhole)
    {
        _aliveSwitcher.SwitchActivity(isWhole);
        if (!isWhole) return;
        foreach (var fragment in _fragments) fragment.IsKinematic = true;
    }

    protected override void OnStarted()
    {
        SwitchActivity(true);
        base.OnStarted();
    }

    protected override IReadOnlyList<Fragment> TakeApart()
    {
        SwitchActivity(false);
        return _fragments;
    }
}
