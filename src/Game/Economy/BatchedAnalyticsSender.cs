using Farmstead.Money;
using Farmstead.Services;

namespace Farmstead.Economy;

/// <summary>
/// Tells the statistics once a frame what was gained in it: gains that differ only in their amount become one event.
/// </summary>
/// <typeparam name="TData">One gain.</typeparam>
public abstract class BatchedAnalyticsSender<TData>
{
    private readonly Dictionary<string, TData> _pending = [];
    private readonly List<TData> _buffer = [];
    private bool _isFlushScheduled;

    /// <summary>
    /// Puts gains of the same thing that were made in the same way under one name, so that they are reported together.
    /// </summary>
    protected static string BuildChangeInfoKey(string id, ResourceChangeInfo changeInfo) =>
        $"{id}|{changeInfo.Placement}|{changeInfo.Purpose}|{changeInfo.PurchaseType}";

    public void Enqueue(TData data)
    {
        var key = GetKey(data);
        _pending[key] = _pending.TryGetValue(key, out var existing) ? Merge(existing, data) : data;
        ScheduleFlush();
    }

    protected abstract string GetKey(TData data);

    protected abstract TData Merge(TData existing, TData incoming);

    protected abstract void Send(TData data);

    private void ScheduleFlush()
    {
        if (_isFlushScheduled) return;
        _isFlushScheduled = true;
        DelayManager.Instance.ExecuteBeforeLateUpdate(Flush);
    }

    private void Flush()
    {
        // The flag for a report to the statistics is cleared first: sending may bring new gains, which need their own report.
        _isFlushScheduled = false;
        _buffer.Clear();
        _buffer.AddRange(_pending.Values);
        _pending.Clear();
        foreach (var data in _buffer) Send(data);
        _buffer.Clear();
    }
}
