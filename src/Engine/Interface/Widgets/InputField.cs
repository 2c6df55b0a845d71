using System.Globalization;

namespace Farmstead.Engine;

/// <summary>A line that the player types into. A click selects it; Enter, Escape or a click elsewhere ends the typing.</summary>
public sealed class InputField : Pressable, IPointerClick, ISelect, IDeselect, IUpdateSelected
{
    /// <summary>The character that stands between the letters while the player types.</summary>
    private const string Caret = "|";

    [Authored] private Text? _label;
    [Authored] private SceneObject? _hint;
    private string _value = "";
    private int _caret;
    private bool _isTyping;

    /// <summary>Raised at every change of the typed text, by the player or by code.</summary>
    public event Action<string>? Changed;

    /// <summary>Raised when the player has done typing.</summary>
    public event Action<string>? Finished;

    /// <summary>The typed text, cut to the longest length that the field allows.</summary>
    public string Value
    {
        get => _value;
        set => Write(value, value.Length);
    }

    /// <summary>The most letters that the text field takes; 0 for no limit.</summary>
    [Authored] public int Longest { get; set; }

    /// <summary>
    /// The place where the letter before the caret begins. An emoji, or a letter with its accents, is several characters.
    /// </summary>
    private int LetterBefore => StringInfo.ParseCombiningCharacters(_value[.._caret]) is [.., var start] ? start : 0;

    /// <summary>The place where the letter behind the caret ends.</summary>
    private int LetterAfter => _caret + StringInfo.GetNextTextElementLength(_value, _caret);

    public void OnPointerClick(PointerRecord pointer)
    {
        if (pointer.Button == PointerButton.Left && CanBePressed) Input.EventSystem?.Select(Object);
    }

    public void OnSelect()
    {
        _caret = _value.Length;
        SwitchTyping(true);
    }

    public void OnDeselect()
    {
        SwitchTyping(false);
        Listeners.Tell(Finished, _value, this);
    }

    public void OnUpdateSelected(KeyEvent keys)
    {
        keys.IsUsed = true;
        var typed = Longest > 0 ? Shorten(Input.TypedText, Longest - _value.Length) : Input.TypedText;
        if (typed.Length > 0) Write(_value.Insert(_caret, typed), _caret + typed.Length);
        if (Input.WentDown(Key.Erase)) Remove(LetterBefore, _caret);
        if (Input.WentDown(Key.Delete)) Remove(_caret, LetterAfter);
        if (Input.WentDown(Key.Left)) MoveCaret(LetterBefore);
        if (Input.WentDown(Key.Right)) MoveCaret(LetterAfter);
        if (Input.WentDown(Key.Home)) MoveCaret(0);
        if (Input.WentDown(Key.End)) MoveCaret(_value.Length);
        if (Input.WentDown(Key.Submit) || Input.WentDown(Key.Back)) Input.EventSystem?.Select(null);
    }

    protected internal override void OnCreated()
    {
        Show();
        base.OnCreated();
    }

    protected internal override void OnDisabled()
    {
        if (_isTyping) Input.EventSystem?.Select(null);
        SwitchTyping(false);
    }

    private void Write(string value, int caret)
    {
        if (Longest > 0) value = Shorten(value, Longest);
        _caret = Math.Clamp(caret, 0, value.Length);
        var isNew = value != _value;
        _value = value;
        Show();
        if (isNew) Listeners.Tell(Changed, value, this);
    }

    /// <summary>Cuts a text behind the last letter that has room.</summary>
    private static string Shorten(string text, int room) =>
        text.Length <= room ? text : text[..(room > 0 && char.IsLowSurrogate(text[room]) ? room - 1 : Math.Max(room, 0))];

    private void Remove(int start, int end) => Write(_value.Remove(start, end - start), start);

    private void MoveCaret(int caret)
    {
        _caret = caret;
        Show();
    }

    private void SwitchTyping(bool isTyping)
    {
        if (_isTyping == isTyping) return;
        _isTyping = isTyping;
        Input.WantsText = isTyping;
        Show();
    }

    private void Show()
    {
        if (_hint is not null) _hint.Active = _value.Length == 0 && !_isTyping;
        if (_label is not null) _label.Value = Text.AsTyped(_isTyping ? _value.Insert(_caret, Caret) : _value);
    }
}
