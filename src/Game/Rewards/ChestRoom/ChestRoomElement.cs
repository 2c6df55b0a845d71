using Farmstead.Core;
using Farmstead.Effects;
using Farmstead.Money;
using Farmstead.Skins;
using Farmstead.Ui;

namespace Farmstead.Rewards;

/// <summary>A box of the chest room.</summary>
public abstract class ChestRoomElementBase : Component, IScreenComponent
{
    [Authored] private Button _button = null!;

    /// <summary>Says how much money was found.</summary>
    [Authored] private TextUniversal _text = null!;

    /// <summary>Shows the thing that was found.</summary>
    [Authored] private Image _image = null!;

    /// <summary>Shows the closed box: its own picture, unless the settings have one for all.</summary>
    [Authored] private Image _closedImage = null!;

    [Authored] private ObjectsSwitcher _openedElementsSwitcher = new();

    /// <summary>On for rewards with an amount, such as money.</summary>
    [Authored] private ObjectsSwitcher _currencyRewardSwitcher = new();

    [Authored] private GameImpactInfo _openSound = new();

    /// <summary>
    /// The sound when the player sees what was found, by the kind of reward; the first entry for it counts.
    /// </summary>
    [Authored] private List<RewardTypeInfo> _rewardTypeInfos = [];

    /// <summary>Raised when the player wants to open the box.</summary>
    public event Action<ChestRoomElementBase>? OnButtonDownEvent;

    /// <summary>The box's place among the others.</summary>
    public int Index { get; set; }

    public ICanvasVisual VisualRoot { get; set; } = null!;

    public bool IsOpened
    {
        get => !_button.Interactable;
        private set
        {
            _button.Interactable = !value;
            _openedElementsSwitcher.SwitchActivity(value);
        }
    }

    public virtual void Create() { }

    public virtual void Show()
    {
        this.Hear(_button, () => OnButtonDownEvent?.Invoke(this));
        SetClosed();
    }

    public virtual void Hide() { }

    /// <summary>Opens the box: the player has the reward from now on, and sees it in a moment.</summary>
    public void SetRewarded(CommonRewardEntity reward)
    {
        _button.Interactable = false;
        _openSound.Impact();
        reward.CollectSilent(new ResourceChangeInfo(VisualRoot.FindPlacement()));
        ApplyRewarded(reward);
    }

    /// <summary>Shows a box that was opened before the player left and came back.</summary>
    public virtual void SetFound(CommonRewardEntity reward) => ShowThing(reward);

    /// <summary>How much of a reward the player is told; empty for a single thing.</summary>
    internal static string AmountOf(CommonRewardEntity reward) =>
        reward.Reward is not ISkinReward && reward.Value > 1 ? reward.ValueText : "";

    protected virtual void SetClosed()
    {
        IsOpened = false;
        _currencyRewardSwitcher.SwitchActivity(false);
        if (ChestRoomManager.Instance.ChestRoomSettings.ClosedElementSprite is { } closed) _closedImage.Sprite = closed;
    }

    /// <summary>Shows the reward that lay in the box.</summary>
    protected virtual void ApplyRewarded(CommonRewardEntity reward)
    {
        ShowThing(reward);
        _rewardTypeInfos.Find(info => info.RewardType == reward.Reward.RewardType)?.OpenSound.Impact();
        reward.TryPlayAnimation(
            RewardAnimationInfo.None,
            new CurrencyAnimationSpawnInfo(Transform.Position, reward) 
            {
                FirstCollideCallback = () => ChestRoomManager.Instance.RewardCollected(reward),
            });
    }

    private void ShowThing(CommonRewardEntity reward)
    {
        IsOpened = true;
        _image.Sprite = reward.UiInfo(null).SpriteFor(reward.Value);
        var amount = AmountOf(reward);
        _currencyRewardSwitcher.SwitchActivity(amount.Length > 0);
        _text.SetText(amount, false);
    }

    /// <summary>How a kind of reward sounds when it is found.</summary>
    [Authored]
    public sealed class RewardTypeInfo
    {
        /// <summary>The kind of the reward, see <see cref="RewardTypes"/>; for clothes, where they are worn.</summary>
        public string RewardType { get; set; } = "";

        public GameImpactInfo OpenSound { get; set; } = new();
    }
}

/// <summary>A box of the chest room that comes and springs open.</summary>
public sealed class ChestRoomElement3d : ChestRoomElementBase
{
    private const string ShowTrigger = "Show";
    private const string OpenTrigger = "Open";
    private const string OpenState = "open";

    [Authored] private Animator _animator = null!;

    /// <summary>Seconds after the box is opened until the player sees what lies in it.</summary>
    [Authored] private float _delayToHideAnimator;

    [Authored] private EffectSpawner? _openEffect;

    /// <summary>Seconds between the arrivals of one box and the next.</summary>
    [Authored] private float _showDelay;

    private Sequence? _waits;

    /// <summary>What the player has found, but not seen yet.</summary>
    private CommonRewardEntity? _found;

    public override void Hide()
    {
        _waits?.Kill();
        Reveal();
    }

    public override void SetFound(CommonRewardEntity reward)
    {
        _waits?.Kill();
        _animator.Play(OpenState, 1);
        base.SetFound(reward);
    }

    protected override void SetClosed()
    {
        base.SetClosed();
        Wait(_showDelay * Index, () => _animator.SetTrigger(ShowTrigger));
    }

    protected override void ApplyRewarded(CommonRewardEntity reward)
    {
        _found = reward;
        _animator.SetTrigger(OpenTrigger);
        Wait(_delayToHideAnimator, Reveal);
    }

    private void Reveal()
    {
        if (_found is not { } reward) return;
        _found = null;
        _openEffect?.SpawnVoid();
        base.ApplyRewarded(reward);
    }

    private void Wait(float seconds, Action call)
    {
        _waits?.Kill();
        _waits = Tween.Sequence().AppendWait(seconds).AppendCall(call);
        _waits.InRealTime();
    }
}
