/*
 * Tests the life of extensions in their controller and the search for them by class. The delegates
 * given to the controller and its two events write to one trace, so the order of steps can be
 * compared as a whole.
 */
using Farmstead.Core;

namespace Farmstead.Framework.Tests.Core;

public sealed class ExtControllerTests
{
    private readonly List<string> _trace = [];
    private readonly ExtController<Ext> _exts;

    public ExtControllerTests()
    {
        // The last argument decides which extensions a search by class may return.
        _exts = new ExtController<Ext>(Note("create"), Note("initialise"), Note("dispose"), e => e.Name != "hidden");
        _exts.OnExtAddedEvent += Note("added");
        _exts.OnExtRemovedEvent += Note("removed");
    }

    [Fact]
    public void LateExtensionsCatchUp()
    {
        Ext early = new("early"), late = new("late"), last = new("last");
        // An extension added late first runs the steps the controller has already passed, then is
        // announced. One removed before initialising is not disposed, and a second removal does
        // nothing. After disposal, new extensions are created but not initialised.
        _exts.AddExt(early);
        _exts.Create();
        _exts.AddExt(late);
        _exts.RemoveExt(late);
        _exts.Initialize();
        _exts.AddExt(late);
        _exts.RemoveExt(late);
        _exts.RemoveExt(late);
        _exts.Dispose();
        _exts.AddExt(last);
        Assert.Equal(
        [
            "added early", "create early", "create late", "added late", "removed late", "initialise early",
            "create late", "initialise late", "added late", "removed late", "dispose late", "dispose early",
            "create last", "added last",
        ], _trace);
    }

    [Fact]
    public void ExtensionsAreFoundByClass()
    {
        SpecialExt hidden = new("hidden"), shown = new("shown");
        _exts.AddExts([new Ext("plain"), hidden, shown]);
        Assert.Same(shown, _exts.GetExt<SpecialExt>());
        Assert.True(_exts.TryGetExtByType(typeof(SpecialExt), out var exact));
        // The search by exact type does not apply the filter, so it finds the hidden one that
        // stands first.
        Assert.Same(hidden, exact);
        Assert.False(_exts.Contains<IDisposable>());
        // The two places are exchanged: plain, hidden, shown becomes shown, hidden, plain.
        _exts.ChangeExtIndex(shown, 0);
        Assert.Equal("SpecialExt,SpecialExt,Ext", _exts.ToString());
    }

    private Action<Ext> Note(string what) => ext => _trace.Add($"{what} {ext}");

    private class Ext(string name)
    {
        public string Name => name;

        public override string ToString() => name;
    }

    private sealed class SpecialExt(string name) : Ext(name);
}
