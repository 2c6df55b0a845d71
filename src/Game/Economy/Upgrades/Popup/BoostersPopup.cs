using System.Globalization;
using Farmstead.Configs;
using Farmstead.Core;
using Farmstead.Levels;
using Farmstead.Money;
using Farmstead.Rewards;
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
    /// <summary>
    /// Seconds until the row that has come under the finger can be bought: shorter than a calm rhythm of presses.
    /// </summary>
    private const float Rest = 0.4f;

    /// <summary>The same for all others that have moved: whoever goes on to one of them may not have seen that yet.</summary>
    private const float LongRest = 0.8f;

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

    /// <summary>Holds the answers to the question, side by side.</summary>
    [Authored] private SceneObject _answersRoot = null!;

    [Authored] public CustomScrollRect Scroll { get; private set; } = null!;

    /// <summary>On while there are upgrades to buy.</summary>
    [Authored] private SwitchableUiElementBase? _contentSwitcher;

    /// <summary>Rises where an upgrade was bought, and tells by how much more guests pay.</summary>
    [Authored] private AnimatedNumberInfoUiElement _gain = null!;

    /// <summary>The object below which the window of upgrades puts the row with the bargain.</summary>
    [Authored] private SceneObject _specialRoot = null!;

    private readonly List<UpgradeElementView> _elements = [];

    /// <summary>
    /// Rows of upgrades that are no longer for sale, but still seen: one that was just bought, and all that fade away with the
    /// window.
    /// </summary>
    private readonly List<UpgradeElementView> _leaving = [];

    /// <summary>How many of the rows that were bought have faded, and only keep their place until the others have, too.</summary>
    private int _faded;

    private LevelBoostersController? _upgradesController;
    private UpgradeElementView? _special;

    /// <summary>
    /// The upgrades that stand below the question. They stay there until the window opens anew, also when one of them is bought: a
    /// press was meant for what one has just seen there.
    /// </summary>
    private IReadOnlyList<LevelBoosterInfo> _answers = [];

    public IReadOnlyList<UpgradeElementView> Elements => _elements;

    protected override void ShowImpl()
    {
        if (ShowData is not BoostersPopupShowInfo info) return;
        _upgradesController = info.BoostersController;
        _sale.ShowFor(this, ProfitService.Instance.AllUpgradesSaleMult);
        Ask();
        foreach (var booster in _upgradesController.BoosterInfos.Where(static info => !info.IsPurchased.Value)
            .OrderBy(PlaceOf)) AddElement(booster);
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

    protected override void HideFinishImpl() => Clear();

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
        if (_answers.Count > 0) _questionText.SetText(_upgradesController.NextQuestion!.Text, true);
    }

    /// <summary>Rows stand in the order of their prices, those that wait for a station last.</summary>
    private static (bool, double) PlaceOf(LevelBoosterInfo booster) => (booster.MissingStation.Value is not null, booster.ResultPrice.Value);

    private void AddElement(LevelBoosterInfo booster)
    {
        var isAnswer = _answers.Contains(booster);
        var element = PoolUtils.GetFromPool(isAnswer ? _answerView : _elementView, isAnswer ? _answersRoot : _rows);
        var next = _elements.FindIndex(
            other => other.Object.Parent == element.Object.Parent && PlaceOf(other.Info!).CompareTo(PlaceOf(booster)) > 0);
        if (next >= 0) element.Object.SiblingIndex = _elements[next].Object.SiblingIndex;
        element.Initialize(booster, this);
        element.OnPurchase += OnElementPurchase;
        booster.OnPurchasedEvent += OnBoosterPurchased;
        _elements.Insert(next >= 0 ? next : _elements.Count, element);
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
            element.ShowBought(() => CloseUp(element));
            if (booster.Gain is >= 0.03 and var gain)
                LocalUtils.PlayLocalAnimatedNumber(_gain, element.GainPoint.Position).SetText(Percent(gain));
        }
        Refresh();
    }

    /// <summary>What guests buy differs from day to day: nobody is told more than that allows.</summary>
    private static string Percent(double gain) =>
        (gain < 0.1 ? Math.Ceiling(gain * 100) : 5 * Math.Round(gain * 20)).ToString(CultureInfo.InvariantCulture);

    /// <summary>
    /// The other rows only move when nothing is being bought any more. Then they rest for a moment: a press was meant for what
    /// stood there before.
    /// </summary>
    private void CloseUp(UpgradeElementView row)
    {
        if (!_leaving.Contains(row) || ++_faded < _leaving.Count) return;
        var (list, place) = (row.Object.Parent, row.Object.SiblingIndex);
        Clear();
        foreach (var other in _elements)
            other.Object.RestFor(other.Object.Parent == list && other.Object.SiblingIndex == place ? Rest : LongRest);
        if (_answers.All(static answer => answer.IsPurchased.Value)) _questionSwitcher.SwitchActivity(false);
        Refresh();
    }

    private void Clear()
    {
        PoolUtils.ReturnAll(_leaving);
        _faded = 0;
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
