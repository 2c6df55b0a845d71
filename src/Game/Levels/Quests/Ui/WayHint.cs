using Farmstead.Core;
using Farmstead.Money;
using Farmstead.Ui;

namespace Farmstead.Levels;

/// <summary>Says how much the player still has to save for the way to the next level, and then where the way begins.</summary>
public sealed class WayHint : Component, IScreenComponent
{
    /// <summary>Where the hint is written; left out, the text on this same object.</summary>
    [Authored(Own = true)] private TextUniversal _text = null!;

    /// <summary>
    /// The text of how much money the player still lacks for the journey to the next level: {0} is the amount.
    /// </summary>
    [Authored(Text = true)] private string _missingFormat = "{0}";

    [Authored(Text = true)] private string _readyText = "";

    public ICanvasVisual VisualRoot { get; set; } = null!;

    public void Show()
    {
        if (VisualRoot.ShowData is not LevelScreenShowInfo { Level: { } level }) return;
        this.Follow(level.GoNextLocationPrice, Write);
        this.HearBalance(LevelCurrencyHandler.Instance, Write);

        void Write()
        {
            var missing = level.GoNextLocationPrice.Value - LevelCurrencyHandler.Instance.Balance;
            if (missing > 0) _text.SetText(_missingFormat, StringUtils.PriceToString(missing));
            else _text.SetText(_readyText, true);
        }
    }
}
