namespace Farmstead.Ui;

/// <summary>A text field that screens ask for what the player typed.</summary>
public sealed class InputFieldUniversal : Component
{
    /// <summary>Whether spaces at both ends of what the player types are dropped.</summary>
    [Authored] private bool _isTrim;

    /// <summary>The field that is written into; left out, the one on this same object.</summary>
    [Authored(Own = true)] private InputField _inputField = null!;

    public string Text
    {
        get => _isTrim ? _inputField.Value.Trim() : _inputField.Value;
        set => _inputField.Value = value;
    }

    public void ValueChangedAddListener(Action<string> listener) => _inputField.Changed += listener;

    public void ValueChangedRemoveListener(Action<string> listener) => _inputField.Changed -= listener;

    public void FinishedAddListener(Action<string> listener) => _inputField.Finished += listener;

    public void FinishedRemoveListener(Action<string> listener) => _inputField.Finished -= listener;

    protected override void OnCreated() => _inputField.Finished += Trim;

    /// <summary>
    /// Cuts spaces off the typed text only now: a space between two words is an end, too, while the second is not written yet.
    /// </summary>
    private void Trim(string typed)
    {
        if (_isTrim) _inputField.Value = typed.Trim();
    }
}
