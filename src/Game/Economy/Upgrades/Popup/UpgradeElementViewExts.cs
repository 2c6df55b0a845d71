using Farmstead.Core;
using Farmstead.Life;
using Farmstead.Money;
using Farmstead.Ui;

namespace Farmstead.Economy;

/// <summary>What the row of an upgrade shows beyond the upgrade's name and picture.</summary>
public abstract class UpgradeElementViewExt : OwnedPart<UpgradeElementView>
{
    public UpgradeElementView UpgradeView => Owner;

    /// <summary>The upgrade that the row shows; only there while the row is initialised.</summary>
    protected LevelBoosterInfo Info => UpgradeView.Info!;
}

/// <summary>Shows a number about the upgrade in this row of the list, such as the discount on it.</summary>
public abstract class ProfitUpgradeViewExt : UpgradeElementViewExt
{
    [Authored] private LevelProfitView _profit = null!;

    protected abstract LevelProfitImpl Profit { get; }

    protected override void InitializeImpl() => _profit.ShowFor(this, Profit);
}

/// <summary>Shows the discount on all upgrades.</summary>
public sealed class SaleProfitUpgradeViewExt : ProfitUpgradeViewExt
{
    protected override LevelProfitImpl Profit => Info.SaleProfit;
}

/// <summary>Lets the button of an upgrade's row ask for the price.</summary>
public sealed class ResultValueUpgradeViewExt : UpgradeElementViewExt
{
    protected override void InitializeImpl() => this.Follow(Info.ResultPrice, Refresh);

    private void Refresh() => UpgradeView.SetupSpend(Info.SpendInfo);
}

/// <summary>Writes the price of an upgrade before a discount, where it reads differently from what the player pays.</summary>
public sealed class SourceValueUpgradeViewExt : UpgradeElementViewExt
{
    [Authored] private TextUniversal _sourceText = null!;

    /// <summary>Holds the upgrade's price without the discount, and strikes it out.</summary>
    [Authored] private SceneObject _sourcePrice = null!;

    protected override void InitializeImpl()
    {
        this.Follow(Info.SourcePrice, Refresh);
        this.Hear(Info.ResultPrice, Refresh);
    }

    private void Refresh()
    {
        var payment = Info.SpendInfo.SpendInfo.Settings;
        var before = payment?.GetText(Info.SourcePrice.Value) ?? "";
        _sourceText.SetText(before, false);
        _sourcePrice.Active = before != payment?.GetText(Info.ResultPrice.Value);
    }
}

/// <summary>Says in place of the price which station has to be built first.</summary>
public sealed class MissingStationUpgradeViewExt : UpgradeElementViewExt
{
    [Authored] private TextUniversal _words = null!;

    /// <summary>On while the station of the upgrade is missing.</summary>
    [Authored] private SwitchableUiElementBase _switchable = null!;

    protected override void InitializeImpl() => this.Follow(Info.MissingStation, Refresh);

    private void Refresh(StationContainer? missing)
    {
        _switchable.SwitchActivity(missing is not null);
        if (missing is not null) _words.SetText("quest_build_first", missing.StationConfig.Name);
    }
}

/// <summary>Shows whoever the upgrade brings, in place of its picture.</summary>
public sealed class PersonUpgradeViewExt : UpgradeElementViewExt
{
    [Authored] private Skeleton _person = null!;

    /// <summary>On where the upgrade brings a person.</summary>
    [Authored] private SwitchableUiElementBase _switchable = null!;

    protected override void InitializeImpl()
    {
        var skin = (Info.Config.UpgradeImpl as AddEmployeeUpgradeImpl)?.FindSkin(Info);
        if (skin is not null) _person.SetSkin(skin);
        _switchable.SwitchActivity(skin is not null);
    }
}

/// <summary>
/// Writes how many adverts can still pay for upgrades, or how many tickets the player has where a ticket takes an advert's place.
/// </summary>
public sealed class SpecialUpgradeViewExt : UpgradeElementViewExt
{
    /// <summary>The text of an upgrade for adverts: {0} adverts are left of {1}.</summary>
    [Authored(Text = true)] private string _adLeftFormat = "{0}/{1}";

    /// <summary>Says on an upgrade how many tickets the player has that pay in place of adverts.</summary>
    [Authored(Text = true)] private string _ticketsFormat = "{0}";

    [Authored] private TextUniversal _adsLeftText = null!;

    /// <summary>Says when the next advert can pay for an upgrade, or that none can.</summary>
    [Authored] private TextUniversal? _noAdvertText;

    [Authored(Text = true)] private string _nextAdvertFormat = "{0}";

    [Authored(Text = true)] private string _noAdvert = "";

    [Authored] private TimeVisualizeInfo _timeVisualize = new();

    private LevelBoostersController? _upgrades;

    protected override void InitializeImpl()
    {
        _upgrades = Info.UpgradesController;
        this.Hear(_upgrades.SpecialController.AdsLeft, Refresh);
        this.HearBalance(AdSkipHandler.Instance, Refresh);
        Refresh();
        this.EverySecond(RefreshWait);
        RefreshWait();
    }

    protected override void DisposeImpl() => _upgrades = null;

    private void Refresh()
    {
        var (special, tickets) = (_upgrades!.SpecialController, AdSkipHandler.Instance);
        if (tickets.StateValue && tickets.Balance >= 1) _adsLeftText.SetText(_ticketsFormat, StringUtils.BigNumberToString(tickets.Balance));
        else _adsLeftText.SetText(_adLeftFormat, special.AdsLeft.Value, special.AdCount);
    }

    private void RefreshWait()
    {
        if (_upgrades!.SpecialController.TimeToAdvert is { } wait)
            _noAdvertText?.SetTime(_nextAdvertFormat, wait, _timeVisualize);
        else _noAdvertText?.SetText(_noAdvert, true);
    }
}
