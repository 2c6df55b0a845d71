using Farmstead.Configs;
using Farmstead.Core;
using Farmstead.Levels;
using Farmstead.Money;
using Farmstead.Rewards;
using Farmstead.Ui;

namespace Farmstead.Cafe;

public sealed class InvestorPopupShowInfo : PopupShowInfo, IAboutPlace
{
    /// <summary>Offers that were taken since the last big reward.</summary>
    public required int AdCompleteCount { get; init; }

    public required bool IsFree { get; init; }

    public required InvestorConfig Config { get; init; }

    public required InvestorDirector Director { get; init; }

    /// <summary>Called with the answer: whether the offer was taken, where it flies from, and how it was paid.</summary>
    public required Action<bool, Vector3, ResourceChangeInfo> Callback { get; init; }

    public Area? Place => Director.CharacterImpl?.Character.Get<BoxCollider>()?.WorldBounds;
}

/// <summary>Shows the investor's offer, and the way to the big reward. Whoever closes it says later.</summary>
public sealed class InvestorPopup : PopupBase
{
    [Authored] private Image _rewardImage = null!;
    [Authored] private InvestorView _view = null!;
    [Authored] private TextUniversal _rewardText = null!;
    [Authored] private MultiStateUiController _collectButton = null!;

    /// <summary>Shows how far the player is on the way to the big reward.</summary>
    [Authored] private SceneObject _adSequenceRoot = null!;

    [Authored] private TextUniversal _adSequenceText = null!;

    /// <summary>The text about the big reward: {0} offers bring {1} of {2}.</summary>
    [Authored(Text = true)] private string _adSequenceTextFormat = "{0} {1} {2}";

    private readonly List<InvestorAdSequenceUiElement> _adSequenceElements = [];
    private InvestorPopupShowInfo? _showInfo;
    private bool _result;

    /// <summary>
    /// The big reward: the one in the present offer, if that brings it, else the one that the investor's config names.
    /// </summary>
    public CommonRewardEntity AdSequenceReward { get; private set; } = null!;

    public InvestorOffer Offer => _showInfo!.Director.Offer;

    protected override void ShowImpl()
    {
        _result = false;
        this.Hear(_collectButton, Collect);
        if (ShowData is not InvestorPopupShowInfo info) return;
        _showInfo = info;
        if (info.IsFree) _collectButton.SetSpecificState(_collectButton.FreeImpl);
        _rewardImage.Sprite = info.Config.Reward.UiInfo(null).SpriteFor(Offer.Income);
        _rewardText.SetText(Offer.SuccessRewards[InvestorOffer.RewardKeyMain].ValueText, false);
        AdSequenceReward = Offer.SuccessRewards.GetValueOrDefault(InvestorOffer.RewardKeySequence)
            ?? LocalUtils.CreateLocalReward(info.Config.AdSequenceReward);
        _adSequenceText.SetText(
            _adSequenceTextFormat, Math.Max(1, info.Config.AdSequenceLength - info.AdCompleteCount),
            AdSequenceReward.ValueText, AdSequenceReward.UiInfo(RewardUiElementTag.Investor).Name);
        for (var i = 0; i < info.Config.AdSequenceLength; i++) AddPlace(i);
        _view.Initialize(info.Director, this);
    }

    protected override void HideImpl()
    {
        if (_showInfo is not { } info) return;
        _view.Dispose();
        info.Callback(
            _result, _collectButton.Transform.Position, _result ? _collectButton.ChangeInfo : ResourceChangeInfo.EmptyCollect);
        PoolUtils.ReturnAll(_adSequenceElements, static element => element.Dispose());
        _showInfo = null;
        GameConfigsProvider.Instance.GetConfig<LocalMetaConfig>()?.ShowDefaultSequence();
    }

    private void Collect()
    {
        _result = true;
        ClosePopup();
    }

    private void AddPlace(int index)
    {
        var config = _showInfo!.Config;
        var template = index == 0 ? config.AdSequenceFirstUiElement
            : index == config.AdSequenceLength - 1 ? config.AdSequenceLastUiElement : config.AdSequenceDefaultUiElement;
        if (template is null) return;
        var element = PoolUtils.GetFromPool(template, _adSequenceRoot);
        element.Object.MoveToFront();
        element.Initialize(this, index < _showInfo.AdCompleteCount);
        _adSequenceElements.Add(element);
    }
}

/// <summary>A mark on the way to the big reward. Each mark stands for one offer that the player has to take.</summary>
public sealed class InvestorAdSequenceUiElement : Component
{
    /// <summary>The sign that the offer of this mark was taken.</summary>
    [Authored] private SwitchableUiElementBase _completeSwitcher = null!;

    [Authored] private List<InvestorAdSequenceUiElementExt> _exts = [];

    public void Initialize(InvestorPopup popup, bool isCompleted)
    {
        _completeSwitcher.SwitchActivity(isCompleted);
        foreach (var ext in _exts) ext.Initialize(popup, isCompleted);
    }

    public void Dispose()
    {
        foreach (var ext in _exts) ext.Dispose();
    }
}

/// <summary>Shows more about a place on the way to the investor's big reward.</summary>
public abstract class InvestorAdSequenceUiElementExt
{
    public virtual void Initialize(InvestorPopup popup, bool isCompleted) { }

    public virtual void Dispose() { }
}

/// <summary>Shows the big reward at its end.</summary>
public sealed class InvestorAdSequenceUiElementRewardExt : InvestorAdSequenceUiElementExt
{
    [Authored] private Image _icon = null!;
    [Authored] private TextUniversal _text = null!;

    public override void Initialize(InvestorPopup popup, bool isCompleted)
    {
        var info = popup.AdSequenceReward.UiInfo(RewardUiElementTag.Investor);
        _icon.Sprite = info.Sprite;
        if (info.Selects(RewardUiInfoSelection.TextFormat)) _text.SetText(info.TextFormat, popup.AdSequenceReward.ValueText);
        else _text.SetText(popup.AdSequenceReward.ValueText, true);
    }
}

/// <summary>Marks a reward that is larger than usual.</summary>
public sealed class ExtraAdSequenceUiElementExt : InvestorAdSequenceUiElementExt
{
    [Authored] private SceneObject _marker = null!;

    public override void Initialize(InvestorPopup popup, bool isCompleted) =>
        _marker.Active = popup.Offer is { IsLastSequence: true, HasExtraGems: true };
}
