namespace Farmstead.Trials;

/// <summary>Counts what a player has never seen before. The next step of something known is nothing new.</summary>
internal sealed class FirstTimes
{
    private readonly HashSet<(string Kind, string Name)> _known = [];
    private readonly List<string> _news = [];

    public int Count => _known.Count;

    /// <summary>Says how many things of each kind a player of the game has met for the first time.</summary>
    public override string ToString() =>
        string.Join(", ", _known.CountBy(static thing => thing.Kind).Select(static kind => $"{kind.Value} {kind.Key}"));

    public void Add(string kind, string name)
    {
        if (_known.Add((kind, name))) _news.Add($"{kind} {name}");
    }

    /// <summary>Names everything that a player of the game has seen for the first time since the last call.</summary>
    public string TakeNews()
    {
        var news = string.Join(", ", _news);
        _news.Clear();
        return news;
    }
}
