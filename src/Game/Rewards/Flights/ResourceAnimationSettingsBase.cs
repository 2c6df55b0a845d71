namespace Farmstead.Rewards;

/// <summary>How rewards fly to a counter.</summary>
public abstract class ResourceAnimationSettingsBase : ConfigAsset;

/// <summary>Says how many pieces fly to a counter for an amount.</summary>
public abstract class ResourceAnimationCountSetupBase : ConfigAsset
{
    public abstract int Count(double amount);
}

/// <summary>Reads the number of flying pieces from a curve.</summary>
public sealed class CurveResourceAnimationCountSetup : ResourceAnimationCountSetupBase
{
    /// <summary>The curve that tells with how many flying pieces a reward of some amount flies to its counter.</summary>
    [Authored] private Curve _amount2Count = new(new CurveKey(0, 1));

    public override int Count(double amount) => (int)_amount2Count.Evaluate((float)amount);
}
