/*
 * Puts a festival's skins on the guest containers of a level and takes them off again. The config
 * creates the entity extension, which creates the level extension, and the same config object is
 * handed down the whole way, so applying and removing read one list. The level extension remembers
 * the containers it dressed, and its disposal undoes those.
 */
using Farmstead.Cafe;
using Farmstead.Levels;

namespace Farmstead.Festival;

/// <summary>Guests dress for the festival.</summary>
public sealed class CustomerSkinsEntityConfigExt : FestivalEntityConfigExt, ICreatableFestivalConfigExt
{
    /// <summary>Names of skins; several joined by commas go together.</summary>
    [Authored] public List<string> Skins { get; private set; } = [];

    public FestivalEntityExt CreateEntityExt => new CustomerSkinsEntityExt(this);
}

public sealed class CustomerSkinsEntityExt(CustomerSkinsEntityConfigExt configExt) : FestivalEntityAddLevelExt
{
    protected override LocalLevelExt CreateLevelExt() => new CustomerSkinsFestivalLevelExt(configExt);
}

/// <summary>Dresses whoever comes from now on. Nobody who is there already changes clothes.</summary>
public sealed class CustomerSkinsFestivalLevelExt(CustomerSkinsEntityConfigExt config) : LocalLevelExt
{
    private readonly List<SkinCharacterContainerExt> _skinsExts = [];

    protected override void InitializeImpl()
    {
        base.InitializeImpl();
        var all = LocalLevel.CustomerControllers.SelectMany(static director => director.Container.AllContainers);
        foreach (var container in all.OfType<CustomerContainer>())
        {
            // A container without the skin extension is passed over and is not remembered, so
            // DisposeImpl has nothing to undo for it.
            if (container.GetExt<SkinCharacterContainerExt>() is not { } skins) continue;
            skins.ApplySkins(new LevelSkinsContribution(Priority: 1, LevelSkinsApplyMode.ReplaceBase, config.Skins));
            _skinsExts.Add(skins);
        }
    }

    protected override void DisposeImpl()
    {
        base.DisposeImpl();
        foreach (var skins in _skinsExts) skins.RemoveSkins(config.Skins);
        // Emptied so that a later initialization starts with no containers from this one.
        _skinsExts.Clear();
    }
}
