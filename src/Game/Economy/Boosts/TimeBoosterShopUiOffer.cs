using System.Globalization;
using Farmstead.Core;
using Farmstead.Money;
using Farmstead.Offers;
using Farmstead.Ui;

namespace Farmstead.Economy;

/// <summary>Sells a boost that runs for a time, and shows for how long it still runs.</summary>
public sealed class TimeBoosterShopUiOffer : Component, IScreenComponent, IShopUiElement
{
    public const string TimeBoosterKey = "time_booster";

    [Authored] private SimpleTimeBoosterConfig _config = null!;

    /// <summary>On while the boost runs.</summary>
    [Authored] private SwitchableUiElementBase? _activeSwitcher;

    [Authored] private TextUniversal? _timerText;
    [Authored] private TimeVisualizeInfo _timerVisualizeInfo = new();
    [Authored] private MultiStateUiController _spendButton = null!;

    /// <summary>Says how many times as much guests pay.</summary>
    [Authored] private TextUniversal _valueText = null!;

    [Authored] private string _valueTextFormat = "x{0}";

    /// <summary>A headline that names the boost's factor as well, where there is room for one.</summary>
    [Authored] private TextUniversal? _valueHeaderText;

    /// <summary>The headline of the boost's offer: {0} is its factor.</summary>
    [Authored(Text = true)] private string _valueHeaderFormat = "x{0}";

    /// <summary>Says how long one purchase of the boost lasts.</summary>
    [Authored] private TextUniversal _durationText = null!;

    private SimpleTimeBoosterController _timeBoosterController = null!;

    /// <summary>
    /// A boost's offer in the shop appears and goes after its button, since the button forgets its prices when it is hidden.
    /// </summary>
    public float Order => 1;

    public ICanvasVisual VisualRoot { get; set; } = null!;

    public string Id => _config.AnalyticsName;

    public string Category => TimeBoosterKey;

    public string PurchaseType => _spendButton.AnalyticsPrefix;

    public void Create()
    {
        _timeBoosterController = (SimpleTimeBoosterController)_config.Controller!;
        var value = MathF.Round(_config.Value).ToString("0", CultureInfo.InvariantCulture);
        _valueText.SetText(_valueTextFormat, value);
        _valueHeaderText?.SetText(_valueHeaderFormat, value);
        _durationText.SetTime(_config.Duration.Time, _timerVisualizeInfo);
    }

    public void Show()
    {
        _spendButton.PurposeExt = Id;
        _spendButton.SpendImpl!.SetSpendInfo(_config.SpendInfo, true);
        this.Hear(_spendButton, Purchase);
        this.Follow(_timeBoosterController.IsActive, isActive => _activeSwitcher?.SwitchActivity(isActive));
        this.Follow(_timeBoosterController.TimeLeft, left => _timerText?.SetTime(left, _timerVisualizeInfo));
    }

    private void Purchase()
    {
        _timeBoosterController.PurchaseSimple();
        ShopManager.Instance.SendPurchase(this);
    }
}
