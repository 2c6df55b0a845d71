using Farmstead.Core;
using Farmstead.Money;
using Farmstead.Rewards;
using Farmstead.Ui;

namespace Farmstead.Economy;

/// <summary>Lets a player who was away for long choose one of two small gifts, which comes with the reward.</summary>
public sealed class GiftChoiceOfflinePopupExt : OfflineRewardPopupExtBase
{
    /// <summary>Two of them are offered, others each time.</summary>
    [Authored] private List<CommonRewardEntity> _gifts = [];

    /// <summary>Whoever comes back sooner gets none.</summary>
    [Authored] private float _hours;

    /// <summary>Until all hold, there is no choice.</summary>
    [Authored] private List<CommonConditionBase> _conditions = [];

    /// <summary>For as many gifts as are offered. The first one is chosen until the player chooses.</summary>
    [Authored] private List<GiftChoiceView> _views = [];

    /// <summary>On while there is something to choose.</summary>
    [Authored] private SwitchableUiElementBase _switcher = null!;

    private OfflineRewardScreenShowInfo _info = null!;
    private GiftChoiceView? _chosen;

    public override void SetInfo(OfflineRewardScreenShowInfo info)
    {
        base.SetInfo(info);
        _info = info;
    }

    public override void Show()
    {
        base.Show();
        _chosen = null;
        var gifts = _gifts.FindAll(static gift => gift.Reward.CanCollect).GetRandomElements(_views.Count);
        var hasChoice = gifts.Count == _views.Count && _info.Absence.TotalHours >= _hours
            && CommonConditionsUtils.IsConditionsSuccess(_conditions);
        _switcher.SwitchActivity(hasChoice);
        if (!hasChoice) return;
        foreach (var (view, gift) in _views.Zip(gifts))
        {
            view.Show(gift);
            this.Hear(view.Button, () => Choose(view));
        }
        Choose(_views[0]);
        _info.Popup!.OnCollected += Give;
    }

    private void Choose(GiftChoiceView chosen)
    {
        _chosen = chosen;
        foreach (var view in _views) view.SwitchChosen(view == chosen);
    }

    private void Give() => new CommonRewardEntity(_chosen!.Gift).TryPlayAnimation(
        new RewardAnimationInfo(RewardCollectType.Immediate, new ResourceChangeInfo(_info.Popup!.Placement, "chosen", "free")),
        new CurrencyAnimationSpawnInfo(_chosen.Transform.Position, null));
}

/// <summary>One of the gifts.</summary>
public sealed class GiftChoiceView : Component
{
    [Authored] private Image _picture = null!;
    [Authored] private TextUniversal _nameText = null!;
    [Authored] private TextUniversal _amountText = null!;

    /// <summary>On while it is the chosen one.</summary>
    [Authored] private SwitchableUiElementBase _chosenSwitcher = null!;

    /// <summary>Chooses it.</summary>
    [Authored] public Button Button { get; private set; } = null!;

    public CommonRewardEntity Gift { get; private set; } = null!;

    public void Show(CommonRewardEntity gift)
    {
        Gift = gift;
        _picture.Sprite = gift.UiInfo(null).Sprite;
        _nameText.SetText(gift.Reward.Name, true);
        _amountText.SetText(gift.ValueText, false);
    }

    public void SwitchChosen(bool isChosen) => _chosenSwitcher.SwitchActivity(isChosen);
}
