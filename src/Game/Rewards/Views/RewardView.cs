namespace Farmstead.Rewards;

/// <summary>Shows a reward.</summary>
public sealed class RewardView : Component
{
    public Rectangle Root => Rectangle;

    public RewardSO Reward => throw new NotImplementedException();
}
