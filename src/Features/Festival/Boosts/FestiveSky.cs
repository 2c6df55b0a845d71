using Farmstead.Core;
using Farmstead.Levels;

namespace Farmstead.Festival;

/// <summary>A festival that is seen in the sky of the level while it runs.</summary>
public sealed class SkyEntityConfigExt : FestivalEntityConfigExt, ICreatableFestivalConfigExt
{
    /// <summary>What is in the sky during the festival, such as fireworks. It moves by itself.</summary>
    [Authored] public Animator Sky { get; private set; } = null!;

    public FestivalEntityExt CreateEntityExt => new SkyEntityExt(this);
}

public sealed class SkyEntityExt(SkyEntityConfigExt configExt) : FestivalEntityAddLevelExt
{
    protected override LocalLevelExt CreateLevelExt() => new SkyFestivalLevelExt(configExt.Sky);
}

/// <summary>Keeps what belongs to the festival in the sky of the level.</summary>
public sealed class SkyFestivalLevelExt(Animator prefab) : LocalLevelExt
{
    private Animator? _sky;

    protected override void InitializeImpl() => _sky = PoolUtils.GetFromPool(prefab, LocalLevel.Object);

    protected override void DisposeImpl()
    {
        if (_sky is not null) PoolUtils.ReturnObject(_sky);
        _sky = null;
    }
}
