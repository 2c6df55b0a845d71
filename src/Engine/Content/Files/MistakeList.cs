namespace Farmstead.Engine;

/// <summary>A complaint about a content file, in the form that editors jump to.</summary>
/// <param name="IsUnreadable">Nothing of the file is known: whatever refers to it seems to be wrong, too.</param>
internal readonly record struct Mistake(string File, int Line, int Column, string Text, bool IsUnreadable = false)
{
    public override string ToString() => $"{File}({Line},{Column}): error: {Text}";
}

/// <summary>All mistakes in content files that were found so far, each once.</summary>
internal sealed class MistakeList
{
    private readonly HashSet<Mistake> _known = [];
    private readonly List<Mistake> _news = [];
    private readonly List<(string Asset, Mistake Mistake)> _missing = [];

    public bool HasAny => _known.Count + _missing.Count > 0;

    public void Add(Node at, string text, bool isUnreadable = false) =>
        Add(new Mistake(at.Source.File, at.Line, at.Column, text, isUnreadable));

    public void Add(Mistake mistake)
    {
        if (_known.Add(mistake)) _news.Add(mistake);
    }

    /// <summary>Notes a field that the asset leaves out: a mistake unless <see cref="Excuse"/> takes it back.</summary>
    public void AddMissing(Node at, string text) =>
        _missing.Add((at.Source.Asset, new Mistake(at.Source.File, at.Line, at.Column, text)));

    /// <summary>Forgives the missing fields of some assets, which may leave them out.</summary>
    public void Excuse(Predicate<string> asset) => _missing.RemoveAll(m => asset(m.Asset));

    /// <summary>The mistakes in content files that were found since the last call.</summary>
    public Mistake[] TakeNews()
    {
        foreach (var (_, mistake) in _missing) Add(mistake);
        _missing.Clear();
        if (_news.Count == 0) return [];
        var news = _news.ToArray();
        _news.Clear();
        return news;
    }
}
