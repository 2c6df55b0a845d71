namespace Farmstead.Engine;

/// <summary>A complaint about a content file, in the form that editors jump to.</summary>
internal readonly record struct Mistake(string File, int Line, int Column, string Text)
{
    public override string ToString() => $"{File}({Line},{Column}): error: {Text}";
}

/// <summary>All mistakes that were found so far, each once.</summary>
internal sealed class MistakeList
{
    private readonly HashSet<Mistake> _known = [];
    private readonly List<Mistake> _news = [];

    public void Add(Node at, string text) => Add(new Mistake(at.Source.File, at.Line, at.Column, text));

    public void Add(Mistake mistake)
    {
        if (_known.Add(mistake)) _news.Add(mistake);
    }

    /// <summary>What was found since the last time.</summary>
    public Mistake[] TakeNews()
    {
        if (_news.Count == 0) return [];
        var news = _news.ToArray();
        _news.Clear();
        return news;
    }
}
