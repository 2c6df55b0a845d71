using Farmstead.Core;
using Farmstead.Levels;
using Farmstead.Money;
using Farmstead.Rewards;
using Farmstead.Saving;
using Farmstead.Services;
using Farmstead.Ui;

namespace Farmstead.Economy;

/// <summary>
/// Lets a player who was away for long choose one of two small gifts, which comes with the reward. Every place that the player
/// comes back to pays for the same time away, but only the farm has a gift: whoever comes to another place may have been there.
/// </summary>
public sealed class GiftChoiceOfflinePopupExt : OfflineRewardPopupExtBase
{
    /// <summary>
    /// The gifts for each view, of which it offers one, such as something to keep, or help for this visit. The next time it is
    /// another one.
    /// </summary>
    [Authored(Needed = true)] private List<CommonRewardsListInfo> _gifts = [];

    /// <summary>Says what there will be to choose from after the next time away.</summary>
    [Authored] private TextUniversal _nextText = null!;

    /// <summary>The text that announces the next choice: {0} and {1} are pictures of the gifts.</summary>
    [Authored(Text = true)] private string _nextFormat = "{0} {1}";

    /// <summary>A player who comes back after fewer hours gets no gift.</summary>
    [Authored] private float _hours;

    /// <summary>The conditions that must hold for the player to choose a gift.</summary>
    [Authored] private List<CommonConditionBase> _conditions = [];

    /// <summary>
    /// The places where the offered gifts are shown. The first one is chosen until the player chooses: the one worth most.
    /// </summary>
    [Authored] private List<GiftChoiceView> _views = [];

    /// <summary>On while there are gifts to choose from.</summary>
    [Authored] private SwitchableUiElementBase _switcher = null!;

    private OfflineRewardScreenShowInfo _info = null!;
    private OfflineSaveData _saved = null!;

    private static OfflineSaves AllPlaces => StovanicSave.Instance.GetData<OfflineSaves>()!;

    public override void SetInfo(OfflineRewardScreenShowInfo info) => (_info, _saved) = (info, info.Entity.Config.GetSaveData());

    public override void Show()
    {
        var possible = _gifts.ConvertAll(static list => list.Rewards.FindAll(static gift => gift.Reward.CanCollect));
        var hasChoice = LevelsManager.Instance.IsOnFarm
            && possible.TrueForAll(static gifts => gifts.Count > 0) && _info.Absence.TotalHours >= _hours
            && CommonDateManager.Instance.IsWaitOver(
                AllPlaces.GiftTime, TimeSpan.FromHours(_hours), static start => AllPlaces.GiftTime = start)
            && CommonConditionsUtils.IsConditionsSuccess(_conditions);
        _switcher.SwitchActivity(hasChoice);
        if (!hasChoice) return;
        if (Find(_saved.OfferedGifts, possible) is not { } gifts)
        {
            gifts = Draw(possible, []);
            (_saved.OfferedGifts, _saved.ChosenGift) = (IdsOf(gifts), 0);
        }
        var next = Find(_saved.NextGifts, possible) ?? Draw(possible, gifts);
        _saved.NextGifts = IdsOf(next);
        _nextText.SetText(_nextFormat, [.. next.Select(static gift => gift.UiInfo(null).Sprite!.TextTag)]);
        foreach (var (place, (view, gift)) in _views.Zip(gifts).Index())
        {
            view.Show(LocalUtils.CreateLocalReward(gift));
            this.Hear(view.Button, () => Choose(place));
        }
        Choose(Math.Clamp(_saved.ChosenGift, 0, _views.Count - 1));
        _info.Popup!.OnCollected += Give;
    }

    /// <summary>Finds gifts that the player was told of; none if one of them cannot be given any more.</summary>
    private static List<CommonRewardEntity>? Find(List<string> ids, List<List<CommonRewardEntity>> possible)
    {
        var found = possible.Select(gifts => gifts.Find(gift => ids.Contains(gift.Reward.Id))).OfType<CommonRewardEntity>().ToList();
        return found.Count == possible.Count ? found : null;
    }

    private static List<CommonRewardEntity> Draw(List<List<CommonRewardEntity>> possible, List<CommonRewardEntity> known) =>
        possible.ConvertAll(gifts => gifts.GetRandomElement(known) ?? gifts[0]);

    private static List<string> IdsOf(List<CommonRewardEntity> gifts) => gifts.ConvertAll(static gift => gift.Reward.Id);

    private void Choose(int place)
    {
        _saved.ChosenGift = place;
        for (var i = 0; i < _views.Count; i++) _views[i].SwitchChosen(i == place);
    }

    private void Give()
    {
        var chosen = _views[_saved.ChosenGift];
        (_saved.OfferedGifts, _saved.NextGifts, _saved.ChosenGift) = (_saved.NextGifts, [], 0);
        AllPlaces.GiftTime = CommonDateManager.Instance.Now;
        new CommonRewardEntity(chosen.Gift).TryPlayAnimation(
            new RewardAnimationInfo(
                RewardCollectType.Immediate, ResourceChangeInfo.Free(_info.Popup!.Placement, "chosen") with { LeavesPacksClosed = true }),
            new CurrencyAnimationSpawnInfo(chosen.Transform.Position, null));
    }
}

/// <summary>One of the gifts that a player who comes back can choose from.</summary>
public sealed class GiftChoiceView : Component
{
    [Authored] private Image _picture = null!;
    [Authored] private TextUniversal _nameText = null!;
    [Authored] private TextUniversal _amountText = null!;

    /// <summary>On while this gift is the chosen one.</summary>
    [Authored] private SwitchableUiElementBase _chosenSwitcher = null!;

    /// <summary>The button with which the player chooses this gift for the time away.</summary>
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
