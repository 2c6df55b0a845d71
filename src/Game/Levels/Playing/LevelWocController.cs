using Farmstead.Ui;

namespace Farmstead.Levels;

/// <summary>Puts a mark on the screen for one thing in the level at a time; other things that ask for attention wait.</summary>
public sealed class LevelWocController : LevelController
{
    private readonly List<WocData> _waiting = [];
    private WocData? _current;

    public void TryAddTarget(IWocTarget target, IWocConnector connector)
    {
        if (_current is null) Show(new WocData(target, connector));
        else _waiting.Add(new WocData(target, connector));
    }

    /// <summary>
    /// Takes away the mark of a thing that asks for attention, or its place in the queue; the next thing that waits is shown.
    /// </summary>
    /// <param name="connector">Makes no difference: a target is known by itself.</param>
    public void TryRemoveTarget(IWocTarget target, IWocConnector connector)
    {
        if (_current?.Target != target)
        {
            var index = _waiting.FindIndex(data => data.Target == target);
            if (index >= 0) _waiting.RemoveAt(index);
            return;
        }
        Hide();
        if (_waiting.Count == 0) return;
        var next = _waiting[0];
        _waiting.RemoveAt(0);
        Show(next);
    }

    protected override void DisposeImpl()
    {
        _waiting.Clear();
        Hide();
    }

    private void Show(WocData data)
    {
        _current = data;
        data.Connector.AddTarget(data.Target);
    }

    private void Hide()
    {
        var data = _current;
        _current = null;
        data?.Connector.RemoveTarget(data.Target);
    }

    private sealed record WocData(IWocTarget Target, IWocConnector Connector);
}
