using Farmstead.Cafe;
using Farmstead.Levels;

namespace Farmstead.Festival;

/// <summary>A festival for which guests put something on, over what people wear in the place.</summary>
public sealed class CustomerSkinsEntityConfigExt : FestivalEntityConfigExt, ICreatableFestivalConfigExt
{
    /// <summary>Names of skins for the guests, dealt out in turn; several joined by commas go together.</summary>
    [Authored(Needed = true, Skins = true)] public List<string> Skins { get; private set; } = [];

    /// <summary>Festival skins for guests who swim; left out, these guests stay as they are.</summary>
    [Authored(Skins = true)] public List<string> SwimSkins { get; private set; } = [];

    public FestivalEntityExt CreateEntityExt => new CustomerSkinsEntityExt(this);
}

public sealed class CustomerSkinsEntityExt(CustomerSkinsEntityConfigExt configExt) : FestivalEntityAddLevelExt
{
    protected override LocalLevelExt CreateLevelExt() => new CustomerSkinsFestivalLevelExt(configExt);
}

/// <summary>Dresses the guests who come during the festival. Nobody who is there already changes clothes.</summary>
public sealed class CustomerSkinsFestivalLevelExt(CustomerSkinsEntityConfigExt config) : LocalLevelExt
{
    private readonly List<(SkinCharacterContainerExt Guests, List<string> Skins)> _dressed = [];

    protected override void InitializeImpl()
    {
        var all = LocalLevel.CustomerControllers.SelectMany(static director => director.Container.AllContainers);
        foreach (var container in all.OfType<CustomerContainer>())
        {
            if (container.GetExt<SkinCharacterContainerExt>() is not { } guests) continue;
            var festive = container.GetExt<SwimContainerExt>() is null ? config.Skins : config.SwimSkins;
            if (festive.Count == 0) continue;
            // Of guests in cars one sees little more than hats: every other one keeps their own look.
            var every = container is CarSeatsCustomerContainer ? 2 : 1;
            var skins = guests.Skins.Select((own, i) => i % every == 0 ? $"{own},{festive[i % festive.Count]}" : own).ToList();
            guests.ApplySkins(new LevelSkinsContribution(Priority: 1, LevelSkinsApplyMode.ReplaceBase, skins));
            _dressed.Add((guests, skins));
        }
    }

    protected override void DisposeImpl()
    {
        foreach (var (guests, skins) in _dressed) guests.RemoveSkins(skins);
        _dressed.Clear();
    }
}
