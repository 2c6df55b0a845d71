using Farmstead.Core;
using Farmstead.Life;
using Farmstead.Ui;

namespace Farmstead.Offers;

/// <summary>A text that tells when a list of offers will have its next one.</summary>
public sealed class NextOfferText : Component, IScreenComponent
{
    [Authored] private OffersListContainer _offers = null!;

    [Authored] private TextUniversal _text = null!;

    /// <summary>The text that announces the next offer: {0} is the time until then.</summary>
    [Authored(Text = true)] private string _format = "{0}";

    /// <summary>Takes the place of the countdown once the next offer of the list has come.</summary>
    [Authored(Text = true)] private string _passed = "";

    [Authored] private TimeVisualizeInfo _time = new();

    public ICanvasVisual VisualRoot { get; set; } = null!;

    public void Show()
    {
        this.EverySecond(Refresh);
        Refresh();
    }

    private void Refresh()
    {
        var left = _offers.Container.TimeToNext;
        if (left > TimeSpan.Zero) _text.SetTime(_format, left, _time);
        else _text.SetText(_passed, true);
    }
}
