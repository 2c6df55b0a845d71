using Farmstead.Core;
using Farmstead.Money;
using Farmstead.Rewards;
using Farmstead.Services;
using Farmstead.Skins;
using Farmstead.Ui;

namespace Farmstead.Levels;

/// <summary>A request to open the window in which the village celebrates the player with gifts.</summary>
public sealed class CelebrationPopupShowInfo : PopupShowInfo
{
    public List<CommonRewardEntity> Gifts { get; set; } = [];

    /// <summary>Called when the player has the gifts, however the evening ended.</summary>
    public Action? Callback { get; set; }
}

/// <summary>The popup of the celebration: everybody who was met on the road comes together, and Robin opens a gift.</summary>
public class CelebrationPopup : PopupBase, INativeBackView
{
    private static readonly ResourceChangeInfo GiftInfo = ResourceChangeInfo.Free("celebration", "celebration");

    /// <summary>Pictures of the road, then the village and its gift.</summary>
    [Authored] private TimelinePlayer _film = null!;

    /// <summary>Ends a picture for a player who has seen enough of it.</summary>
    [Authored] private Button _skipButton = null!;

    /// <summary>Seconds at which each next picture appears, and at last the village.</summary>
    [Authored] private List<float> _pages = [];

    [Authored] private Button _openButton = null!;

    /// <summary>Plays when the gift is opened.</summary>
    [Authored] private DynamicUiElementsSequence _opening = null!;

    /// <summary>Thanks the player, and tells of the gift once it is open.</summary>
    [Authored] private TextUniversal _words = null!;

    /// <summary>Tells of what was in the gift: {0} is its name, {1} what it does.</summary>
    [Authored(Text = true)] private string _giftFormat = "{0}: {1}";

    /// <summary>What a piece of clothing does: {0} is how much, {1} of what.</summary>
    [Authored(Text = true)] private string _bonusFormat = "+{0} {1}";

    /// <summary>Puts the gift on; seen once it is open.</summary>
    [Authored] private Button _putOnButton = null!;

    /// <summary>Brings what was in the gift to where Robin wears it.</summary>
    [Authored] private DynamicUiElementsSequence _puttingOn = null!;

    /// <summary>Seconds in which everybody then looks at Robin.</summary>
    [Authored] private float _admiration = 3;

    private CelebrationPopupShowInfo? _showInfo;
    private bool _isOpened;

    /// <summary>The back key does what a press would do next: it turns the pages and opens the gift.</summary>
    public void NativeBackClicked()
    {
        if (_film.IsPlaying) TurnPage();
        else if (_putOnButton.Object.Active) BeginPuttingOn();
        else Open();
    }

    protected override void ShowImpl()
    {
        (_showInfo, _isOpened) = (ShowData as CelebrationPopupShowInfo, false);
        CheerOneByOne();
        _film.Time = 0;
        _film.Play();
        this.Hear(_skipButton, TurnPage);
        this.Hear(_openButton, Open);
        this.Hear(_putOnButton, BeginPuttingOn);
        _putOnButton.Object.Active = false;
    }

    /// <summary>The player gets the gifts also when the window closes in another way.</summary>
    protected override void HideImpl()
    {
        if (_showInfo is not { } info) return;
        _showInfo = null;
        foreach (var gift in info.Gifts) Give(gift);
        PutOn(info.Gifts);
        info.Callback?.Invoke();
    }

    /// <summary>
    /// Clothes that nobody finds elsewhere come only once: whoever left the game in the middle is invited again, and may have
    /// them already.
    /// </summary>
    private static void Give(CommonRewardEntity gift)
    {
        var isOwned = gift.Reward is IItemSkinReward { CharacterSkinInfo.CanDropFromChest: false } piece
            && piece.SkinHandler.HasResource(piece);
        if (!isOwned) gift.Collect(GiftInfo);
    }

    /// <summary>Nobody leaves a gift of the whole village in the wardrobe.</summary>
    private static void PutOn(List<CommonRewardEntity> gifts)
    {
        foreach (var piece in gifts.Select(static gift => gift.Reward).OfType<IItemSkinReward>())
            piece.SkinHandler.PiecesOf(piece.Id)[^1].Use();
    }

    private void TurnPage()
    {
        if (_pages.Find(page => page > _film.Time) is > 0 and var next) _film.Time = next;
    }

    /// <summary>A crowd never throws up its arms all at once.</summary>
    private void CheerOneByOne()
    {
        const float GoldenRatio = 0.618f;
        var share = 0f;
        foreach (var figure in _film.Object.GetBelow<Skeleton>())
        {
            if (figure.Current is not { } playback) continue;
            share = (share + GoldenRatio) % 1;
            playback.Time = share * playback.End;
        }
    }

    private void Open()
    {
        if (_isOpened) return;
        _isOpened = true;
        _opening.AnimateShow(() => _putOnButton.Object.Active = true);
        TellOfClothes();
    }

    private void TellOfClothes()
    {
        if (_showInfo?.Gifts.Select(static gift => gift.Reward).OfType<IItemSkinReward>().FirstOrDefault() is not
            { CharacterSkinInfo.ProfitInfos: [var bonus, ..] } piece) return;
        var amount = bonus.Config.ValueConvert.GetUiValue(bonus.ValueCurveByLevel.Evaluate(0));
        _words.SetText(_giftFormat, piece.UiInfo(null).Name, bonus.Config.Tell(_bonusFormat, amount));
    }

    private void BeginPuttingOn()
    {
        _putOnButton.Object.Active = false;
        _puttingOn.AnimateShow(Wear);
    }

    private void Wear()
    {
        if (_showInfo is not { } info) return;
        var clothes = info.Gifts.FindAll(static gift => gift.Reward is IItemSkinReward);
        foreach (var piece in clothes) Give(piece);
        PutOn(clothes);
        info.Gifts.RemoveAll(clothes.Contains);
        DelayManager.Instance.ExecuteInTimeUnscaled(_admiration, HandOver);
    }

    /// <summary>Gives the player those of the gifts that cannot be worn.</summary>
    private void HandOver()
    {
        if (_showInfo is not { } info) return;
        _showInfo = null;
        ScreensManager.Instance.ShowPopup<ListTovraRewardPopup>(new ListTovraRewardPopupShowInfo
        {
            Rewards = info.Gifts,
            IsArrival = true,
            RewardChangeInfo = GiftInfo,
            StartCollectCallback = () =>
            {
                ClosePopup();
                info.Callback?.Invoke();
            },
        });
    }
}

/// <summary>The feast at the end of the whole road: a table for everybody who was met on it.</summary>
public sealed class FeastPopup : CelebrationPopup;
