using System.Globalization;
using System.Text;

namespace Farmstead.Core;

/// <summary>One value that many owners influence, such as the game's speed, each under a key of its own.</summary>
public abstract class ValuesList<T> : RefreshedValues<T>
{
    // The owners' keys and their values lie in two lists side by side: with a handful of owners, a search beats a dictionary.
    private readonly List<string> _keys = [];

    public IReadOnlyList<string> Keys => _keys;

    /// <summary>What the list of values answers for a key that is not there.</summary>
    protected abstract T Default { get; }

    /// <summary>Adds a value to the list under a key, or joins it to the value that the key already has.</summary>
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

    /// <summary>Puts a value into the list under a key, in place of the one that the key already has.</summary>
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

    /// <summary>
    /// The key of the owner whose contribution to a value stands at that place of the list; empty when there is none.
    /// </summary>
    protected string GetKeyByIndex(int index) => index >= 0 && index < _keys.Count ? _keys[index] : "";

    protected abstract T MergeValues(T value1, T value2);
}
