using Farmstead.Core;
using Farmstead.Effects;
using Farmstead.Ui;

namespace Farmstead.Rewards;

// What the view of a reward can show besides its picture, and how.

/// <summary>Shows the reward's picture as large as the reward wants it.</summary>
public sealed class IconScaleRewardUiExt : RewardUiExt
{
    private float _defaultScale;

    protected override void CreateImpl() => _defaultScale = RewardView.ImageTransform.LocalScale.X;

    protected override void InitializeImpl()
    {
        RewardView.ImageTransform.LocalScale = new Vector3(
            RewardView.UIInfo.GetExt<IconScaleRewardUiInfoExt>()?.IconScale ?? _defaultScale);
    }
}

/// <summary>Shows another picture of the same reward.</summary>
public sealed class ImageSetterRewardUiExt : RewardUiExt
{
    [Authored] private ImageUniversal? _icon;
    [Authored] private string _tag = "";

    public override void Refresh() => _icon?.SetSprite(RewardView.UIInfoByOverrideTag(_tag).Sprite);
}

/// <summary>Shows an object for one certain amount of the reward.</summary>
public sealed class CountSwitcherRewardUiExt : RewardUiExt
{
    [Authored] private double _switchCount;
    [Authored] private SwitchableUiElementBase _countSwitcher = null!;

    public override void Refresh() =>
        _countSwitcher.SwitchActivity(MathUtils.IsEquals(RewardView.RewardEntity.Value, _switchCount));
}

/// <summary>Shows an object while the conditions of the reward's look hold.</summary>
public sealed class ConditionRewardViewExt : RewardUiExt
{
    [Authored] private SwitchableUiElementBase? _switcher;
    [Authored] private string _tag = "";

    private readonly FollowPhase _look = new();

    public override void Refresh()
    {
        _look.StopFollowing();
        if (_switcher is { } switcher && RewardView.UIInfoByOverrideTag(_tag).TryGetExt<ConditionRewardUiInfo>(out var info))
            _look.Follow(
                info.Conditions, () => switcher.SwitchActivity(CommonConditionsUtils.IsConditionsSuccess(info.Conditions)));
    }

    protected override void DisposeImpl() => _look.StopFollowing();
}

/// <summary>Turns the reward's picture at one of several speeds.</summary>
public sealed class RotationSpeedRandomListRewardUiExt : RewardUiExt
{
    [Authored] private AutoRotationComponent _rotationComponent = null!;
    [Authored(Signed = true)] private List<float> _speedsRandom = [];

    protected override void InitializeImpl() => _rotationComponent.Speed = _speedsRandom[Chance.Range(0, _speedsRandom.Count)];
}

/// <summary>Turns the reward's picture at a speed out of one of several ranges.</summary>
public sealed class RotationSpeedRandomRangeRewardUiExt : RewardUiExt
{
    [Authored] private AutoRotationComponent _rotationComponent = null!;
    [Authored] private List<MinMaxFloat> _speedRandom = [];

    protected override void InitializeImpl() =>
        _rotationComponent.Speed = _speedRandom[Chance.Range(0, _speedRandom.Count)].RandomValue;
}

/// <summary>Turns the reward's picture to a random angle at the start.</summary>
public sealed class RotationStartValueRandomRangeRewardUiExt : RewardUiExt
{
    [Authored] private Transform _rotationPoint = null!;
    [Authored] private MinMaxVector3 _randomStartValue;
    [Authored] private bool _isLocal;

    protected override void InitializeImpl()
    {
        if (_isLocal) _rotationPoint.LocalAngles = _randomStartValue.RandomValue;
        else _rotationPoint.WorldAngles = _randomStartValue.RandomValue;
    }
}
