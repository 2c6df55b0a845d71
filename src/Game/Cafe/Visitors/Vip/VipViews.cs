using Farmstead.Core;
using Farmstead.Levels;
using Farmstead.Money;
using Farmstead.Rewards;
using Farmstead.Services;
using Farmstead.States;
using Farmstead.Ui;

namespace Farmstead.Cafe;

/// <summary>The bubble that says that the critic comes.</summary>
public sealed class VipEntryInGamePopup : CharacterInfoBase;

/// <summary>What the critic offers, and how long she still waits.</summary>
public sealed class VipAwaitInGamePopup : CharacterInfoBase
{
    [Authored] private ProgressUiElementBase _progress = null!;
    [Authored] private RewardSpawner _rewardSpawner = new RewardViewSpawnInfo();

    private LocalTimer? _timer;

    public void Setup(LocalTimer timer, CommonRewardsList rewards)
    {
        _timer = timer;
        _rewardSpawner.Spawn(rewards, this);
        this.Follow(timer.Value, RefreshProgress);
    }

    protected override void DisposeImpl()
    {
        _rewardSpawner.DeSpawn();
        _timer = null;
    }

    private void RefreshProgress() => _progress.ApplyProgress(_timer!.Ratio);
}

public sealed class VipCustomerPopupShowInfo : PopupShowInfo, IAboutPlace
{
    public required VipCustomerConfig Config { get; init; }

    public required VipCustomerExt Vip { get; init; }

    public required VipDirector Director { get; init; }

    /// <summary>
    /// Hears whether the player has agreed to the critic's offer, as soon as the popup goes; nothing while that is open.
    /// </summary>
    public required Action<bool> Callback { get; init; }

    public Area? Place => Vip.Customer.Character.Get<BoxCollider>()?.WorldBounds;
}

/// <summary>A popup that asks whether the critic may go first. She waits on when it is closed without an answer.</summary>
public sealed class VipCustomerPopup : PopupBase
{
    [Authored] private TextUniversal _description = null!;
    [Authored] private MultiStateUiController _confirmButton = null!;
    [Authored] private Button _denyButton = null!;

    /// <summary>What the critic's popup shows besides for some rewards; the entry without a reward is for all others.</summary>
    [Authored] private SwitcherObjectContainer<RewardSO> _rewardsSwitcher = new();

    [Authored] private RewardSpawner _rewardSpawner = new RewardViewSpawnInfo();

    /// <summary>The critic's figure in the popup.</summary>
    [Authored] private SimpleSkeletalCharacterVisual _characterVisual = null!;

    private readonly List<string> _descriptions = [];
    private VipCustomerPopupShowInfo? _showInfo;
    private bool? _isAccepted;

    public override void Create()
    {
        base.Create();
        _characterVisual.Create();
    }

    protected override void ShowImpl()
    {
        _isAccepted = null;
        _showInfo = ShowData as VipCustomerPopupShowInfo;
        this.Hear(_confirmButton, Accept);
        this.Hear(_denyButton, Deny);
        if (_showInfo is not { } info) return;
        if (info.Vip.Customer.OrderExt?.OrderData.Value?.OrderStationConfig is not { } wanted)
        {
            ClosePopup();
            return;
        }
        _description.SetText(NextDescription(info.Config), wanted.Name, wanted.Goods);
        ShowRewards(info.Director.CurrentRewards);
        if (info.Vip.Customer.Character.VisualController is SimpleSkeletalCharacterVisual visual)
            _characterVisual.Skin = visual.Skin;
        _characterVisual.Initialize();
    }

    protected override void HideImpl()
    {
        if (_showInfo is not { } info) return;
        _showInfo = null;
        _rewardSpawner.DeSpawn();
        _characterVisual.Dispose();
        if (_isAccepted is { } answer) info.Callback(answer);
        else info.Director.WaitOn();
    }

    private void ShowRewards(CommonRewardsList rewards)
    {
        _rewardSpawner.Spawn(rewards, this);
        if (rewards.FirstReward is { } first && _rewardsSwitcher.ApplyState(first.Reward) is null)
            _rewardsSwitcher.ApplyState(null!);
    }

    /// <summary>Chooses the critic's next text: each once before one comes again.</summary>
    private string NextDescription(VipCustomerConfig config)
    {
        if (_descriptions.Count == 0) _descriptions.AddRange(config.Descriptions);
        var next = _descriptions.GetRandomElement() ?? "";
        _descriptions.Remove(next);
        return next;
    }

    private void Accept()
    {
        _isAccepted = true;
        _rewardSpawner.Collect(_confirmButton.ChangeInfo);
        ClosePopup();
    }

    private void Deny()
    {
        _isAccepted = false;
        ClosePopup();
    }
}
