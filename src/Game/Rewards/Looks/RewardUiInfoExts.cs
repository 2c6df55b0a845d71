using Farmstead.Core;

namespace Farmstead.Rewards;

/// <summary>An addition to a reward's look that only some places of the interface use, such as a picture of a pile.</summary>
public abstract class RewardUiInfoExt;

/// <summary>What a click on the action button in a reward's view does.</summary>
public abstract class ActionRewardUiInfoExt : RewardUiInfoExt
{
    public abstract void MakeAction(RewardView rewardUIElement);
}

public sealed class IconScaleRewardUiInfoExt : RewardUiInfoExt
{
    [Authored] public float IconScale { get; private set; } = 1;
}

/// <summary>Shows a reward as a pile when its amount is large enough, in places that have room for such a picture.</summary>
public sealed class PileRewardUiInfoExt : RewardUiInfoExt
{
    [Authored] public Sprite Sprite { get; private set; } = null!;

    [Authored] public double MinValue { get; private set; }
}

/// <summary>What the reward is called when there is only one of it.</summary>
public sealed class SingleRewardUiInfoExt : RewardUiInfoExt
{
    [Authored(Text = true)] public string Name { get; private set; } = "";
}

/// <summary>Names the counter that the reward flies to; rewards without a name share that of their class.</summary>
public sealed class AnimationKeyUiInfo : RewardUiInfoExt
{
    [Authored] public string AnimationKey { get; private set; } = "";
}

/// <summary>Lets the reward fly in a way of its own.</summary>
public sealed class AnimationSettingsRewardUiInfoExt : RewardUiInfoExt
{
    [Authored] public ResourceAnimationSettingsBase AnimationInfo { get; private set; } = null!;
}

/// <summary>Says how many pieces of the reward fly for an amount.</summary>
public sealed class CountSetupRewardUiInfoExt : RewardUiInfoExt
{
    [Authored] public ResourceAnimationCountSetupBase CountSetup { get; private set; } = null!;
}

public sealed class ColoredTextRewardUiInfoExt : RewardUiInfoExt
{
    [Authored] public Color Color { get; private set; } = Color.White;
}

/// <summary>A look that the reward has only while all these conditions hold.</summary>
public sealed class ConditionRewardUiInfo : RewardUiInfoExt
{
    [Authored] public List<CommonConditionBase> Conditions { get; private set; } = [];
}
