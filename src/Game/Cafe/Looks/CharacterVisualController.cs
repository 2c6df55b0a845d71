using Farmstead.Core;

namespace Farmstead.Cafe;

/// <summary>How a figure looks.</summary>
public abstract class CharacterVisualController
{
    /// <summary>What the figure wears and holds.</summary>
    [Authored(Own = true)] public CharacterObjectsSkinController? ObjectSkinController { get; private set; }

    /// <summary>Called once, when the figure has been made and before it appears for the first time.</summary>
    public virtual void Create() { }

    public virtual void Initialize() => ObjectSkinController?.Initialize();

    public virtual void Dispose()
    {
        ObjectSkinController?.ClearAll();
        ObjectSkinController?.Dispose();
    }

    public virtual void FlipX(bool isMovingLeft) { }

    public abstract void SetSorting(SortingData sortingData);
}

/// <summary>Stands in for the looks of a figure where nothing about them has to be looked after, and does nothing.</summary>
public sealed class DummyCharacterVisualController : CharacterVisualController
{
    public override void SetSorting(SortingData sortingData) { }
}

/// <summary>A figure that is put together from parts and moved by a rig.</summary>
public abstract class SkeletalCharacterVisual : CharacterVisualController
{
    [Authored(Own = true)] public Skeleton Skeleton { get; private set; } = null!;

    /// <summary>The drawing of the figure looks to the right. What the figure holds changes sides with it.</summary>
    public override void FlipX(bool isMovingLeft)
    {
        var side = isMovingLeft ? -1 : 1;
        if (Skeleton.ScaleX == side) return;
        Skeleton.ScaleX = side;
        if (ObjectSkinController is not { } worn) return;
        foreach (var container in worn.SkinContainers)
            foreach (var point in container.SkinPoint) point.LocalPosition *= new Vector3(-1, 1, 1);
    }

    public override void SetSorting(SortingData sortingData) => sortingData.Apply(Skeleton);

    /// <summary>Gives the figure skins by their names, joined by commas.</summary>
    public void SetSkin(string name) => Skeleton.SetSkin(name);
}

/// <summary>The looks of a figure that always wears one and the same skin.</summary>
public sealed class SimpleSkeletalCharacterVisual : SkeletalCharacterVisual
{
    [Authored(Skins = true)] public string Skin { get; set; } = "";

    public override void Initialize()
    {
        base.Initialize();
        if (Skin.Length > 0) SetSkin(Skin);
    }
}
