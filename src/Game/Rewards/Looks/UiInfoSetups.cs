namespace Farmstead.Rewards;

/// <summary>Decides how a thing, such as a reward, looks in a place of the interface.</summary>
public abstract class UiInfoSetups
{
    public abstract void Setup(IUiInfo info, string tag);
}

/// <summary>The look when it is the same everywhere in the interface.</summary>
public abstract class SpecificUiInfoSetups<T> : UiInfoSetups where T : class, IUiInfo
{
    [Authored] private T? _baseInfo;

    public override void Setup(IUiInfo info, string tag) => info.SetupFromInfo(_baseInfo);
}

/// <summary>Looks that a thing has in some places of the interface. Of two for the same place, the first wins.</summary>
public abstract class AdditionalUiInfoSetups<T> : UiInfoSetups where T : class, IUiInfo
{
    [Authored] private List<T> _additional = [];

    public override void Setup(IUiInfo info, string tag)
    {
        foreach (var look in _additional)
            if (look.Tag == tag) info.SetupFromInfo(look);
    }
}

/// <summary>
/// Joins several looks of the same thing. The first one that fits counts, so looks for only some places have to stand first.
/// </summary>
public class ComplexUiInfoSetups : UiInfoSetups
{
    [Authored] private List<UiInfoSetups> _impls = [];

    public override void Setup(IUiInfo info, string tag)
    {
        foreach (var impl in _impls) impl.Setup(info, tag);
    }
}

public sealed class RewardComplexUiInfoSetups : ComplexUiInfoSetups;

public sealed class RewardSpecificUiInfoSetups : SpecificUiInfoSetups<RewardUiInfo>;

public sealed class RewardAdditionalUiInfoSetups : AdditionalUiInfoSetups<RewardUiInfo>;

/// <summary>Takes the looks of rewards from an asset that several rewards share.</summary>
public sealed class ScriptableUiInfoSetups : UiInfoSetups
{
    [Authored] private ScriptableUiInfo _scriptable = null!;

    public override void Setup(IUiInfo info, string tag) => _scriptable.Info.Setup(info, tag);
}

/// <summary>Looks of a reward that are written once, in a file of their own, so that several rewards can share them.</summary>
public sealed class ScriptableUiInfo : ConfigAsset
{
    [Authored] public UiInfoSetups Info { get; private set; } = new ComplexUiInfoSetups();
}
