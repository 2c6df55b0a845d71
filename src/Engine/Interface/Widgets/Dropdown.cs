namespace Farmstead.Engine;

/// <summary>One thing that can be chosen in a <see cref="Dropdown"/>.</summary>
[Authored]
public sealed record DropdownOption
{
    public string Text { get; set; } = "";

    public Sprite? Sprite { get; set; }

    public Color Color { get; set; } = Color.White;
}

/// <summary>Shows the chosen one of several options; a click opens the list of all options.</summary>
public sealed class Dropdown : Pressable, IPointerClick
{
    [Authored] private List<DropdownOption> _options = [];
    [Authored] private int _value;

    /// <summary>Shows the chosen option.</summary>
    [Authored] private SceneObject? _face;

    /// <summary>The list of options that a dropdown opens. It holds the row below, which is copied for each option.</summary>
    [Authored] private SceneObject? _list;

    /// <summary>The row for one option of a dropdown: a button with a text, a picture or both.</summary>
    [Authored] private SceneObject? _row;

    private readonly List<SceneObject> _shownRows = [];

    public event Action<int>? Changed;

    public IReadOnlyList<DropdownOption> Options => _options;

    /// <summary>The number of the option that is chosen in a drop-down list.</summary>
    public int Value
    {
        get => _value;
        set
        {
            value = Math.Clamp(value, 0, Math.Max(_options.Count - 1, 0));
            if (value == _value) return;
            _value = value;
            ShowChosen();
            Listeners.Tell(Changed, value, this);
        }
    }

    /// <summary>The text of the option that is chosen in the dropdown list; empty when there is none.</summary>
    public string ValueText => _value < _options.Count ? _options[_value].Text : "";

    public void Add(IEnumerable<DropdownOption> options)
    {
        _options.AddRange(options);
        ShowChosen();
    }

    public void OnPointerClick(PointerRecord pointer)
    {
        if (pointer.Button != PointerButton.Left || !CanBePressed) return;
        if (_shownRows.Count > 0) Close();
        else Open();
    }

    protected internal override void OnCreated()
    {
        if (_list is not null) _list.Active = false;
        if (_row is not null) _row.Active = false;
        ShowChosen();
        base.OnCreated();
    }

    protected internal override void OnDisabled() => Close();

    protected internal override void OnUpdate()
    {
        if (_shownRows.Count == 0 || !Input.WentDown(PointerButton.Left)) return;
        var pressed = PointerHits.Find(Input.Position).Object;
        if (pressed is null || (pressed != Object && !pressed.IsBelow(Object) && !pressed.IsBelow(_list!))) Close();
    }

    private static void Show(SceneObject shown, DropdownOption option)
    {
        if (shown.GetBelow<Text>() is [var text, ..]) text.Value = option.Text;
        if (option.Sprite is null || shown.GetBelow<Image>() is not [.., var image]) return;
        (image.Sprite, image.Color) = (option.Sprite, option.Color);
    }

    private void ShowChosen()
    {
        if (_face is not null && _value < _options.Count) Show(_face, _options[_value]);
    }

    private void Open()
    {
        if (_list is null || _row is null) return;
        _list.Active = true;
        for (var i = 0; i < _options.Count; i++)
        {
            var number = i;
            var row = _row.Instantiate(_row.Parent);
            row.Active = true;
            Show(row, _options[i]);
            if (row.Get<Button>() is { } button) button.Clicked += () => Choose(number);
            _shownRows.Add(row);
        }
    }

    private void Choose(int number)
    {
        Close();
        Value = number;
    }

    private void Close()
    {
        foreach (var row in _shownRows) row.Destroy();
        _shownRows.Clear();
        if (_list.Exists()) _list.Active = false;
    }
}
