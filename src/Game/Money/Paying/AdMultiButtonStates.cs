using Farmstead.Core;
using Farmstead.Life;
using Farmstead.Offers;
using Farmstead.Outside;
using Farmstead.Ui;

namespace Farmstead.Money;

/// <summary>Lets a button cost an advert.</summary>
public sealed class AdMultiButtonStateComponent : MultiButtonStateComponent
{
    /// <summary>On while there is an advert to watch.</summary>
    [Authored] private SwitchableUiElementBase? _adAvailableSwitcher;

    /// <summary>The words on the button. While there is no advert, they say when the next one comes.</summary>
    [Authored] private TextUniversal? _adText;

    /// <summary>What the button says while there is an advert.</summary>
    [Authored(Text = true, Optional = true)] private string _adWords = "";

    [Authored] private TimeVisualizeInfo _timeVisualize = new();

    public override string AnalyticsPrefix => AnalyticsKeys.PurchaseType.Ad;

    private static ChangeableValue<bool> IsAvailable => AdvertisementManager.Instance.IsVideoAdAvailable;

    protected override void ActivateImpl()
    {
        this.Follow(IsAvailable, OnAvailableChanged);
        this.EverySecond(WriteWait);
        // What takes the advert's place on the button can be had.
        this.AtEnd(() => OnAvailableChanged(true));
    }

    protected override void ButtonClickedImpl()
    {
        Main.StartProcess();
        AdvertisementManager.Instance.ShowVideo(
            isWatched => Main.InvokeFullCallback(isWatched, AnalyticsPrefix), Main.ChangeInfo.ComplexPlacement);
    }

    private void OnAvailableChanged(bool isAvailable)
    {
        _adAvailableSwitcher?.SwitchActivity(isAvailable);
        if (isAvailable) _adText?.SetText(_adWords, true);
        else WriteWait();
    }

    private void WriteWait()
    {
        if (!IsAvailable.Value && AdvertisementManager.Instance.CurrentAdvertisement.TimeToVideo is { } wait)
            _adText?.SetTime(wait, _timeVisualize);
    }
}

/// <summary>
/// Lets a button cost a ticket instead of an advert: the ticket takes the advert's place while the player has enough.
/// </summary>
public sealed class AdSkipMultiButtonStateComponent : MultiButtonStateComponent
{
    [Authored] private Image? _adSkipIcon;
    [Authored] private TextUniversal? _adSkipText;

    /// <summary>The text of the button that takes a ticket for an advert: {0} is the number of tickets.</summary>
    [Authored] private string _adSkipTextFormat = "{0}";

    /// <summary>Names which picture of the ticket that replaces an advert the button shows.</summary>
    [Authored] private string _rewardTag = "";

    [Authored] private double _adSkipValue = 1;

    /// <summary>
    /// The ticket of a button beside this one that sells the same: one of both takes tickets, and the other one adverts, so that
    /// the player has the choice.
    /// </summary>
    [Authored] private AdSkipMultiButtonStateComponent? _beside;

    private MultiButtonStateComponent? _adState;
    private bool _isPaying;

    public override string AnalyticsPrefix => "adskip";

    /// <summary>
    /// Whether the button takes a ticket as long as there are enough. The first one is not spent before the player knows what it is.
    /// </summary>
    public bool TakesTickets => _beside is not null ? !_beside.TakesTickets
        : Tickets.StateValue && !NewMoneyTeller.Instance.IsUnexplained(Tickets.CurrencyData.DefaultReward);

    private static AdSkipHandler Tickets => AdSkipHandler.Instance;

    public void SetSkipAdValue(double value)
    {
        _adSkipValue = value;
        RefreshText();
        if (_adState is not null) RefreshState();
    }

    protected override void CreateImpl()
    {
        _adState = Main.Components.OfType<AdMultiButtonStateComponent>().FirstOrDefault();
        if (_adSkipIcon is not null) _adSkipIcon.Sprite = Tickets.CurrencyData.DefaultReward?.UiInfo(_rewardTag).Sprite;
        RefreshText();
    }

    protected override void InitializeImpl()
    {
        if (_adState is null) return;
        Tickets.OnUpdateBalanceEvent += RefreshState;
        Main.OnStateChangedEvent += RefreshState;
        RefreshState();
    }

    protected override void DisposeImpl()
    {
        Tickets.OnUpdateBalanceEvent -= RefreshState;
        Main.OnStateChangedEvent -= RefreshState;
    }

    protected override void ButtonClickedImpl()
    {
        Main.StartProcess();
        _isPaying = true;
        Tickets.TrySpendValue(new SpendInfo(OnPaid, _adSkipValue, Main.ChangeInfo));
    }

    private void OnPaid(bool isPaid)
    {
        Main.InvokeFullCallback(isPaid, AnalyticsPrefix);
        _isPaying = false;
        RefreshState();
    }

    /// <summary>
    /// Chooses between the ticket and the advert. What the last ticket buys is still paid by the ticket: the advert comes back
    /// after that.
    /// </summary>
    private void RefreshState()
    {
        if (_isPaying) return;
        var hasTickets = TakesTickets && Tickets.Balance >= _adSkipValue;
        if (Main.CurrentState == this && !hasTickets) Main.SetSpecificState(_adState);
        else if (_adState is not null && Main.CurrentState == _adState && hasTickets) Main.SetSpecificState(this);
    }

    private void RefreshText() => _adSkipText?.SetText(_adSkipTextFormat, StringUtils.BigNumberToString(_adSkipValue));
}
