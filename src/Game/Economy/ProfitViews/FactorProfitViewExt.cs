using Farmstead.Ui;

namespace Farmstead.Economy;

/// <summary>
/// Writes a bonus as the factor by which it multiplies a number of the economy, as if it were the only bonus.
/// </summary>
public sealed class FactorProfitViewExt : LevelProfitViewExt, ISetValueProfitView
{
    [Authored] private TextUniversal _text = null!;

    /// <summary>{0} is the factor.</summary>
    [Authored(Text = true)] private string _textFormat = "x{0}";

    public void SetValue(float value) => _text.SetText(_textFormat, Profit.DefaultValue + value);
}
