namespace Farmstead.Cafe;

/// <summary>Puts objects onto a figure: a hat, a tool, goods in its hand. They turn with the figure.</summary>
public sealed class CharacterObjectsSkinController : CharacterSkinControllerBase
{
    [Authored] public List<ObjectSkinContainerInfo> SkinContainers { get; private set; } = [];

    public event Action<ObjectSkinContainerInfo>? OnSkinContainerChanged;

    /// <summary>Puts the object in place of what was there; none empties the place.</summary>
    /// <returns>The place that has it now.</returns>
    public ObjectSkinContainerInfo? SetSkin(SkinType type, SceneObject? template, Action<SceneObject>? onCreated = null)
    {
        if (SkinElementForType(type) is not { } container) return null;
        container.ClearAll();
        if (template is null) return null;
        container.Spawn(template, onCreated);
        OnSkinContainerChanged?.Invoke(container);
        return container;
    }

    /// <summary>Puts on all parts of a piece of clothing.</summary>
    /// <param name="shouldDisableOther">Makes no difference to objects: what is worn in other places stays.</param>
    public void SetSkin(IReadOnlyList<ObjectSkinElement> elements, bool shouldDisableOther)
    {
        for (var i = 0; i < elements.Count; i++) SetSkin(elements[i].Type, elements[i].SkinPrefab);
    }

    public override void SetSkin(SkinInfo? skinInfo, bool shouldDisableOther)
    {
        base.SetSkin(skinInfo, shouldDisableOther);
        if (skinInfo is IObjectSkinInfo objects) SetSkin(objects.ObjectSkinElements, shouldDisableOther);
    }

    /// <summary>Puts on what another figure wears, on top of what is there.</summary>
    public void SetSkin(CharacterObjectsSkinController other)
    {
        foreach (var source in other.SkinContainers)
        {
            if (source.CreatedObjects.Count == 0 || SkinElementForType(source.SkinType) is not { } container) continue;
            foreach (var worn in source.CreatedObjects) container.Spawn(worn);
            OnSkinContainerChanged?.Invoke(container);
        }
    }

    public void Clear(IReadOnlyList<ObjectSkinElement> elements)
    {
        foreach (var container in SkinContainers)
        {
            if (!elements.Any(element => element.Type == container.SkinType)) continue;
            container.ClearAll();
            OnSkinContainerChanged?.Invoke(container);
        }
    }

    public void ClearSkinForType(SkinType type)
    {
        foreach (var container in SkinContainers)
            if (container.SkinType == type) container.ClearAll();
    }

    public void ClearAll()
    {
        foreach (var container in SkinContainers)
        {
            container.ClearAll();
            OnSkinContainerChanged?.Invoke(container);
        }
    }

    public ObjectSkinContainerInfo? SkinElementForType(SkinType type)
    {
        foreach (var container in SkinContainers)
            if (container.SkinType == type) return container;
        return null;
    }
}
