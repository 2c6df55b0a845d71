namespace Farmstead.Ui;

/// <summary>How rewards fly to a counter.</summary>
public abstract class ResourceAnimationSettingsBase : ConfigAsset;

/// <summary>How many pieces fly for an amount.</summary>
public abstract class ResourceAnimationCountSetupBase : ConfigAsset
{
    public abstract int Count(double amount);
}
