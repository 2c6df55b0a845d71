using Farmstead.Configs;
using Farmstead.Core;
using Farmstead.Levels;
using Farmstead.Money;
using Farmstead.Services;
using Farmstead.Ui;

namespace Farmstead.Economy;

public sealed class BoostersPopupShowInfo : PopupShowInfo
{
    /// <summary>The controller of the upgrades that the popup sells.</summary>
    public required LevelBoostersController BoostersController { get; init; }
}

public sealed class BoostersPopupHideInfo : ScreenBaseHideInfo
{
    /// <summary>Whether the player may be shown an offer after the popup with the upgrades.</summary>
    public bool IsShowOffer { get; init; } = true;
}

/// <summary>Sells the level's upgrades. What is bought leaves the list.</summary>
public sealed class BoostersPopup : PopupBase
{
    /// <summary>The template of an upgrade's row in the list.</summary>
    [Authored] private UpgradeElementView _elementView = null!;

    /// <summary>The template of the row that shows a bargain.</summary>
    [Authored] private UpgradeElementView _specialPrefab = null!;

    /// <summary>Says by how much all upgrades are cheaper, and thanks to what.</summary>
    [Authored] private LevelProfitView _sale = null!;

    [Authored] private CustomResizableRect? _contentSize;

    [Authored] public CustomScrollRect Scroll { get; private set; } = null!;

    /// <summary>On while there are upgrades to buy.</summary>
    [Authored] private SwitchableUiElementBase? _contentSwitcher;

    /// <summary>The object below which the window of upgrades puts the row with the bargain.</summary>
    [Authored] private SceneObject _specialRoot = null!;

    private readonly List<UpgradeElementView> _elements = [];

    /// <summary>
    /// Rows of upgrades that are no longer for sale, but still seen: one that was just bought, and all that fade away with the
    /// window.
    /// </summary>
    private readonly List<UpgradeElementView> _leaving = [];

    private LevelBoostersController? _upgradesController;
    private UpgradeElementView? _special;

    public IReadOnlyList<UpgradeElementView> Elements => _elements;

    protected override void ShowImpl()
    {
        if (ShowData is not BoostersPopupShowInfo info) return;
        _upgradesController = info.BoostersController;
        _sale.ShowFor(this, ProfitService.Instance.AllUpgradesSaleMult);
        foreach (var booster in _upgradesController.BoosterInfos.Where(static info => !info.IsPurchased.Value)
            .OrderBy(static info => info.ResultPrice.Value)) AddElement(booster);
        var special = _upgradesController.SpecialController;
        special.CurrentSpecialUpgrade.OnOldValueRemovedEvent += RemoveSpecial;
        this.Hear(special.CurrentStateInfo, SetupSpecial);
        Refresh();
        DelayManager.Instance.ExecuteInOneFrame(Scroll.StopMovement);
    }

    /// <summary>The bargain among the upgrades comes when the window is open.</summary>
    protected override void InvokeShowCallback()
    {
        if (_upgradesController is { } upgrades) this.Follow(upgrades.SpecialController.CurrentSpecialUpgrade, AddSpecial);
    }

    protected override void HideImpl()
    {
        _leaving.AddRange(_elements);
        if (_special is not null) _leaving.Add(_special);
        while (_elements.Count > 0) RemoveElement(_elements[^1]);
        Leave();
        if (HideData is not BoostersPopupHideInfo { IsShowOffer: false })
            GameConfigsProvider.Instance.GetConfig<LocalMetaConfig>()?.ShowDefaultSequence();
    }

    protected override void HideFinishImpl() => PoolUtils.ReturnAll(_leaving);

    /// <summary>How wide the window of upgrades is in a wide game window depends on whether anything is left to buy.</summary>
    protected override void OnFormChanged()
    {
        if (_upgradesController is not null) Refresh();
    }

    private void Leave()
    {
        if (_upgradesController is null) return;
        var special = _upgradesController.SpecialController;
        special.CurrentSpecialUpgrade.OnOldValueRemovedEvent -= RemoveSpecial;
        RemoveSpecial();
        special.CanRefreshSpecial.Value = true;
        _upgradesController = null;
    }

    private void AddElement(LevelBoosterInfo booster)
    {
        var element = PoolUtils.GetFromPool(_elementView, Scroll.Content!.Object);
        element.Initialize(booster, this);
        element.OnPurchase += OnElementPurchase;
        booster.OnPurchasedEvent += OnBoosterPurchased;
        _elements.Add(element);
    }

    private void RemoveElement(UpgradeElementView element)
    {
        element.Info!.OnPurchasedEvent -= OnBoosterPurchased;
        _elements.Remove(element);
        Return(element);
    }

    private void OnElementPurchase(UpgradeElementView element) =>
        _upgradesController!.Purchase(element.Info!, element.ChangeInfo);

    private void OnBoosterPurchased(LevelBoosterInfo booster)
    {
        if (_elements.Find(element => element.Info == booster) is { } element)
        {
            _leaving.Add(element);
            RemoveElement(element);
            element.ShowBought(() => Forget(element));
        }
        Refresh();
    }

    private void Forget(UpgradeElementView element)
    {
        if (!_leaving.Remove(element)) return;
        PoolUtils.ReturnObject(element);
        Refresh();
    }

    private void Refresh()
    {
        _contentSwitcher?.SwitchActivity(_elements.Count + _leaving.Count > 0);
        _contentSize?.ForceRefresh();
    }

    private void AddSpecial(LevelBoosterInfo? booster)
    {
        if (booster is null) return;
        _upgradesController!.SpecialController.CanRefreshSpecial.Value = false;
        _special = PoolUtils.GetFromPool(_specialPrefab, _specialRoot);
        _special.Initialize(booster, this);
        _special.OnPurchase += OnSpecialPurchase;
        SetupSpecial(_upgradesController.SpecialController.CurrentStateInfo.Value);
        _contentSize?.ForceRefresh();
    }

    private void SetupSpecial(MultiButtonStateInfo? state)
    {
        if (state is not null) _special?.SetupSpend(state);
    }

    /// <summary>
    /// The next bargain takes the place of the one that was just bought, and may cost what an advert has just paid.
    /// </summary>
    private void OnSpecialPurchase(UpgradeElementView element)
    {
        _upgradesController!.SpecialController.ActivateSpecial(element.ChangeInfo);
        _special?.MultiButton.Object.RestAfterPresent();
    }

    private void RemoveSpecial()
    {
        if (_special is not { } special) return;
        _special = null;
        Return(special);
        _contentSize?.ForceRefresh();
    }

    private void Return(UpgradeElementView element)
    {
        element.Dispose();
        if (!_leaving.Contains(element)) PoolUtils.ReturnObject(element);
    }
}
