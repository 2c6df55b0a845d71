using Farmstead.Core;
using Farmstead.Levels;

namespace Farmstead.Cafe;

/// <summary>Lets short words rise above a figure.</summary>
internal static class FloatingTexts
{
    public static void Show(this Character character, OnLevelAnimatedNumberInfoUiElement? template)
    {
        if (template is null) return;
        var root = character.Level?.CanvasUiSpawnObjectsRoot?.Object;
        PoolUtils.GetFromPool(template, character.CenterPoint.Position, Quaternion.Identity, root).Initialize(null);
    }
}
