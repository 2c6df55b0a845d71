using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.Money;

/// <summary>A plain button that pays one price, and tells how it went.</summary>
public sealed class SpendButton : ButtonBase
{
    /// <summary>The name under which the button itself says whether its price can be paid, beside what others say.</summary>
    public const string SpendKey = "spend";

    /// <summary>What the button's price is paid for, for the statistics.</summary>
    [Authored] private string _analyticsPurpose = "";

    [Authored] private TextUniversal _spendText = null!;

    /// <summary>On while the price can be paid.</summary>
    [Authored] private SwitchableUiElementBase? _switchable;

    [Authored] private SpendSettingsBase? _spendSettings;
    [Authored] private Image? _spendImage;

    /// <summary>Names which picture of the currency the button shows.</summary>
    [Authored] private string _infoTag = "";

    /// <summary>Extensions of a button with a price that need to know nothing but that price.</summary>
    [Authored] private List<SpendButtonExt> _exts = [];

    /// <summary>Ends when another currency pays.</summary>
    private readonly FollowPhase _payer = new();

    private double? _ownerPrice;
    private bool _isShown;

    /// <summary>Raised when the price is paid, and the button still shows the old one.</summary>
    public event Action? OnPreSuccess;

    public event Action? OnSuccess;

    /// <summary>
    /// Decides by votes whether the button looks as if its price could be paid. Whoever uses the button may add a vote.
    /// </summary>
    public AndBoolValuesList CanSpend { get; } = new();

    /// <summary>The button's price: what an owner has asked for since the button is shown, or else the price's own.</summary>
    public double SpendValue => _ownerPrice ?? _spendSettings?.SpendValue ?? 0;

    /// <summary>Tells the statistics how the things were paid that the player gets for pressing the button.</summary>
    public ResourceChangeInfo CollectInfo =>
        new(VisualRoot.FindPlacement(), _analyticsPurpose, _spendSettings?.Implementation.AnalyticsPurchaseType ?? "");

    public override void Show()
    {
        base.Show();
        _isShown = true;
        this.Follow(CanSpend, () => _switchable?.SwitchActivity(CanSpend.Result));
        _payer.Hear(_spendSettings?.Implementation, Refresh);
        Refresh();
        foreach (var ext in _exts) ext.Initialize();
    }

    public override void Hide()
    {
        foreach (var ext in _exts) ext.Dispose();
        _payer.StopFollowing();
        (_isShown, _ownerPrice) = (false, null);
        base.Hide();
    }

    public void SetSpendValue(double value)
    {
        _ownerPrice = value;
        Refresh();
    }

    public void SetSpendSettings(SpendSettingsBase settings)
    {
        _payer.StopFollowing();
        _spendSettings = settings;
        if (!_isShown) return;
        _payer.Hear(settings.Implementation, Refresh);
        Refresh();
    }

    public void SetSpendInfo(CommonSpendInfo info)
    {
        if (info.Settings is { } settings) SetSpendSettings(settings);
        if (info.Picture(_infoTag) is { } picture) _spendImage?.Sprite = picture;
        SetSpendValue(info.Value);
    }

    /// <summary>
    /// Pays the button's price, if the player can, even where a vote makes the button look as if they could not.
    /// </summary>
    public void TrySpend(Action<bool> callback) =>
        _spendSettings?.TrySpendValue(new SpendInfo(callback, SpendValue, CollectInfo));

    public void Refresh()
    {
        foreach (var ext in _exts) ext.SetSpendValue(SpendValue);
        if (_spendSettings is not null) _spendText.SetText(_spendSettings.GetText(SpendValue), true);
        CanSpend.SetValue(SpendKey, _spendSettings?.CanSpendValue(SpendValue) == true);
    }

    protected override void Click()
    {
        TrySpend(isPaid =>
        {
            if (!isPaid)
            {
                foreach (var ext in _exts) ext.FailSpend(SpendValue);
                return;
            }
            OnPreSuccess?.Invoke();
            Refresh();
            OnSuccess?.Invoke();
        });
    }
}
