using System.Globalization;
using System.Text;

namespace Farmstead.Core;

/// <summary>
/// One quantity that many owners influence, each under a key of its own. Every change works out the results at once and then
/// raises <see cref="OnValueRefreshed"/>, so reading a result costs nothing.
/// </summary>
public abstract class ValuesList<T>
{
    // Side by side: there are a handful of owners, and a search through so few beats a dictionary.
    private readonly List<string> _keys = [];
    private readonly List<T> _values = [];

    public event Action? OnValueRefreshed;

    /// <summary>The contributions in the order in which their keys came.</summary>
    public IReadOnlyList<T> Values => _values;

    public IReadOnlyList<string> Keys => _keys;

    /// <summary>How many keys came since the list was last cleared, whether or not they have left.</summary>
    public int UniqueCount { get; private set; }

    /// <summary>The answer for a key that is not there.</summary>
    protected abstract T Default { get; }

    /// <summary>True while the results are worked out. Contributions that change then are part of it and start nothing new.</summary>
    protected bool IsChanged { get; private set; }

    /// <summary>Adds a contribution, or joins it to the one that the key already has.</summary>
    public void AddValue(string key, T value, bool shouldResetExisted = false)
    {
        ArgumentNullException.ThrowIfNull(key);
        var index = _keys.IndexOf(key);
        if (index < 0)
        {
            UniqueCount++;
            _keys.Add(key);
            _values.Add(value);
        }
        else
        {
            _values[index] = shouldResetExisted ? value : MergeValues(_values[index], value);
        }
        Refresh();
    }

    /// <summary>Adds a contribution, or replaces the one that the key already has.</summary>
    public void SetValue(string key, T value) => AddValue(key, value, shouldResetExisted: true);

    public void RemoveValue(string key)
    {
        var index = _keys.IndexOf(key);
        if (index < 0) return;
        _keys.RemoveAt(index);
        _values.RemoveAt(index);
        Refresh();
    }

    public void Clear()
    {
        _keys.Clear();
        _values.Clear();
        UniqueCount = 0;
        Refresh();
    }

    public bool TryGetValue(string key, out T value)
    {
        var index = _keys.IndexOf(key);
        value = index < 0 ? Default : _values[index];
        return index >= 0;
    }

    public T GetValue(string key)
    {
        TryGetValue(key, out var value);
        return value;
    }

    public override string ToString()
    {
        var text = new StringBuilder();
        for (var i = 0; i < _keys.Count; i++) text.AppendLine(CultureInfo.InvariantCulture, $"{_keys[i]}:{_values[i]}");
        return text.ToString();
    }

    /// <summary>Whose contribution has that place; empty when there is none.</summary>
    protected string GetKeyByIndex(int index) => index >= 0 && index < _keys.Count ? _keys[index] : "";

    protected abstract T MergeValues(T value1, T value2);

    /// <summary>Works out the results of the present contributions.</summary>
    protected virtual void ApplyChanged() { }

    private void Refresh()
    {
        if (IsChanged) return;
        IsChanged = true;
        try
        {
            ApplyChanged();
        }
        finally
        {
            IsChanged = false;
        }
        OnValueRefreshed?.Invoke();
    }
}
