using Farmstead.Core;
using Farmstead.Levels;
using Farmstead.Money;
using Farmstead.Rewards;
using Farmstead.Ui;

namespace Farmstead.Cafe;

/// <summary>The bubble over the investor's head: how much he offers.</summary>
public sealed class InvestorInGamePopup : CharacterInfoBase
{
    [Authored] private InvestorView _view = null!;
    [Authored] private Image _rewardImage = null!;
    [Authored] private TextUniversal _text = null!;

    /// <summary>Rectangles that follow the length of the number in the investor's bubble.</summary>
    [Authored] private List<CustomResizableRect> _sizeFitters = [];

    public override void Initialize()
    {
        base.Initialize();
        if (Level.Current?.InvestorDirector is not { } director) return;
        _rewardImage.Sprite = director.InvestorConfig.Reward.UiInfo(null).Sprite;
        _text.SetText(StringUtils.BigNumberToString(director.Offer.Income), false);
        GuiUtils.ForceRefresh(_sizeFitters);
        _view.Initialize(director, this);
    }

    protected override void DisposeImpl() => _view.Dispose();
}

/// <summary>The investor's button, which says how much he offers.</summary>
public sealed class InvestorUiElement : IdleCharacterUiElement
{
    [Authored] private InvestorView _view = null!;
    [Authored] private TextUniversal _incomeText = null!;

    private InvestorDirector? _investorDirector;

    public override void Hide()
    {
        base.Hide();
        _investorDirector = null;
    }

    protected override IIdleCharacterController? GetController(LevelScreenShowInfo info) =>
        _investorDirector = info.Level.InvestorDirector;

    protected override void RefreshValues()
    {
        base.RefreshValues();
        _incomeText.SetText(StringUtils.BigNumberToString(_investorDirector!.Offer.Income), false);
    }

    protected override void IdleCharacterInit() => _view.Initialize(_investorDirector!, VisualRoot);

    protected override void IdleCharacterDispose() => _view.Dispose();
}

/// <summary>Shows an amount of a reward that still changes, and gives the reward to the player at a press.</summary>
public sealed class InvestorUiElementTextCollect : Component, IFollower
{
    [Authored] private Button _collect = null!;
    [Authored] private TextUniversal _text = null!;

    /// <summary>The kind of reward whose amount is shown.</summary>
    [Authored] private RewardSO _reward = null!;

    public void Initialize(ChangeableValue<double> value)
    {
        this.Follow(value, amount => _text.SetText(StringUtils.BigNumberToString(amount), false));
        this.Hear(_collect, () => new CommonRewardEntity(_reward, value.Value).TryPlayAnimation(
            new RewardAnimationInfo(RewardCollectType.Immediate, ResourceChangeInfo.EmptyCollect),
            new CurrencyAnimationSpawnInfo(Transform.Position, null)));
    }

    public void Dispose() => this.StopFollowing();
}
