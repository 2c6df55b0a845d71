/*
 * Checks what a list of callbacks does when it is changed, invoked again or broken by an exception
 * while it runs. Each named callback writes its letter to _trace, and the one named in _change
 * also carries out that change once. The theory then compares the letters of the disturbed pass
 * with those of the next, undisturbed one.
 */
using Farmstead.Core;

namespace Farmstead.Framework.Tests.Core;

public sealed class ActionsContainerTests
{
    private readonly ActionsContainer _list = new();
    private readonly Dictionary<char, Action> _callbacks = [];
    private string _trace = "";
    /// <summary>
    /// Holds the change for the callback of that name, or null once it has been carried out.
    /// </summary>
    private (char At, Action<ActionsContainerTests> Do)? _change;

    /// <summary>Who changes the list of A, B and C while it runs, how, whom this pass calls and whom the next.</summary>
    public static TheoryData<char, Action<ActionsContainerTests>, string, string> Changes => new()
    {
        { 'A', t => t.Remove('A'), "ABC", "BC" },
        { 'B', t => t.Remove('A'), "ABC", "BC" },
        { 'B', t => t.Remove('C'), "AB", "AB" },
        { 'B', t => t.Remove('X'), "ABC", "ABC" },
        { 'C', t => t.Add('D'), "ABCD", "ABCD" },
        { 'A', t => t.Add('E', 0), "ABC", "EABC" },
        { 'B', t => t.Add('A'), "ABCA", "ABCA" },
        { 'B', t => t._list.Invoke(), "ABABC", "ABC" },
        { 'B', t => Assert.Throws<TimeoutException>(() => t.Nested(() => throw new TimeoutException())), "ABA", "ABC" },
    };

    [Theory]
    [MemberData(nameof(Changes))]
    public void NobodyIsSkippedOrCalledTwice(char who, Action<ActionsContainerTests> change, string calls, string nextCalls)
    {
        foreach (var name in "ABC") Add(name);
        _change = (who, change);
        _list.Invoke();
        Assert.Equal(calls, _trace);
        _trace = "";
        _list.Invoke();
        Assert.Equal(nextCalls, _trace);
    }

    [Fact]
    public void AListOfValuesTakesCallbacksWithoutArgument()
    {
        var list = new ActionsContainer<int>();
        list += Call;
        // Each mention of Call makes a new delegate, so the duplicate is recognised by equality,
        // not by identity.
        Assert.Throws<InvalidOperationException>(() => list += Call);
        list.Invoke(1);
        list -= Call;
        // Removing what is no longer there does nothing.
        list -= Call;
        list.Invoke(1);
        list += Call;
        list += value => _trace += value;
        list.Invoke(7);
        // The first pass wrote one bar, the second nothing, and the third a bar and the 7.
        Assert.Equal("||7", _trace);
        void Call() => _trace += '|';
    }

    private void Add(char name, int index = -1) => _list.Add(Callback(name), index);

    private void Remove(char name) => _list.Remove(Callback(name));

    /// <summary>
    /// Runs a second pass from within a callback and lets A fail in it. The trace ABA shows that
    /// the outer pass does not go on to C either, even though the exception is caught inside B; the
    /// next pass is whole again.
    /// </summary>
    private void Nested(Action failure)
    {
        _change = ('A', _ => failure());
        _list.Invoke();
    }

    /// <summary>
    /// Returns the same delegate for a letter each time, so that Remove can find what Add put in.
    /// </summary>
    private Action Callback(char name)
    {
        if (_callbacks.TryGetValue(name, out var known)) return known;
        return _callbacks[name] = () =>
        {
            _trace += name;
            if (_change is not { } change || change.At != name) return;
            // Cleared before the change runs: a nested pass would otherwise start it again without
            // end, and Nested sets a new change that must not be wiped out afterwards.
            _change = null;
            change.Do(this);
        };
    }
}
