using System.Diagnostics.CodeAnalysis;
using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.Money;

/// <summary>Lets a button cost a price.</summary>
public sealed class SpendMultiButtonStateComponent : MultiButtonStateComponent
{
    /// <summary>The button's own vote on <see cref="CanSpend"/>.</summary>
    public const string SpendKey = "spend";

    [Authored] private TextUniversal? _spendText;
    [Authored] private Image? _spendImage;

    /// <summary>On while the price can be paid.</summary>
    [Authored] private SwitchableUiElementBase? _canSpendSwitchable;

    /// <summary>What the price is paid with, unless the code that shows the button names something else.</summary>
    [Authored] public SpendSettingsBase? SpendSettings { get; private set; }

    [Authored] private List<SpendButtonExt> _exts = [];

    /// <summary>Names which picture of the currency is shown.</summary>
    [Authored] private string _infoTag = "";

    /// <summary>Whether a free look takes over when the price is 0.</summary>
    [Authored] private bool _shouldControlFreeImpl = true;

    /// <summary>Ends when another currency pays.</summary>
    private readonly FollowPhase _payer = new();

    private string _spendEventKey = SpendKey;
    private bool _hasPrice;

    /// <summary>Whether a free look has taken over, because nothing had to be paid.</summary>
    private bool _gaveWay;

    /// <summary>Raised when paying may have become possible, or impossible.</summary>
    public event Action? OnStateRefreshed;

    public override string AnalyticsPrefix => SpendSettings?.Implementation.AnalyticsPurchaseType ?? "";

    public double SpendValue { get; private set; }

    /// <summary>Votes on whether the button can be pressed. Owners may add theirs.</summary>
    public AndBoolValuesList CanSpend { get; } = new();

    public string PriceText => SpendSettings?.GetText(SpendValue) ?? "";

    public T? GetExt<T>() where T : class => _exts.GetTElement<T>();

    public bool TryGetExt<T>([NotNullWhen(true)] out T? ext) where T : class => _exts.TryGetTElement(out ext);

    /// <param name="withStateApply">Whether the button also changes to its look with the price from now on.</param>
    public void SetSpendValue(double value, bool withStateApply)
    {
        (SpendValue, _hasPrice) = (value, true);
        foreach (var ext in _exts) ext.SetSpendValue(value);
        Refresh();
        if (withStateApply || (_gaveWay && value > 0 && Main.CurrentState == Main.FreeImpl)) Main.SetSpecificState(this);
    }

    public void SetSpendSettings(SpendSettingsBase settings, bool withStateApply)
    {
        _payer.StopFollowing();
        SpendSettings = settings;
        if (_spendImage is not null && settings.Sprite(_infoTag) is { } sprite) _spendImage.Sprite = sprite;
        if (IsActive) _payer.Hear(settings.Implementation, Refresh);
        Refresh();
        if (withStateApply) Main.SetSpecificState(this);
    }

    public void SetSpendInfo(CommonSpendInfo spendInfo, bool withStateApply)
    {
        if (spendInfo.Settings is { } settings) SetSpendSettings(settings, false);
        if (_spendImage is not null) _spendImage.Sprite = spendInfo.Picture(_infoTag) ?? SpendSettings?.Sprite(_infoTag);
        SetSpendValue(spendInfo.Value, withStateApply);
    }

    public void Refresh()
    {
        if (!IsActive) return;
        if (SpendSettings is null)
        {
            CanSpend.SetValue(SpendKey, false);
            return;
        }
        _spendText?.SetText(PriceText, true);
        CanSpend.SetValue(SpendKey, SpendSettings.CanSpendValue(SpendValue));
        if (!_shouldControlFreeImpl || !_hasPrice || !MathUtils.IsEquals(SpendValue, 0) || Main.FreeImpl is not { } free) return;
        Main.SetSpecificState(free);
        _gaveWay = true;
    }

    protected override void CreateImpl()
    {
        foreach (var ext in _exts) ext.Create(this);
    }

    protected override void ActivateImpl()
    {
        _gaveWay = false;
        this.Hear(CanSpend, RefreshSwitcher);
        _payer.Hear(SpendSettings?.Implementation, Refresh);
        foreach (var ext in _exts) ext.Initialize();
        Refresh();
    }

    protected override void DeactivateImpl()
    {
        _payer.StopFollowing();
        foreach (var ext in _exts) ext.Dispose();
    }

    protected override void ButtonClickedImpl()
    {
        if (SpendSettings?.Implementation is PremiumMoneyHandler gems)
        {
            if (gems.IsInRow)
            {
                Main.Object.RestInRow();
                return;
            }
            // A hasty press takes nothing: where the price asks first, it asks anew.
            if (gems.IsResting)
            {
                if (!TryGetExt<AskFirstSpendButtonExt>(out var question)) return;
                question.Forget();
            }
        }
        if (!CanSpend.Result)
        {
            _spendEventKey = CanSpend.FailKey;
            Answer(false);
            return;
        }
        if (_exts.Exists(static ext => !ext.IsMeant())) return;
        Main.StartProcess();
        _spendEventKey = SpendKey;
        SpendSettings!.TrySpendValue(new SpendInfo(Answer, SpendValue, Main.ChangeInfo));
    }

    private void Answer(bool isPaid)
    {
        // Whoever is told of the payment may set the button's next price.
        var price = SpendValue;
        Main.InvokePreCallback(isPaid, _spendEventKey);
        Refresh();
        Main.InvokeCallback(isPaid);
        if (isPaid) return;
        var hold = Get<HoldButtonComponent>();
        hold?.Release();
        // A player who holds the button until the money has gone needs no explanation of what is missing.
        if (hold is { HasClicked: true }) return;
        foreach (var ext in _exts) ext.FailSpend(price);
    }

    private void RefreshSwitcher()
    {
        _canSpendSwitchable?.SwitchActivity(CanSpend.Result);
        OnStateRefreshed?.Invoke();
    }
}
