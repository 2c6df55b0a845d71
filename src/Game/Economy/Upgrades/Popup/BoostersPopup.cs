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

/// <summary>
/// Sells the level's upgrades. What is bought says what it brings and keeps its place until the window closes: so no press meets
/// another upgrade than the one that was seen there.
/// </summary>
public sealed class BoostersPopup : PopupBase
{
    /// <summary>The template of an upgrade's row in the list.</summary>
    [Authored] private UpgradeElementView _elementView = null!;

    /// <summary>The template of an answer to the question of the place.</summary>
    [Authored] private UpgradeElementView _answerView = null!;

    /// <summary>The template of the row that shows a bargain.</summary>
    [Authored] private UpgradeElementView _specialPrefab = null!;

    /// <summary>Says by how much all upgrades are cheaper, and thanks to what.</summary>
    [Authored] private LevelProfitView _sale = null!;

    [Authored] private CustomResizableRect? _contentSize;

    /// <summary>Holds the rows of the upgrades, below the question.</summary>
    [Authored] private SceneObject _rows = null!;

    /// <summary>On while the place asks something.</summary>
    [Authored] private SwitchableUiElementBase _questionSwitcher = null!;

    [Authored] private TextUniversal _questionText = null!;

    /// <summary>Says that one answer comes first, or that it is given.</summary>
    [Authored] private TextUniversal _questionNote = null!;

    /// <summary>Holds the answers to the question, side by side.</summary>
    [Authored] private SceneObject _answersRoot = null!;

    [Authored] public CustomScrollRect Scroll { get; private set; } = null!;

    /// <summary>On while there are upgrades to buy.</summary>
    [Authored] private SwitchableUiElementBase? _contentSwitcher;

    /// <summary>The object below which the window of upgrades puts the row with the bargain.</summary>
    [Authored] private SceneObject _specialRoot = null!;

    private readonly List<UpgradeElementView> _elements = [];

    /// <summary>Rows of upgrades that are no longer for sale, but still seen: what was bought, and all that fade away with the window.</summary>
    private readonly List<UpgradeElementView> _leaving = [];

    private LevelBoostersController? _upgradesController;
    private UpgradeElementView? _special;

    /// <summary>The upgrades that stand below the question.</summary>
    private IReadOnlyList<LevelBoosterInfo> _answers = [];

    public IReadOnlyList<UpgradeElementView> Elements => _elements;

    protected override void ShowImpl()
    {
        if (ShowData is not BoostersPopupShowInfo info) return;
        _upgradesController = info.BoostersController;
        _sale.ShowFor(this, ProfitService.Instance.AllUpgradesSaleMult);
        Ask();
        // The order goes by price, so that only purchases and new stations change it.
        foreach (var booster in _upgradesController.BoosterInfos.Where(static info => !info.IsPurchased.Value)
            .OrderBy(static info => (info.MissingStation.Value is not null, info.ResultPrice.Value))) AddElement(booster);
        var special = _upgradesController.SpecialController;
        special.CurrentSpecialUpgrade.OnOldValueRemovedEvent += RemoveSpecial;
        AddSpecial(special.CurrentSpecialUpgrade.Value);
        this.Hear(special.CurrentSpecialUpgrade, ReplaceSpecial);
        this.Hear(special.CurrentStateInfo, SetupSpecial);
        Refresh();
        DelayManager.Instance.ExecuteInOneFrame(Scroll.StopMovement);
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

    private void Ask()
    {
        _answers = _upgradesController!.OpenAnswers;
        _questionSwitcher.SwitchActivity(_answers.Count > 0);
        if (_answers.Count == 0) return;
        _questionText.SetText(_upgradesController.NextQuestion!.Text, true);
        _questionNote.SetText("upgrades_question_after", true);
    }

    /// <summary>Puts the upgrade at the end of the list, or below the question that it answers.</summary>
    private void AddElement(LevelBoosterInfo booster)
    {
        var isAnswer = _answers.Contains(booster);
        var element = PoolUtils.GetFromPool(isAnswer ? _answerView : _elementView, isAnswer ? _answersRoot : _rows);
        element.Initialize(booster, this);
        if (isAnswer) element.Weigh();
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
            element.ShowBought();
            _leaving.Add(element);
            RemoveElement(element);
        }
        if (_answers.Contains(booster)) _questionNote.SetText("upgrades_question_answered", true);
        Refresh();
    }

    private void Refresh()
    {
        var isAsked = _answers.All(static answer => !answer.IsPurchased.Value);
        foreach (var element in _elements)
            if (!isAsked || !_answers.Contains(element.Info!)) element.Promise();
        _special?.Promise();
        _contentSwitcher?.SwitchActivity(_elements.Count + _leaving.Count > 0);
        _contentSize?.ForceRefresh();
    }

    private void AddSpecial(LevelBoosterInfo? booster)
    {
        if (booster is null) return;
        _upgradesController!.SpecialController.CanRefreshSpecial.Value = false;
        _special = PoolUtils.GetFromPool(_specialPrefab, _specialRoot);
        _special.Initialize(booster, this);
        _special.Promise();
        _special.OnPurchase += OnSpecialPurchase;
        SetupSpecial(_upgradesController.SpecialController.CurrentStateInfo.Value);
        _contentSize?.ForceRefresh();
    }

    /// <summary>A bargain that comes later lies where another row was: a press right then was still meant for that.</summary>
    private void ReplaceSpecial(LevelBoosterInfo? booster)
    {
        AddSpecial(booster);
        _special?.Object.RestFor(0.5f);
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
