namespace Farmstead.Engine;

/// <summary>
/// State that would otherwise be static, kept once for each running game: a new host begins with a fresh value, so that no
/// test and no restart of the program inherits anything.
/// </summary>
public sealed class PerHost<T> where T : class, new()
{
    private EngineHost? _host;
    private T? _value;

    public T Value
    {
        get
        {
            if (_value is not null && _host == EngineHost.Current) return _value;
            _host = EngineHost.Current;
            return _value = new T();
        }
    }
}
