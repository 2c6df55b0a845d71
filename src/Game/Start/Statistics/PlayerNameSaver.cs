using Farmstead.Life;
using Farmstead.Ui;

namespace Farmstead.Start;

/// <summary>The field in which players say what they are called.</summary>
public sealed class PlayerNameSaver : Component, IScreenComponent
{
    [Authored] private InputFieldUniversal _inputField = null!;

    /// <summary>
    /// Whether the field also shows the name of players who have not chosen one. Off, it is empty then and tells what it is
    /// for.
    /// </summary>
    [Authored] private bool _hasDefaultName;

    public ICanvasVisual VisualRoot { get; set; } = null!;

    private static CommonStatisticsManagerData SaveData => StatisticsManager.Instance.SaveData;

    public void Show()
    {
        ShowName("");
        _inputField.ValueChangedAddListener(Save);
        _inputField.FinishedAddListener(ShowName);
    }

    public void Hide()
    {
        _inputField.ValueChangedRemoveListener(Save);
        _inputField.FinishedRemoveListener(ShowName);
        StatisticsManager.Instance.UseName();
    }

    /// <summary>Writes what the player is called now, also after the typing: an emptied field then has the name back.</summary>
    private void ShowName(string typed)
    {
        var name = SaveData.PlayerName.Value ?? "";
        var isDefault = name == GameContainer.Instance.TextsSettings?.PlayerDefaultNameTranslate;
        _inputField.Text = isDefault && !_hasDefaultName ? "" : name;
    }

    /// <summary>A player who leaves the name empty gets the name that everybody has at first.</summary>
    private void Save(string typed) => SaveData.PlayerName.Value = _inputField.Text;
}
