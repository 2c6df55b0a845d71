using Farmstead.Core;
using Farmstead.Money;
using Farmstead.Ui;

namespace Farmstead.Rewards;

/// <summary>
/// A visit to the chest room: the player opens one box after another, and may add attempts when the keys are used up.
/// </summary>
public abstract class ChestRoomScreenBase : PopupBase, ICheckedAmongAll
{
    [Authored] private Image _bestRewardImage = null!;

    /// <summary>Whether the best prize is as large as its picture was drawn, not as large as its place.</summary>
    [Authored] private bool _shouldSetNativeSizeOfBestImage;

    /// <summary>Says how much the best prize is, where that is money.</summary>
    [Authored] private TextUniversal _bestRewardText = null!;

    /// <summary>What takes the place of the best prize once it is found.</summary>
    [Authored] private ObjectsSwitcher _bestFoundSwitcher = new();

    /// <summary>The button that adds an attempt to open a box.</summary>
    [Authored] public MultiStateUiController RewardedKeysButton { get; private set; } = null!;

    [Authored] private Button _noThanksButton = null!;
    [Authored] private Button _continueButton = null!;

    /// <summary>Lets the button to leave appear a moment after the offer to go on.</summary>
    [Authored] private DelayedShowUiElement _noThanksShowUiElement = null!;

    [Authored] private List<ChestRoomElementBase> _chestRoomElements = [];

    /// <summary>On while another attempt can be had.</summary>
    [Authored] private ObjectsSwitcher _hasRewardContinueElementsSwitcher = new();

    /// <summary>On when the visit is over.</summary>
    [Authored] private ObjectsSwitcher _noRewardContinueElementsSwitcher = new();

    /// <summary>On while boxes can be opened.</summary>
    [Authored] private ObjectsSwitcher _canSpendKeysSwitcher = new();

    [Authored] private TextUniversal? _addKeysText;

    /// <summary>The text of the button that brings more keys: {0} is how many.</summary>
    [Authored(Text = true)] private string _addKeysTextFormat = "+{0}";

    /// <summary>A key for each box that can still be opened.</summary>
    [Authored] private KeysRow _keys = null!;

    [Authored] private bool _shouldHideAfterComplete = true;

    [Authored] private List<ChestRoomScreenViewExt> _ext1 = [];

    /// <summary>What a window that builds on this one adds to it.</summary>
    [Authored] private List<ChestRoomScreenViewExt> _ext2 = [];

    private ChestRoomElementBase? _lastPushedElement;

    /// <summary>
    /// Raised when the player leaves after a visit that has cost all its keys. Listeners are forgotten after each visit.
    /// </summary>
    public event Action? OnComplete;

    public ExtController<ChestRoomScreenViewExt> Exts { get; private set; } = null!;

    public IReadOnlyList<ChestRoomElementBase> ChestRoomElements => _chestRoomElements;

    private static ChestRoomManager Manager => ChestRoomManager.Instance;

    private static int KeysLeft => Manager.CurrentChestData!.CanOpenSlotsCount;

    public override void Create()
    {
        base.Create();
        Exts = ExtController.Of<ChestRoomScreenViewExt, ChestRoomScreenBase>(this);
        Exts.AddExts(_ext1);
        Exts.AddExts(_ext2);
        Exts.Create();
        _addKeysText?.SetText(_addKeysTextFormat, Manager.ChestRoomSettings.OpenSlotsCountPerAttempt);
    }

    public IEnumerable<string> FindMistakes(IReadOnlyList<ConfigAsset> all) =>
        from settings in all.OfType<ChestRoomSettings>()
        where settings.MostSlotsCount > _chestRoomElements.Count
        select $"A visit opens up to {settings.MostSlotsCount} boxes, but there are {_chestRoomElements.Count}: the player would be left with keys.";

    protected override void PreShowImpl()
    {
        for (var i = 0; i < _chestRoomElements.Count; i++) _chestRoomElements[i].Index = i;
    }

    protected override void ShowImpl()
    {
        Listen();
        Exts.Initialize();
        _keys.Initialize(this);
        Manager.OpenChestRoom();
        _hasRewardContinueElementsSwitcher.SwitchActivity(false);
        _noRewardContinueElementsSwitcher.SwitchActivity(false);
        var found = Manager.Found.ToList();
        // The room may have got fewer boxes since the player left.
        foreach (var (box, reward) in found) _chestRoomElements.ElementAtOrDefault(box)?.SetFound(reward);
        _bestFoundSwitcher.SwitchActivity(Manager.BestReward is null && found.Count > 0);
        ShowBest(Manager.BestReward);
        RefreshKeys(isRebuilt: true);
    }

