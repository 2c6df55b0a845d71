using Farmstead.Core;
using Farmstead.Levels;

namespace Farmstead.Cafe;

/// <summary>Lets short words rise above a figure.</summary>
internal static class FloatingTexts
{
    /// <summary>The distance below which two words above figures would lie on each other, in units of the level.</summary>
    private static readonly Vector2 Room = new(2.2f, 2);

    public static void Show(this Character character, OnLevelAnimatedNumberInfoUiElement? template)
    {
        if (template is null) return;
        var root = character.Level?.CanvasUiSpawnObjectsRoot?.Object;
        var place = LevelEdges.KeepBelowGoal(character.CenterPoint.Position);
        if (root is not null) MakeRoom(root, place);
        PoolUtils.GetFromPool(template, place, Quaternion.Identity, root).Initialize(null);
    }

    /// <summary>
    /// Removes earlier words that float in the same place, so that the new ones can be read. Payments stay: they rise beside
    /// the words.
    /// </summary>
    private static void MakeRoom(SceneObject root, Vector3 place)
    {
        for (var i = root.Children.Count - 1; i >= 0; i--)
        {
            if (!root.Children[i].Active || root.Children[i].Get<OnLevelAnimatedNumberInfoUiElement>() is not { } words) continue;
            var way = Vector3.Abs(words.Transform.Position - place);
            if (words is not CollectOrderInfo && way.X < Room.X && way.Y < Room.Y) words.Dispose();
        }
    }
}
