namespace Farmstead.Ui;

/// <summary>A dropdown list that screens ask for what the player chose.</summary>
public sealed class DropdownUniversal : Component
{
    /// <summary>The list that opens; left out, the one on this same object.</summary>
    [Authored(Own = true)] private Dropdown _plainDropdown = null!;

    /// <summary>The text that is chosen in the drop-down list; empty when there is none.</summary>
    public string ValueText => _plainDropdown.ValueText;

    public void AddOptions(IEnumerable<string> texts) =>
        AddPlainOptions(texts.Select(static text => new DropdownOption { Text = text }));

    public void AddOptions(IEnumerable<Sprite> pictures) =>
        AddPlainOptions(pictures.Select(static picture => new DropdownOption { Sprite = picture }));

    public void AddPlainOptions(IEnumerable<DropdownOption> options) => _plainDropdown.Add(options);
}