    protected override void HideImpl()
    {
        _keys.Dispose();
        Exts.Dispose();
    }

    protected override void HideFinishImpl()
    {
        OnComplete = null;
        // There is no visit to end when the screen is hidden before anybody has been there.
        if (ShowData is not null) Manager.FinishChestRoom();
    }

    protected override void CloseButtonClicked()
    {
        if (Manager.AreKeysUsedUp) TellComplete();
    }

    private void Listen()
    {
        foreach (var element in _chestRoomElements)
        {
            element.OnButtonDownEvent += Open;
            this.AtEnd(() => element.OnButtonDownEvent -= Open);
        }
        Manager.OnOpenSlotEvent += ShowReward;
        Manager.OnRewardCollected += ClearGlass;
        Manager.OnAddSlotsEvent += GoOn;
        Manager.OnBaseSlotsIsOver += OfferKeys;
        Manager.OnAdditionalSlotsIsOver += End;
        this.AtEnd(() =>
        {
            Manager.OnOpenSlotEvent -= ShowReward;
            Manager.OnRewardCollected -= ClearGlass;
            Manager.OnAddSlotsEvent -= GoOn;
            Manager.OnBaseSlotsIsOver -= OfferKeys;
            Manager.OnAdditionalSlotsIsOver -= End;
        });
        this.Hear(_continueButton, CloseChestRoom);
        this.Hear(_noThanksButton, CloseChestRoom);
        this.Hear(RewardedKeysButton, Manager.AddSlots);
    }

    private void ShowBest(CommonRewardEntity? best)
    {
        _bestRewardImage.Object.Active = best is not null;
        if (best is null) return;
        _bestRewardImage.Sprite = best.UiInfo(null).SpriteFor(best.Value);
        if (_shouldSetNativeSizeOfBestImage && _bestRewardImage.Sprite is { } picture)
            _bestRewardImage.Rectangle.SetSize(picture.Size);
        _bestRewardText.SetText(ChestRoomElementBase.AmountOf(best), false);
    }

    private void Open(ChestRoomElementBase element)
    {
        _lastPushedElement = element;
        Manager.TryOpenSlot(element.Index);
    }

    private void ShowReward(CommonRewardEntity reward)
    {
        RefreshKeys(isRebuilt: false);
        _lastPushedElement?.SetRewarded(reward);
    }

    private void ClearGlass(CommonRewardEntity reward)
    {
        if (reward != Manager.BestReward) return;
        _bestRewardImage.Object.Active = false;
        _bestFoundSwitcher.SwitchActivity(true);
    }

    private void OfferKeys()
    {
        _hasRewardContinueElementsSwitcher.SwitchActivity(true);
        // The last prize is still on its way: it would fly across the letter.
        RewardedKeysButton.Get<DelayedShowUiElement>()?.ShowElement();
        _noThanksShowUiElement.ShowElement();
    }

    private void GoOn()
    {
        _hasRewardContinueElementsSwitcher.SwitchActivity(false);
        RefreshKeys(isRebuilt: true);
        _keys.FlyIn(RewardedKeysButton.Transform.Position);
    }

    private void End() => _noRewardContinueElementsSwitcher.SwitchActivity(true);

    private void RefreshKeys(bool isRebuilt)
    {
        if (isRebuilt) _keys.Refresh(KeysLeft);
        _canSpendKeysSwitcher.SwitchActivity(KeysLeft > 0);
        _keys.SetKeysCount(KeysLeft, isAnimated: !isRebuilt);
    }

    private void CloseChestRoom()
    {
        TellComplete();
        if (_shouldHideAfterComplete) ClosePopup();
    }

    private void TellComplete()
    {
        var listeners = OnComplete;
        OnComplete = null;
        listeners?.Invoke();
    }
}

/// <summary>The chest room that lies below the shop.</summary>
public sealed class ExampleChestRoomScreen : ChestRoomScreenBase;

/// <summary>Adds something to the screen.</summary>
public abstract class ChestRoomScreenViewExt : OwnedPart<ChestRoomScreenBase>
{
    public ChestRoomScreenBase Screen => Owner;
}

/// <summary>Asks the price that the settings want for a further attempt.</summary>
public sealed class AddKeysInScreenViewExt : ChestRoomScreenViewExt
{
    protected override void InitializeImpl()
    {
        if (ChestRoomManager.Instance.ChestRoomSettings.TryGetExt<AddKeysInScreenSettingsExt>(out var ext))
            ext.StateInfo.FullInitState(Screen.RewardedKeysButton);
    }
}
