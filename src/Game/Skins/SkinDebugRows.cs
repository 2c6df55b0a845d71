using Farmstead.DebugMenu;

namespace Farmstead.Skins;

/// <summary>Rows of the debug menu for Robin's wardrobe, kind by kind.</summary>
public sealed class SkinDebugRows : DebugRows
{
    public override IEnumerable<ElementBase> Create() =>
    [
        new SkinElement(HeadSkinHandler.Instance),
        new SkinElement(BodySkinHandler.Instance),
        new SkinElement(ToolSkinHandler.Instance),
        new SkinElement(AccessorySkinHandler.Instance),
        new SkinElement(BlueprintHandler.Instance),
    ];
}
