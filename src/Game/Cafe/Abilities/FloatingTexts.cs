using Farmstead.Core;
using Farmstead.Levels;

namespace Farmstead.Cafe;

/// <summary>Lets short words rise above a figure.</summary>
internal static class FloatingTexts
{
    /// <summary>The distance below which two words above figures would lie on each other, in units of the level.</summary>
    private static readonly Vector2 Room = new(2.2f, 2);

    /// <summary>Seconds until words have risen off the figure: only then others may take their place.</summary>
    private const float Rise = 0.8f;

    public static void Show(this Character character, OnLevelAnimatedNumberInfoUiElement? template)
    {
        if (template is null) return;
        var root = character.Level?.CanvasUiSpawnObjectsRoot?.Object;
        var place = LevelEdges.KeepBelowGoal(character.CenterPoint.Position);
        if (root is not null)
        {
            var earlier = FindWords(root, place).ToList();
            var left = Rise - earlier.Select(static words => words.Age).DefaultIfEmpty(Rise).Min();
            if (left > 0)
            {
                character.ShowAfter(left, template);
                return;
            }
            // Earlier texts would lie below the new ones.
            foreach (var words in earlier) words.Dispose();
        }
        PoolUtils.GetFromPool(template, place, Quaternion.Identity, root).Initialize(null);
    }

    // A method of its own: a call in Show that keeps its arguments would cost memory for each dish without any words, too.
    private static void ShowAfter(this Character character, float seconds, OnLevelAnimatedNumberInfoUiElement template) =>
        Tween.Wait(seconds, () =>
        {
            if (character.Exists() && character.Object.ActiveInHierarchy) character.Show(template);
        });

    /// <summary>Words that float in the same place. Payments are none: they rise beside the words.</summary>
    private static IEnumerable<OnLevelAnimatedNumberInfoUiElement> FindWords(SceneObject root, Vector3 place)
    {
        foreach (var child in root.Children)
        {
            if (!child.Active || child.Get<OnLevelAnimatedNumberInfoUiElement>() is not { } words || words is CollectOrderInfo) continue;
            var way = Vector3.Abs(words.Transform.Position - place);
            if (way.X < Room.X && way.Y < Room.Y) yield return words;
        }
    }
}
