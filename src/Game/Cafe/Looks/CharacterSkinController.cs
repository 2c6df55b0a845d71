namespace Farmstead.Cafe;

/// <summary>
/// Draws parts of a figure as its clothes say: in another material, as another picture, or not at all.
/// </summary>
public sealed class CharacterSkinController : CharacterSkinControllerBase, ISelfChecking
{
    [Authored(Own = true)] private Skeleton _skeleton = null!;

    /// <summary>The parts of the figure that can be drawn in another way.</summary>
    [Authored] private List<SkinContainerInfo> _skinContainers = [];

    /// <summary>What clothes have changed, and other features have not.</summary>
    private readonly HashSet<SkinContainerInfo> _drawn = [];

    /// <summary>The clothes that were put on last.</summary>
    public SkinInfo? CurrentSkinInfo { get; private set; }

    /// <summary>Puts the last clothes on again, and hides all parts of the figure that they say nothing about.</summary>
    public void RefreshSkin() => SetSkin(CurrentSkinInfo, shouldDisableOther: true);

    public override void SetSkin(SkinInfo? skinInfo, bool shouldDisableOther)
    {
        base.SetSkin(skinInfo, shouldDisableOther);
        CurrentSkinInfo = skinInfo;
        if (skinInfo is not IRendererSkinInfo look) return;
        foreach (var part in _skinContainers)
        {
            var element = look.RendererSkinElements.FirstOrDefault(element => element.Type == part.SkinType);
            if (element is not null) Draw(part, new SlotLook(element.Material, element.Picture, element.ShouldDisableRenderer));
            else if (shouldDisableOther) Draw(part, new SlotLook(IsHidden: true));
        }
    }

    public override void ClearSkin()
    {
        base.ClearSkin();
        foreach (var part in _drawn) Draw(part, null);
        _drawn.Clear();
    }

    public override void SwitchAllActivity(bool isActive)
    {
        foreach (var slot in _skinContainers.SelectMany(SlotsOf)) _skeleton.SwitchSlot(slot, isActive);
    }

    public IEnumerable<string> FindMistakes() =>
        _skeleton?.Rig?.FindUnknownSlots(_skinContainers.SelectMany(static part => part.Slots)) ?? [];

    private void Draw(SkinContainerInfo part, SlotLook? look)
    {
        if (look is not null) _drawn.Add(part);
        foreach (var slot in SlotsOf(part)) _skeleton.SetSlot(slot, look);
    }

    private IEnumerable<string> SlotsOf(SkinContainerInfo part) => part.Slots.Count > 0 ? part.Slots
        : _skeleton.Rig!.Slots.Select(static slot => slot.Name).Where(static name => name != "shadow");
}

/// <summary>The slots of a figure's rig that make up one of its parts.</summary>
[Authored]
public sealed class SkinContainerInfo
{
    public SkinType SkinType { get; set; }

    /// <summary>The parts of the figure that are meant; left out, all but its shadow.</summary>
    public List<string> Slots { get; set; } = [];
}
