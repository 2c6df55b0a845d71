namespace Farmstead.Core;

/// <summary>Shows as many copies of one template as are wanted. Copies that are too many are kept for later.</summary>
public class ElementsCreator<T> : Component where T : Component
{
    /// <summary>The template that is copied, for example once for each row of a list.</summary>
    [Authored] private T _elementTemplate = null!;

    /// <summary>The object below which the copies of a template are put.</summary>
    [Authored] private SceneObject? _createRoot;

    /// <summary>How many copies of its template a list in the interface shows when nobody gives a number.</summary>
    [Authored] private int _baseCount = -1;

    private readonly List<T> _createdElements = [];

    /// <summary>All copies that were made of a template, such as the rows of a list, also the hidden ones at the end.</summary>
    public IReadOnlyList<T> CreatedElements => _createdElements;

    public int CurrentCount { get; private set; }

    public void Refresh() => Refresh(_baseCount);

    public void Refresh(int targetCount)
    {
        CurrentCount = targetCount;
        while (_createdElements.Count < targetCount) _createdElements.Add(_elementTemplate.Instantiate(_createRoot));
        for (var i = 0; i < _createdElements.Count; i++) _createdElements[i].Object.Active = i < targetCount;
    }
}
